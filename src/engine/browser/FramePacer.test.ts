/*
 * Checks that the pacer holds 60 updates a second at many refresh rates, feeding it made-up
 * refresh times.
 */
import { expect, test } from 'vitest';
import { FramePacer } from './FramePacer';

function framesAt(hertz: number, seconds: number): number[] {
  const pacer = new FramePacer(1000 / 60);
  // Shifts the refreshes by -0.1, 0 and 0.1 ms in turn, as real ones are never quite even.
  const jitter = (refresh: number) => ((refresh % 3) - 1) * 0.1;
  return Array.from({ length: hertz * seconds }, (_, refresh) =>
    pacer.framesDueAt((refresh * 1000) / hertz + jitter(refresh)),
  );
}

test.each([30, 60, 75, 90, 120, 144, 165, 240])('a screen of %i Hz gets 60 updates a second', hertz => {
  const total = framesAt(hertz, 10).reduce((sum, frames) => sum + frames);
  expect(Math.abs(total - 600)).toBeLessThanOrEqual(2);
});

test('a screen of 60 Hz gets one update at every refresh, and a long pause is not made up for', () => {
  expect(new Set(framesAt(60, 10))).toEqual(new Set([1]));
  const pacer = new FramePacer(1000 / 60);
  // The minute's pause is worth 3600 frames but yields 4, and the rest is dropped, so 17 ms later
  // just one is due.
  expect([0, 60_000, 60_017].map(time => pacer.framesDueAt(time))).toEqual([1, 4, 1]);
});
