import type { SteppedClock } from '../headless/SteppedClock';
import { stepFrame } from '../headless/stepFrame';
import type { Display } from '../world';
import type { BrowserFiles } from './BrowserFiles';
import { drawFrame } from './frameLoop';

/** How a test drives a page that was opened with `?manual`. Nothing moves or is drawn unless it says so. */
export interface ManualControl {
  clock: SteppedClock;
  /** Loads end between the frames, as if they took no time. */
  step(frames?: number): Promise<void>;
  settle(): Promise<void>;
  draw(): void;
  drawCalls(): number;
}

declare global {
  var vesqoraTest: ManualControl | undefined;
}

export function manualControl(clock: SteppedClock, files: BrowserFiles, display: Display): ManualControl {
  const settle = async () => {
    let busy = true;
    while (busy) busy = (await files.whenIdle()) || clock.flush();
  };
  return {
    clock,
    settle,
    async step(frames = 1) {
      await settle();
      for (let frame = 0; frame < frames; frame++) {
        stepFrame(clock);
        await settle();
      }
    },
    draw: () => drawFrame(display),
    drawCalls: () => display.drawCalls,
  };
}
