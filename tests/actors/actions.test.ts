import { beforeEach, describe, expect, test, vi } from 'vitest';
import { DelayAction } from '@/battle/actor/actions/DelayAction';
import { FadeOutAction } from '@/battle/actor/actions/FadeOutAction';
import { PathFindingAction } from '@/battle/actor/actions/PathFindingAction';
import { PlayAnimAction } from '@/battle/actor/actions/PlayAnimAction';
import { RepelAction } from '@/battle/actor/actions/RepelAction';
import type { Point } from '@/battle/actor/Point';
import { BlowUpAction } from '@/battle/actor/spare/actions/BlowUpAction';
import { FloatUpAction } from '@/battle/actor/spare/actions/FloatUpAction';
import { FlyToAction } from '@/battle/actor/spare/actions/FlyToAction';
import { JumpToAction } from '@/battle/actor/spare/actions/JumpToAction';
import { MoveToAction } from '@/battle/actor/spare/actions/MoveToAction';
import { MoveWithBezier } from '@/battle/actor/spare/actions/MoveWithBezier';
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
    yard.tick(2.5);
    expect([placeOf(figure), figure.forward]).toEqual([[-100, 150], -1]);
    yard.tick(1);
    expect(figure.forward).toBe(-1);
    yard.tick(9);
    yard.tick(9);
    expect(placeOf(figure)).toEqual([-100, 400]);
    expect(onArrived).toHaveBeenCalledOnce();
    expect(figure.database.getData('target')).toBeNull();
  });

  test('only a goal that has moved by more than one unit is planned anew', () => {
    const goal = { x: 900, y: 0 };
    walker({ x: 0, y: 0 }, goal);
    const plans = [900, 901, 902].map(x => {
      goal.x = x;
      yard.tick(0.1);
      return yard.plannedPaths;
    });
    expect(plans).toEqual([1, 1, 2]);
  });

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

test.each<[string, (figure: Figure) => BTNode, number, number[]]>([
  ['a delay above its upper bound', () => new DelayAction(2), 2, [0, 0]],
  ['a fade', figure => new FadeOutAction(figure, 0.25), 0.25, [0, 0]],
  ['a knock-back', figure => new RepelAction(figure, 9, easing.quadOut), 0.5, [0, -40]],
  ['a tweened move', figure => new MoveToAction(figure, 'sineIn'), 1, [300, 0]],
  ['a jump', figure => new JumpToAction(figure, 'linear', 0.5), 0.5, [300, 0]],
  ['a curve', figure => new MoveWithBezier(figure), 3, [300, 0]],
  ['a flight', figure => new FlyToAction(figure), 1, [297, 0]],
  ['a throw upwards', figure => new BlowUpAction(figure, 160), 1, [0, 0]],
  ['floating', figure => new FloatUpAction(figure, 200, 100), 2, [0, 0]],
])('%s takes its time and ends in its place', (_, create, seconds, [x, y]) => {
  const figure = yard.figure();
  figure.dir = { x: 0, y: -1 };
  figure.database.setData('repelDistance', 40);
  figure.database.setData('moveTo', { pos: goal, opacity: 0, duration: 1 });
  figure.database.setData('targetX', goal.x);
  figure.database.setData('bezierTo', { startPos: { x: 0, y: 0 }, midPos: { x: 100, y: 0 }, endPos: goal });
  figure.database.setData('flyTo', { target: goal, speed: 300 });
  figure.database.setData('blowUpDuration', 1);
  expect(secondsOf(create(figure), figure)).toBeCloseTo(seconds, 1);
  expect(Math.hypot(figure.x - x, figure.y - y)).toBeLessThan(4);
});

test('an animation ends its action, unless it loops', async () => {
  const figure = await yard.show(yard.figure());
  expect(secondsOf(new PlayAnimAction(figure, 'die', false), figure)).toBeCloseTo(
    figure.skeleton?.durationOf('die') ?? 0,
    1,
  );
  expect(secondsOf(new PlayAnimAction(figure, 'idle', true), figure)).toBe(Infinity);
});

function secondsOf(action: BTNode, figure: Figure): number {
  action.activate(figure.database);
  for (let frame = 1; frame < 600; frame++) {
    if (action.tick(1 / 60) === BTResult.Ended) return frame / 60;
    yard.world.step();
  }
  return Infinity;
}
