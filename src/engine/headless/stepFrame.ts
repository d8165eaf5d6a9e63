import { director, FRAME_SECONDS } from '../director';
import type { SteppedClock } from './SteppedClock';

/** One frame on a stepped clock: first what happens between frames, then the frame itself. */
export function stepFrame(clock: SteppedClock): void {
  clock.flush();
  clock.advance(FRAME_SECONDS * 1000);
  director.tick();
  clock.flush();
}
