/** After a longer hitch the game slows down rather than leaps. */
const MOST_FRAMES_AT_ONCE = 4;
/** A refresh that is off by no more than this part of a frame counts as on time. */
const JITTER = 0.06;

/** Tells at each refresh of the screen, however fast that is, how many frames of a fixed length are due. */
export class FramePacer {
  private lastTime: number | null = null;
  private owed = 0;

  constructor(private readonly frameMilliseconds: number) {}

  framesDueAt(time: number): number {
    const passed = this.lastTime === null ? 1 : (time - this.lastTime) / this.frameMilliseconds;
    this.lastTime = time;
    // Without this a 60 Hz screen would now and then get no frame, and then two.
    const halves = Math.round(passed * 2) / 2;
    this.owed += Math.abs(passed - halves) <= JITTER * Math.min(halves, 1) ? halves : passed;
    const due = Math.floor(this.owed);
    this.owed -= due;
    return Math.min(due, MOST_FRAMES_AT_ONCE);
  }
}
