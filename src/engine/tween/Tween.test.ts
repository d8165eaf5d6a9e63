/*
 * Runs tweens inside a headless game whose clock the tests move by hand, and checks where the
 * targets stand afterwards. A new world starts before each test. Sixty frames make a second here,
 * so expected values follow from the frame count.
 */
import { beforeEach, expect, test } from 'vitest';
import { HeadlessWorld } from '../headless/HeadlessWorld';
import { Vec3 } from '../math/Vec3';
import { Node } from '../Node';
import { Tween, tween } from './Tween';

let game: HeadlessWorld;
beforeEach(() => {
  game = new HeadlessWorld().start();
});

test('steps follow each other without losing time, and end exactly', () => {
  const node = new Node();
  let ended = false;
  tween(node)
    .delay(0.025)
    .parallel(tween(node).to(0.475, { position: { x: 30 } }, { easing: 'backOut' }), tween(node).by(0.1, { angle: 5 }))
    .by(0.5, { x: 60 }, { onComplete: () => (ended = true) })
    .start();
  // 45 frames are 0.75 s. The delay and the parallel part take 0.5 s and leave x at 30, so the
  // last step is halfway: 30 + 60 / 2 = 60.
  game.step(45);
  expect(node.x).toBeCloseTo(60);
  game.step(15);
  expect([node.x, node.angle, ended]).toEqual([90, 5, true]);
});

test('a point that is shared with others is left alone', () => {
  const target = { place: Vec3.ZERO };
  tween(target)
    .to(0.1, { place: { y: 4 } })
    .start();
  game.advance(0.1);
  expect([target.place.y, Vec3.ZERO.y]).toEqual([4, 0]);
});

test('a curve passes between its ends and its middle, and leaves alpha alone', () => {
  const target = { x: 0, y: 0, alpha: 1 };
  tween(target)
    .bezierTo(0.3, { startPos: { x: 0, y: 0 }, midPos: { x: 50, y: 100 }, endPos: { x: 100, y: 0 } })
    .start();
  game.step(9);
  // Nine frames are half of 0.3 s. There y is halfway between 50 and 50, so the curve stays below
  // the 100 of its middle point.
  expect(target).toEqual({ x: expect.closeTo(50), y: expect.closeTo(50), alpha: 1 });
});

test.each<[string, (node: Node) => void]>([
  ['its target ends', node => node.destroy()],
  ['its tag is stopped', node => Tween.stopAllByTag(998, node)],
  ['its target is stopped', node => Tween.stopAllByTarget(node)],
])('an endless tween goes no step further when %s', (_, end) => {
  const node = new Node();
  tween(node)
    .by(0.1, { x: 1 })
    .call(() => node.x === 3 && end(node))
    .by(0, { y: 1 })
    .repeatForever()
    .tag(998)
    .start();
  game.advance(2);
  expect([node.x, node.y]).toEqual([3, 2]);
});

test('an endless round that takes no time does not hang the frame', () => {
  let rounds = 0;
  tween({})
    .call(() => rounds++)
    .repeatForever()
    .start();
  game.step(3);
  expect(rounds).toBe(3);
});
