/*
 * Runs a one-second timer through three seconds of equal frames; at 0.3 the 0.2 left over after
 * frame 4 makes frame 7 due.
 */
import { expect, test } from 'vitest';
import { IntervalTimer } from './IntervalTimer';

test.each([
  ['that add up to a hair less', 0.1, [10, 20, 30]],
  ['that overshoot', 0.3, [4, 7, 10]],
])('seconds end on time in frames %s', (_name, dt, expected) => {
  const timer = new IntervalTimer();
  const frames = Array.from({ length: Math.round(3 / dt) }, (_, index) => index + 1);
  expect(frames.filter(() => timer.tick(dt))).toEqual(expected);
});
