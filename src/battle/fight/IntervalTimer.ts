/** Frame times don't add up exactly, which must not cost an effect the tick that falls on its end. */
export const ROUNDING = 1e-9;

/** Counts the intervals of whatever hits or heals again and again. Their number doesn't depend on the battle's speed. */
export class IntervalTimer {
  private passed = 0;

  constructor(public seconds = 1) {}

  /** Answers whether an interval has run out. What is left over counts towards the next. */
  tick(dt: number): boolean {
    this.passed += dt;
    if (this.passed < this.seconds - ROUNDING) return false;

    this.passed -= this.seconds;
    return true;
  }

  restart(): void {
    this.passed = 0;
  }

  /** The running interval ends with the next tick. */
  makeDue(): void {
    this.passed = this.seconds;
  }
}
