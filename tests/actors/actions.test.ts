/*
 * Runs actor actions in a fresh Yard per test and checks how long they take, where they leave the
 * figure and what they report. The path tests give the figure a tree and drive it with yard.tick;
 * most others build an action by hand and let secondsOf step it. Goals and durations reach the
 * actions through the figure's database, so a test fills that before it activates an action.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { DelayAction } from '@/battle/actor/actions/DelayAction';
import { FadeOutAction } from '@/battle/actor/actions/FadeOutAction';
import { PathFindingAction } from '@/battle/actor/actions/PathFindingAction';
import { PlayAnimAction } from '@/battle/actor/actions/PlayAnimAction';
import { RepelAction } from '@/battle/actor/actions/RepelAction';
import type { Point } from '@/battle/actor/Point';
import { BlowUpAction } from '@/battle/actor/spare/actions/BlowUpAction';
import { DelayActionWithKey } from '@/battle/actor/spare/actions/DelayActionWithKey';
import { DestorySelfAction } from '@/battle/actor/spare/actions/DestorySelfAction';
import { FadeInAction } from '@/battle/actor/spare/actions/FadeInAction';
import { FloatUpAction } from '@/battle/actor/spare/actions/FloatUpAction';
import { FlyToAction } from '@/battle/actor/spare/actions/FlyToAction';
import { JumpToAction } from '@/battle/actor/spare/actions/JumpToAction';
import { MoveToAction } from '@/battle/actor/spare/actions/MoveToAction';
import { MoveWithBezier } from '@/battle/actor/spare/actions/MoveWithBezier';
import { MoveWithStraight } from '@/battle/actor/spare/actions/MoveWithStraight';
import { PlayIdleAction } from '@/battle/actor/spare/actions/PlayIdleAction';
import { TakeAction } from '@/battle/actor/spare/actions/TakeAction';
import { TweenAction } from '@/battle/actor/spare/actions/TweenAction';
import { SFSM } from '@/battle/actor/spare/SFSM';
import { type BTNode, BTResult } from '@/battle/actor/tree/BTNode';
import { easing } from '@/engine/tween/easing';
import { type Figure, MONSTER, placeOf, Yard } from './Yard';

let yard: Yard;
beforeEach(() => {
  yard = new Yard();
});

describe('walking a path', () => {
  function walker(from: Point, goal: Point) {
    const figure = yard.figure(MONSTER, self => new PathFindingAction(self));
    const onArrived = vi.fn();
    // figure() has already run a first update by now, while the database held no target, so
    // walking starts with the test's own first tick.
    figure.position = from;
    figure.database.setData('target', goal);
    figure.database.setData('pathFindCallback', onArrived);
    return { figure, onArrived };
  }

  test('a long frame passes several points, and the end is reported once', () => {
    yard.detour = [
      { x: -100, y: 0 },
      { x: -100, y: 100 },
    ];
    const { figure, onArrived } = walker({ x: 0, y: 0 }, { x: -100, y: 400 });
    // At speed 100 this covers 250 units: 100 to the first point, 100 to the second and 50 towards
    // the goal, which gives (-100, 150).
    yard.tick(2.5);
    expect([placeOf(figure), figure.forward]).toEqual([[-100, 150], -1]);
    // This stretch runs straight along y, so the facing must stay as the first leg left it.
    yard.tick(1);
    expect(figure.forward).toBe(-1);
    yard.tick(9);
    // The tick before has already reached the goal; this one shows that the arrival is not
    // reported again.
    yard.tick(9);
    expect(placeOf(figure)).toEqual([-100, 400]);
    expect(onArrived).toHaveBeenCalledOnce();
    expect(figure.database.getData('target')).toBeNull();
  });

  test('only a goal that has moved by more than one unit is planned anew', () => {
    const goal = { x: 900, y: 0 };
    walker({ x: 0, y: 0 }, goal);
    // The distance counts from the goal last planned for, not from the last frame: 901 is exactly
    // one unit from 900 and keeps the path, while 902 is two away and plans again. The goal is
    // changed in place, as the database holds this same object.
    const plans = [900, 901, 902].map(x => {
      goal.x = x;
      yard.tick(0.1);
      return yard.plannedPaths;
    });
    expect(plans).toEqual([1, 1, 2]);
  });

  // A goal at 0, 0 must not pass for a missing one; at speed 100 the 50 units fit into the one
  // second. With speed 0 only a figure that already stands on its goal arrives.
  test.each([
    ['the origin is a goal', 100, { x: 50, y: 0 }, [0, 0], 1],
    ['standing on the goal is having reached it', 0, { x: 0, y: 0 }, [0, 0], 1],
    ['without speed nothing moves', 0, { x: 50, y: 0 }, [50, 0], 0],
  ])('%s', (_, speed, from, place, arrivals) => {
    const { figure, onArrived } = walker(from, { x: 0, y: 0 });
    figure.SPEED = speed;
    yard.tick(1);
    expect([placeOf(figure), onArrived.mock.calls.length]).toEqual([place, arrivals]);
  });
});

const goal = { x: 300, y: 0 };

// Each row gives the action, its expected seconds and its end place. The knock-back goes 40 units
// along dir, hence (0, -40). The fade-in starts at opacity 51, a fifth of 255, so four fifths of
// its 2 seconds are left: 1.6.
test.each<[string, (figure: Figure) => BTNode, number, number[]]>([
  ['a delay above its upper bound', () => new DelayAction(2), 2, [0, 0]],
  ['a fade', figure => new FadeOutAction(figure, 0.25), 0.25, [0, 0]],
  ['a knock-back', figure => new RepelAction(figure, 9, easing.quadOut), 0.5, [0, -40]],
  ['a tweened move', figure => new MoveToAction(figure, 'sineIn'), 1, [300, 0]],
  ['a jump', figure => new JumpToAction(figure, 'linear', 0.5), 0.5, [300, 0]],
  ['a curve', figure => new MoveWithBezier(figure), 3, [300, 0]],
  ['a flight', figure => new FlyToAction(figure), 1, [297, 0]],
  ['a throw upwards', figure => new BlowUpAction(figure, 160), 1, [0, 0]],
  ['a delay from the blackboard', figure => new DelayActionWithKey(figure, 'blowUpDuration'), 1, [0, 0]],
  ['a delay that the blackboard lacks', figure => new DelayActionWithKey(figure, 'repelDur'), 0, [0, 0]],
  ['a fade-in', figure => new FadeInAction(Object.assign(figure, { opacity: 51 }), 2), 1.6, [0, 0]],
  ['a tween of a member', figure => new TweenAction({ figure }, 'figure', 0.5, { x: 300 }), 0.5, [300, 0]],
  ['a tween of a missing member', () => new TweenAction(null, 'figure', 0.5, {}), 0, [0, 0]],
  ['floating', figure => new FloatUpAction(figure, 200, 100), 2, [0, 0]],
])('%s takes its time and ends in its place', (_, create, seconds, [x, y]) => {
  const figure = yard.figure();
  // The same data is set for all rows, and each action takes the keys it needs. 'repelDur' stays
  // unset, because one row expects a missing key to mean no delay.
  figure.dir = { x: 0, y: -1 };
  figure.database.setData('repelDistance', 40);
  figure.database.setData('moveTo', { pos: goal, opacity: 0, duration: 1 });
  figure.database.setData('targetX', goal.x);
  figure.database.setData('bezierTo', { startPos: { x: 0, y: 0 }, midPos: { x: 100, y: 0 }, endPos: goal });
  figure.database.setData('flyTo', { target: goal, speed: 300 });
  figure.database.setData('blowUpDuration', 1);
  // One decimal tolerates just under 0.05 seconds, or three frames. The rows that expect 0 need
  // this, since secondsOf cannot return less than 1/60.
  expect(secondsOf(create(figure), figure)).toBeCloseTo(seconds, 1);
  // An action may stop a little short of its goal: the flight passes anywhere between 293 and 301
  // on the x axis.
  expect(Math.hypot(figure.x - x, figure.y - y)).toBeLessThan(4);
});

test('an animation ends its action, unless it loops', async () => {
  // The content has to be loaded first, as the expected time is read from the skeleton itself.
  const figure = await yard.show(yard.figure());
  expect(secondsOf(new PlayAnimAction(figure, 'die', false), figure)).toBeCloseTo(
    figure.skeleton?.durationOf('die') ?? 0,
    1,
  );
  // Infinity means that the action had not ended when secondsOf gave up, after almost ten seconds.
  expect(secondsOf(new PlayAnimAction(figure, 'idle', true), figure)).toBe(Infinity);
});

test('a straight walk goes through all that lies between, at the pace of its steps, and idling never ends', async () => {
  const looks = { moveAnim: 'move', idleAnim: 'idle', baseMoveSpeed: 50 };
  const figure = Object.assign(await yard.show(yard.figure()), looks);
  // A detour that a planned path would include. The straight walk must ignore it, or it would take
  // far longer than expected.
  yard.detour = [{ x: 900, y: 900 }];
  figure.database.setData('target', { x: -120, y: 160 });
  // The goal is 200 units away (120 and 160 at right angles), which takes 2 seconds at speed 100.
  expect(secondsOf(new MoveWithStraight(figure), figure)).toBeCloseTo(2, 1);
  expect([placeOf(figure), figure.forward, figure.database.getData('target')]).toEqual([[-120, 160], -1, null]);
  // The animation plays at the walking speed over baseMoveSpeed, 100 / 50 = 2, and idling below
  // sets it back to 1.
  expect(figure.skeleton).toMatchObject({ animation: 'move', loop: true, timeScale: 2 });

  expect(secondsOf(new PlayIdleAction(figure), figure)).toBe(Infinity);
  expect(figure.skeleton).toMatchObject({ animation: 'idle', loop: true, timeScale: 1 });
  // The elements are evaluated from left to right, so bCallerValid is read after the action has
  // run. It ends on its first tick, hence 1/60.
  expect([secondsOf(new DestorySelfAction(figure), figure), figure.bCallerValid]).toEqual([1 / 60, false]);
});

test.each([
  ['is finished tells its object', 2, 1],
  ['is broken off does not', 0, 0],
])('work that %s, and takes its bar away', (_, furtherSeconds, tellings) => {
  const bar = { progress: 0, show: vi.fn(), hide: vi.fn() };
  const figure = Object.assign(yard.figure(), { roleStateShowing: bar });
  const ore = { eachOther: vi.fn() };
  figure.database.setData('EachOtherActor', ore);
  figure.database.setData('EachOtherDuration', 2);
  figure.database.setData('EachOtherTag', 'mining');
  const work = new TakeAction(figure);
  work.activate(figure.database);
  work.tick(0.5);
  // The bar runs down: after 0.5 of 2 seconds, 1 - 0.5 / 2 = 0.75 is left.
  expect([bar.show.mock.calls, bar.progress]).toEqual([[['mining']], 0.75]);

  work.tick(furtherSeconds);
  // Clearing follows the finished work as well as the broken-off one, and in both cases the bar
  // may be hidden only once. A further 2 seconds bring the total to 2.5, past the duration; a
  // further 0 leave it unfinished.
  work.clear();
  expect(ore.eachOther.mock.calls).toEqual(Array(tellings).fill([figure]));
  expect([bar.hide.mock.calls.length, figure.database.getData('EachOtherActor')]).toEqual([1, null]);
});

test('a state machine switches at its next update, and stays where it is for a state that it lacks', () => {
  const machine = new SFSM();
  const diary: string[] = [];
  for (const id of [1, 2]) {
    const note = (what: string) => diary.push(`${what} ${id}`);
    machine.rgState(
      id,
      () => note('enter'),
      dt => note(`${dt} s in`),
      () => note('leave'),
    );
  }
  machine.timeScale = 3;
  const after = (next: number) => {
    machine.setNextState(next);
    machine.update(1);
    // splice empties the diary, so each step returns only what its own update noted.
    return diary.splice(0).join(', ');
  };
  // The update that enters a state hands it the plain dt of 1; the next one in the same state
  // multiplies it by timeScale, which gives 3.
  expect([1, 1, 9, 2].map(after)).toEqual(['enter 1, 1 s in 1', '3 s in 1', 'leave 1', 'leave 1, enter 2, 1 s in 2']);
  expect([machine.getLastState(), machine.getCurState(), machine.getNextState()]).toEqual([1, 2, 2]);
  // Reset drops the current state without calling its leave, so state 2 is entered anew although
  // the machine was already in it.
  machine.reset();
  expect(after(2)).toBe('enter 2, 1 s in 2');
});

/**
 * Activates the action and ticks it until it reports its end, counting that last tick, so the
 * least result is 1/60. After 599 frames it gives up with Infinity. The action is ticked directly,
 * not through yard.tick, so the battle clock and the figure's own tree stand still; the world is
 * stepped between ticks for whatever runs on its clock.
 */
function secondsOf(action: BTNode, figure: Figure): number {
  action.activate(figure.database);
  for (let frame = 1; frame < 600; frame++) {
    if (action.tick(1 / 60) === BTResult.Ended) return frame / 60;
    yard.world.step();
  }
  return Infinity;
}
