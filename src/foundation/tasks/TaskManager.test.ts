/*
 * Drives the task queue by hand to check its order, its limits and its ends. Most tests watch
 * which tasks have started and end them one at a time, while others move the clock.
 */
import { expect, test } from 'vitest';
import { director } from '@/engine/director';
import { Node } from '@/engine/Node';
import { launchFoundation } from '@/foundation/testing/launchFoundation';
import { TaskManager } from './TaskManager';

/** A queue whose tasks end when the test says so. A name in capitals is a serial task. */
function queueOf(names: readonly string[]) {
  const queue = new TaskManager();
  const running = new Map<string, () => void>();
  for (const name of names) queue.addCall(done => running.set(name, done), name, name === name.toLowerCase());
  const finish = (name: string) => {
    const done = running.get(name);
    running.delete(name);
    // Ending a task may start others before this call returns, so the list below already holds
    // them.
    done?.();
    return [...running.keys()].join();
  };
  return { queue, running, finish };
}

test('a serial task runs alone, and parallel neighbours run together', () => {
  launchFoundation();
  const { queue, running, finish } = queueOf(['A', 'b', 'c', 'D', 'e']);
  queue.start();

  expect([...running.keys()]).toEqual(['A']);
  // Ending A starts b and c together. D has to wait for both, and e waits for D, although e is
  // parallel.
  expect(['A', 'c', 'b', 'D', 'e'].map(finish)).toEqual(['b,c', 'b', 'D', 'e', '']);
  expect(queue.isCompleted()).toBe(true);
});

test('ten tasks run at most, and one that ends twice counts once', () => {
  launchFoundation();
  const { queue, running } = queueOf([...'abcdefghijkl']);
  queue.start();
  expect(running.size).toBe(10);

  running.get('a')?.();
  running.get('a')?.();
  // Nothing is taken out of the map here, so 11 means the first ten and the one that took the
  // place of a. The second end of a started nothing.
  expect([running.size, queue.completedTaskCount]).toEqual([11, 1]);
});

test('tasks that throw or fail to load count as done', () => {
  const { game, logged } = launchFoundation();
  const queue = new TaskManager();
  const progress: string[] = [];
  queue.addCall(() => JSON.parse('{'));
  queue.addSprite('art/missing');
  // An empty path adds no task, which is why the total below is 2.
  queue.addSprite('');
  queue.setProgressCallback((count, total) => progress.push(`${count}/${total}`));
  queue.start(() => progress.push('end'));
  // The queue is already running, so this call is refused with a warning and never runs.
  queue.addCall(() => progress.push('late'));
  game.advance(0.1);

  expect(progress).toEqual(['1/2', '2/2', 'end']);
  expect(['TaskBase has error!', 'TaskLoadResource', '当前状态：running'].map(text => logged(text).length)).toEqual([
    1, 1, 1,
  ]);
});

test('quick tasks follow each other until a frame of time is used up', () => {
  const { game } = launchFoundation();
  const queue = new TaskManager();
  for (let task = 0; task < 3; task++) {
    queue.addCall(done => {
      // Each task uses 10 ms of a tick of about 16.7 ms. The second still starts at 10 ms, but at
      // 20 ms the third has to wait for the next tick.
      game.clock.skip(10);
      done();
    });
  }
  queue.start();
  expect(queue.completedTaskCount).toBe(2);

  game.step(2);
  expect(queue.isCompleted()).toBe(true);
});

test('a queue ends with its node, and never calls back', () => {
  const { game } = launchFoundation();
  const node = new Node();
  director.scene.addChild(node);
  const { queue, finish } = queueOf(['A']);
  let completed = false;
  queue.start(() => {
    completed = true;
  }, node);
  node.destroy();
  // The task reports its end after the queue is gone, and this must not count or call back.
  finish('A');
  game.advance(1);

  expect([queue.isDestroyed(), completed]).toEqual([true, false]);
});
