/** From the last blow on, the player has this many seconds to see who falls and what they drop, at any battle speed. */
const FALL_SECONDS = 0.9;
/** A battle that ends later than that still gets a breath. */
const BREATH_SECONDS = 0.3;

/** Holds the result of a battle back until its last blow has been seen. */
export class Curtain {
  private sinceFall = Number.POSITIVE_INFINITY;
  private secondsLeft = 0;
  private showResult: (() => void) | null = null;

  get bWaiting(): boolean {
    return this.showResult !== null;
  }

  onFall(): void {
    this.sinceFall = 0;
  }

  holdBack(showResult: () => void): void {
    this.showResult = showResult;
    this.secondsLeft = Math.max(FALL_SECONDS - this.sinceFall, BREATH_SECONDS);
  }

  update(seconds: number): void {
    this.sinceFall += seconds;
    this.secondsLeft -= seconds;
    const { showResult } = this;
    if (!showResult || this.secondsLeft > 0) return;

    this.showResult = null;
    showResult();
  }
}
