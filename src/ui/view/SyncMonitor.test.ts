/*
 * Checks that waits on named values hold back until the value fits, then run a single time and in
 * the order they were made.
 */
import { expect, test } from 'vitest';
import { SyncMonitor } from './SyncMonitor';

test('waits run once, in order, when the value is as wanted', () => {
  const container = {};
  const monitor = new SyncMonitor(container);
  const calls: string[] = [];
  monitor.monitorAsyncValue('level', 1, () => calls.push('first'));
  monitor.monitorAsyncValue('level', 1, () => calls.push('second'));

  monitor.registerAsyncValue('level', 2);
  monitor.unregisterAsyncValue('level');
  expect(calls).toEqual([]);

  // The text '1' loosely equals 1, so this call already runs both waits; storing 1 next finds no
  // listener left.
  monitor.registerAsyncValue('level', '1');
  monitor.registerAsyncValue('level', 1);
  monitor.monitorAsyncValueExists('level', () => calls.push('at once'));
  expect(calls).toEqual(['first', 'second', 'at once']);
  expect(container).toEqual({ level: 1 });
});

test('a callback that stores the same name again does not run twice', () => {
  const monitor = new SyncMonitor();
  let runs = 0;
  // The wait is removed before its callback runs, so this nested store finds nobody waiting.
  monitor.monitorAsyncValueExists('value', () => monitor.registerAsyncValue('value', ++runs));
  monitor.registerAsyncValue('value', 0);
  expect(runs).toBe(1);
});
