/*
 * Checks how the behaviour tree's nodes share out frames, by comparing what their actions write
 * down with the expected text. Each test starts with a fresh world and an empty `trace`. `plant`
 * hangs a nested list under a root and activates it, and its `frame` advances the tree once and
 * answers what was written meanwhile. The second group covers how children are added, refused and
 * hooked in.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { CustomBTAction } from '../actions/CustomBTAction';
import type { BTNode, BTTreeList } from './BTNode';
import { BTParallel, ParallelFunction } from './BTParallel';
import { BTParallelFlexible } from './BTParallelFlexible';
import {
  BTPreconditionBool,
  BTPreconditionFloat,
  BTPreconditionFun,
  BTPreconditionNull,
  FloatFunction,
  NullFunction,
} from './BTPrecondition';
import { BTPrioritySelector } from './BTPrioritySelector';
import { BTSequence } from './BTSequence';
import { BTTree } from './BTTree';

let game: HeadlessWorld;
let trace: string[];

beforeEach(() => {
  game = new HeadlessWorld().start();
  trace = [];
});

/** Lasts so many ticks, and writes "+a" on entering, "a" on each tick and "-a" on leaving. */
function action(name: string, ticks = 1): BTNode {
  let left = 0;
  const enter = () => {
    left = ticks;
    trace.push(`+${name}`);
  };
  // `push` answers the new length, at least 1, so the countdown behind `&&` runs on each tick.
  // With 2 ticks it answers true with 1 left, then false with 0, which ends the action.
  return new CustomBTAction(
    enter,
    () => trace.push(name) && --left > 0,
    () => trace.push(`-${name}`),
  );
}

function plant(root: BTNode, list: BTTreeList) {
  const tree = new BTTree();
  tree.root = root;
  // The children must hang before `initDatabase`, since activation reaches only those already
  // there.
  root.setTree(list);
  tree.initDatabase();
  const frame = () => {
    tree.update(1);
    return trace.splice(0).join(' ');
  };
  return { tree, frame, frames: (count: number) => Array.from({ length: count }, frame) };
}

const when = (holds: () => boolean) => new BTPreconditionFun(holds);

describe('running a tree', () => {
  test('a sequence ticks one child a frame and then starts over', () => {
    const { frames } = plant(new BTSequence('root', 0), [action('a'), action('b', 2)]);
    // The end of `a` moves the sequence on but leaves it running, so `b` enters a frame later. The
    // end of `b` resets the index, and frame 4 begins with `a` again.
    expect(frames(4)).toEqual(['+a a -a', '+b b', 'b -b', '+a a -a']);
  });

  test('a higher branch takes over at once, and the one it displaced starts again from its beginning', () => {
    let alarm = false;
    const { frame, frames } = plant(new BTPrioritySelector('root', 0), [
      new BTSequence('walk', 1),
      [action('plan'), action('walk', 9)],
      new BTSequence(
        'flee',
        2,
        when(() => alarm),
      ),
      [action('flee', 9)],
    ]);
    // After two frames `plan` is done and `walk` is under way. Clearing the branch also forgets
    // that position, which is why `plan` comes back below.
    frames(2);
    alarm = true;
    expect(frame()).toBe('-walk +flee flee');
    alarm = false;
    expect(frame()).toBe('-flee +plan plan -plan');
  });

  test('a sequence whose running child may no longer run lets go of it', () => {
    let allowed = true;
    const { frame, frames } = plant(new BTSequence('root', 0), [
      new BTSequence('first', 0),
      [action('a')],
      new BTSequence(
        'second',
        0,
        when(() => allowed),
      ),
      [action('b', 9)],
    ]);
    frames(2);
    allowed = false;
    // The refused child is cleared while the root is evaluated, and the root then answers false,
    // so nothing ticks in that frame. The next one starts from the first child.
    expect([frame(), frame()]).toEqual(['-b', '+a a -a']);
  });

  test.each([
    ['And waits for its last child', ParallelFunction.And, ['+a a +b b -b', 'a', 'a -a', '+a a +b b -b']],
    [
      'Or ends with its first, and the others resume',
      ParallelFunction.Or,
      ['+a a +b b -b', 'a +b b -b', 'a -a', '+a a +b b -b'],
    ],
  ])('a parallel: %s', (_, rule, expected) => {
    // Here `a` needs 3 ticks and `b` one. Under `And`, `b` stays ended until `a` is done in frame
    // 3. Under `Or`, the end of `b` makes both due again, so it re-enters in frame 2; in frame 3
    // `a` ends first and `b` gets no tick.
    const { frames } = plant(new BTParallel('root', 0, rule), [action('a', 3), action('b')]);
    expect(frames(4)).toEqual(expected);
  });

  test('a flexible parallel runs what may run and clears what may not', () => {
    let allowed = true;
    const { frame } = plant(new BTParallelFlexible('root', 0), [
      new BTSequence(
        'a',
        0,
        when(() => allowed),
      ),
      [action('a', 9)],
      new BTSequence('b', 0),
      [action('b', 9)],
    ]);
    expect(frame()).toBe('+a a +b b');
    allowed = false;
    // `a` is cleared once: its state is `Ended` afterwards, so the second frame does not clear it
    // again.
    expect([frame(), frame()]).toEqual(['-a b', 'b']);
  });

  test('"Reset" cleans the tree up and drops it', () => {
    const { tree, frame, frames } = plant(new BTSequence('root', 0), [action('a', 9)]);
    frame();
    tree.database.setData('Reset', true);
    // The first frame clears the root and drops it instead of ticking, and the second finds no
    // root.
    expect(frames(2)).toEqual(['-a', '']);
  });

  test.each([
    [new BTPreconditionBool('repelDur', true), [false, false, true]],
    [new BTPreconditionNull('repelDur', NullFunction.NotNull), [false, true, true]],
    [new BTPreconditionFloat('repelDur', 1, FloatFunction.LessThan), [false, true, false]],
  ])('a condition on the blackboard, for nothing, 0 and 2: %#', (condition, expected) => {
    const { tree } = plant(new BTSequence('root', 0, condition), [action('a')]);
    const holds = [null, 0, 2].map(value => {
      tree.database.setData('repelDur', value);
      // The sequence's only action may run, so the answer is that of the condition alone.
      return tree.root?.evaluate();
    });
    expect(holds).toEqual(expected);
  });
});

describe('building a tree', () => {
  test('children of mixed kinds or of one name are refused, and equal priorities keep their order', () => {
    const root = new BTPrioritySelector('root', 0);
    root.setTree([
      new BTSequence('a', 1),
      new BTSequence('b', 1),
      new BTSequence('a', 5),
      action('x'),
      new BTSequence('c', 2),
    ]);
    expect(root.children.map(child => child.name)).toEqual(['c', 'a', 'b']);
    // The second `a` is refused in spite of its higher priority. The action has no name, hence the
    // `null` in its message.
    expect(game.logs.map(({ text }) => text)).toEqual(['add same BTNode: a', 'null.type != a.type']);
  });

  test('a subtree that is hooked in by path runs only once it is activated', () => {
    const root = new BTPrioritySelector('root', 0);
    const { tree, frame } = plant(root, [new BTPrioritySelector('lvl2', 0), []]);
    const skill = new BTSequence('skill', 0).addChild(action('a'));
    // In turn: no such parent, hooked in, and a name that is already taken there.
    expect([
      root.instertChild('lvl9', skill),
      root.instertChild('lvl2', skill),
      root.instertChild('lvl2', skill),
    ]).toEqual([false, true, false]);
    expect(frame()).toBe('');
    // The root is active already and would not pass activation down again, so the subtree is
    // activated directly.
    skill.activate(tree.database);
    expect(frame()).toBe('+a a -a');
  });
});
