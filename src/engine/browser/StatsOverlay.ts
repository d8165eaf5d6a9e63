/*
 * Adds up drawn frames and their work, and renews the text about twice a second with the averages.
 */
import type { Display } from '../world';

const REFRESH_MILLISECONDS = 500;

/** Frame rate, work and draw calls in a corner of the page. */
export class StatsOverlay {
  private readonly element = document.createElement('pre');
  private since = 0;
  private frames = 0;
  private work = 0;

  constructor() {
    this.element.style.cssText = `
      position: fixed; left: 0; bottom: 0; margin: 0; padding: 4px 8px; pointer-events: none;
      background: #000a; color: #fff; font: 12px monospace;`;
  }

  count(shown: boolean, workMilliseconds: number, display: Display): void {
    this.frames += 1;
    this.work += workMilliseconds;
    const passed = performance.now() - this.since;
    // The switch is looked at only after this, so showing or hiding takes effect with the next
    // renewal.
    if (passed < REFRESH_MILLISECONDS) return;
    if (shown) {
      // For example, 30 frames in 510 ms give 59.
      const rate = Math.round((this.frames * 1000) / passed);
      this.element.textContent = `${rate} fps\n${(this.work / this.frames).toFixed(2)} ms\n${display.drawCalls} draw calls`;
      document.body.append(this.element);
    } else {
      this.element.remove();
    }
    this.since += passed;
    // Reset while hidden too, so the first text shown covers just the latest stretch.
    this.frames = 0;
    this.work = 0;
  }
}
