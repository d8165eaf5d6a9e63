/*
 * Checks how timers count, restart and end in a launched game whose time is moved by hand. The
 * first test moves the clock by milliseconds, the others the game by seconds.
 */
import { expect, test } from 'vitest';
import { director } from '@/engine/director';
import { Node } from '@/engine/Node';
import { Timer } from './Timer';
import { launchFoundation } from './testing/launchFoundation';

test('timers follow the interval clock without any frame, and outlive an exception', () => {
  const { game, logged } = launchFoundation();
  const once = Timer.callLater(1, () => {});
  // The `true` silences the never-stop warning. The callback throws each time, so 2000 ms at 500
  // ms a period give 4 calls and 4 logged errors.
  const loop = Timer.callLoop(0.5, () => JSON.parse('{'), true);
  game.clock.advance(2000);

  expect([once.count, once.isRunning()]).toEqual([1, false]);
  expect([loop.count, loop.deltaTime, loop.isRunning()]).toEqual([4, 0.5, true]);
  expect(logged('callback has error')).toHaveLength(4);
  expect(logged('never stop')).toEqual([]);
});

test('a bound timer starts when its node becomes active and ends with it', () => {
  const { game } = launchFoundation();
  const node = new Node();
  const timer = Timer.callLoop(1, () => {}, node);
  game.advance(3);
  expect(timer.count).toBe(0);

  director.scene.addChild(node);
  game.advance(2);
  node.destroy();
  game.advance(3);
  expect(timer.count).toBe(2);
});

test('a bound one-shot timer leaves nothing on its node, and still ends with it when started again', () => {
  const { game } = launchFoundation();
  const node = new Node();
  director.scene.addChild(node);
  let calls = 0;
  const timer = Timer.callLater(1, () => calls++, node);
  game.advance(2);
  expect([calls, node.children.length]).toEqual([1, 0]);

  timer.start();
  // The binding node went after the first call, so the timer ends only at its next tick, which
  // finds its owner invalid.
  node.destroy();
  game.advance(2);
  expect([calls, timer.isRunning()]).toEqual([1, false]);
});

test('a one-shot timer can start itself again', () => {
  const { game } = launchFoundation();
  let calls = 0;
  // Starting inside the callback resets the count to 0, so the check that follows doesn't stop the
  // new run.
  Timer.callLater(1, timer => ++calls < 3 && timer.start());
  game.advance(10);

  expect(calls).toBe(3);
});
