/** Fires whenever enough frame time has added up. The excess is dropped. */
export class TimeWaiter {
  passTime = 0;

  constructor(readonly waitTime: number) {}

  update4reset(dt: number): boolean {
    this.passTime += dt;
    if (this.passTime < this.waitTime) return false;
    this.passTime = 0;
    return true;
  }
}
