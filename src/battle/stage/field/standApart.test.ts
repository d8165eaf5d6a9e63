/*
 * Checks how standApart() moves the drawn figures of a crowd around a hero at the origin. Plain
 * objects stand in for fighters, and time passes by calling the function frame after frame. The
 * offsets build up in each figure's `aside`, so consecutive waits on one crowd continue from where
 * the last one ended.
 */
import { expect, test } from 'vitest';
import { distance } from '@/battle/actor/Point';
import { FRAME_SECONDS } from '@/engine/director';
import { Vec2 } from '@/engine/math/Vec2';
import { standApart } from './standApart';

/**
 * Each call makes its own `aside`; a shared vector would move all figures together.
 */
const standing = (x: number, y = 0, width = 100) => ({ x, y, width, height: 120, aside: new Vec2(), bDead: false });
type Standing = ReturnType<typeof standing>;

const hero = standing(0);
/**
 * The clone keeps this measurement from changing the offset itself.
 */
const drawn = ({ x, y, aside }: Standing) => aside.clone().add({ x, y });

/** Lets so many seconds pass, and answers the farthest that anybody was moved in the last frame. */
function wait(seconds: number, crowd: Standing[], pace = 1): number {
  let farthest = 0;
  // `pace` lengthens the step of each frame, not the number of frames: at 2, four seconds of
  // frames cover eight seconds of movement.
  for (let frame = 0; frame < seconds / FRAME_SECONDS; frame++) {
    const before = crowd.map(drawn);
    standApart([hero, ...crowd], hero, pace * FRAME_SECONDS);
    farthest = Math.max(...crowd.map((one, index) => distance(drawn(one), before[index])));
  }
  return farthest;
}

test.each([2, 5, 10])('%i on one point are drawn apart, soon stand still, and never in the hero', count => {
  const crowd = Array.from({ length: count }, () => standing(-90));
  // The crowd is not rebuilt between the paces, so the second round checks that longer steps don't
  // stir up a crowd already at rest.
  for (const pace of [1, 2]) {
    expect(wait(4, crowd, pace)).toBeLessThan(0.25);
    const gaps = crowd.flatMap((one, index) => crowd.slice(0, index).map(other => distance(drawn(one), drawn(other))));
    expect(Math.min(...gaps)).toBeGreaterThan(20);
    expect(Math.max(...crowd.map(one => drawn(one).x))).toBeLessThan(-70);
  }
});

test.each([0, 20])('whoever stands %i behind another of his kind is drawn with his face above him', behind => {
  const pair = [standing(-90), standing(-90, behind)];
  wait(2, pair);
  const [front, back] = pair.map(one => drawn(one).y).sort((a, b) => a - b);
  // Under a flame or a hat, a face lies low.
  expect(back - front).toBeGreaterThan(0.75 * pair[0].height);
});

test('who had to stop behind the hero is drawn beside him', () => {
  // He needs a room of 0.75 * (100 + 100) / 2 = 75 but stands only about 43 from the hero, so an
  // overlap of about 32 pushes him to the right.
  const hidden = standing(25, 35);
  expect(wait(1, [hidden])).toBeLessThan(0.25);
  expect(drawn(hidden).x).toBeGreaterThan(45);
});

test('nobody is moved who has room, and he who is left alone goes back without a jump', () => {
  const [one, other, far] = [standing(-90), standing(-90), standing(90)];
  wait(1, [one, other, far]);
  expect(far.aside.length()).toBe(0);
  const fallen = drawn(other);
  other.bDead = true;
  let fastest = 0;
  // Each wait() runs a single frame, so this takes the greatest move over all 300 frames and would
  // catch a jump in any of them.
  for (let frame = 0; frame < 300; frame++) fastest = Math.max(fastest, wait(FRAME_SECONDS, [one, other]));
  expect(fastest).toBeLessThan(2);
  expect(one.aside.length()).toBeLessThan(1);
  // Exact equality: the offset of the fallen must not change at all, not even shrink towards his
  // place.
  expect(drawn(other)).toEqual(fallen);
});
