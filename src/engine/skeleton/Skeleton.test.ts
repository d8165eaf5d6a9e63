/*
 * Plays skeletons and an effect in a headless world whose clock moves only when a test advances
 * it, and checks events, socket positions and clothes. Every test starts with a fresh world and a
 * fresh figure of two bones. Events and completions go into the one list `heard`, so their order
 * is checked too. The last test samples curves directly, without a skeleton.
 */
import { beforeEach, expect, test } from 'vitest';
import { director } from '../director';
import { HeadlessWorld } from '../headless/HeadlessWorld';
import { Node } from '../Node';
import { Curve } from './Curve';
import { Effect } from './Effect';
import type { FigureJson } from './formats';
import { Skeleton } from './Skeleton';
import { SkeletonData } from './SkeletonData';

/**
 * A single key holds the arm at one angle for the whole second, so any angle in between can only
 * come from a fade.
 */
const held = (degrees: number) => ({ time: 1, bones: { arm: { rotate: [[0, degrees] satisfies [number, number]] } } });

/**
 * Bones have y down, nodes y up. The hand is 50 along an arm that sits 100 above the root, so its
 * node belongs at (50, 100) for 0 degrees, (0, 50) for 90 and (-50, 100) for 180.
 */
const FIGURE: FigureJson = {
  bones: [
    { name: 'root', x: 0, y: 0 },
    { name: 'arm', parent: 'root', x: 0, y: -100 },
  ],
  slots: [{ name: 'hat', bone: 'root' }],
  skins: { normal: { hat: { hat: ['linen', 0, 0, 1, 1] } } },
  sockets: { hand: { bone: 'arm', x: 50, y: 0 } },
  animations: { idle: held(0), down: held(90), die: held(180), atk: { time: 0.5, events: [[0.25, 'hit']] } },
};

/**
 * No picture is ever found, which is enough here because the tests compare file names and not
 * frames.
 */
const figureData = (json: FigureJson) => SkeletonData.ofFigure('figure', json, () => null);

let game: HeadlessWorld;
let skeleton: Skeleton;
let heard: string[];

function listenTo(player: Skeleton): void {
  player.setEventListener(name => heard.push(name));
  player.setCompleteListener(track => heard.push(`end of ${track.name}`));
}

beforeEach(() => {
  game = new HeadlessWorld().start();
  heard = [];
  skeleton = Object.assign(new Node(), { parent: director.scene }).addComponent(Skeleton);
  skeleton.skeletonData = figureData(FIGURE);
  listenTo(skeleton);
});

test('a single run completes once and rests; one that is replaced never completes', () => {
  skeleton.setAnimation('idle');
  game.advance(0.9);
  skeleton.setAnimation('atk');
  // One second now plays two, far beyond the 0.5 of `atk`, yet its event and its end must be heard
  // once.
  skeleton.timeScale = 2;
  game.advance(1);
  expect(heard).toEqual(['hit', 'end of atk']);
  expect(skeleton.current?.animationLast).toBe(0.5);

  skeleton.setAnimation('atk');
  skeleton.addAnimation('idle', true);
  // The time scale is still 2, so 0.3 seconds play 0.6 and pass the end of `atk`, where the queued
  // animation takes over.
  game.advance(0.3);
  expect([skeleton.animation, skeleton.loop]).toEqual(['idle', true]);
});

test('a socket follows its bone with y up, through a fade but into death at once', () => {
  const hand = new Node();
  hand.parent = skeleton.node;
  skeleton.sockets = [{ name: 'hand', target: hand }];
  skeleton.setAnimation('idle');
  skeleton.setAnimation('down');
  // Half of the 0.1 second fade is left, and easing keeps one half at one half: 45 of 90 degrees,
  // negative because y points up.
  game.step(3);
  expect(hand.angle).toBeCloseTo(-45);
  game.step(3);
  expect(hand.position.equals({ x: 0, y: 50 })).toBe(true);
  skeleton.setAnimation('die');
  // One step is enough, since `die` gets no fade unless a mix is set for it.
  game.step();
  expect(hand.position.equals({ x: -50, y: 100 })).toBe(true);
});

test('clothes from another skeleton last through animations, and come off again', () => {
  const outfit = figureData({ skins: { normal: { hat: { hat: ['helmet', 0, 0, 1, 1] } } } });
  const worn = () => skeleton.getAttachment('hat')?.file;
  skeleton.wear(outfit);
  skeleton.setAnimation('atk');
  expect(worn()).toBe('helmet');
  // The outfit has no such picture, so this passes null. That covers the slot with an empty set,
  // which hides the skin's hat as well, whereas a reset uncovers it.
  skeleton.setAttachment('hat', outfit.getAttachment('hat', 'unknown'));
  expect(worn()).toBeUndefined();
  skeleton.resetAttachment('hat');
  expect(worn()).toBe('linen');
});

test('an effect plays its opening once and its loop for ever, and starts again when its node does', () => {
  const events: [number, string][] = [
    [0.1, 'open'],
    [0.7, 'hit'],
  ];
  const file = { effects: { aura: { time: 1, loop: 0.5, events, layers: [] } }, pictures: {} };
  const effect = new Node().addComponent(Effect);
  effect.skeletonData = SkeletonData.ofEffects('auras', file, () => null);
  listenTo(effect);
  effect.node.parent = director.scene;
  // After the end at 1 it goes on from 0.5, so the hit at 0.7 returns at 1.2, and 1.4 lies at 0.5
  // + 0.4 = 0.9.
  game.advance(1.4);
  expect(heard).toEqual(['open', 'hit', 'end of aura', 'hit']);
  expect(effect.current?.animationLast).toBeCloseTo(0.9);
  effect.node.active = false;
  effect.node.active = true;
  expect(effect.current?.trackTime).toBe(0);
});

test('a curve never shoots past a key unless told to, and a loop goes round its end', () => {
  const samples = (curve: Curve) => Array.from({ length: 101 }, (_, step) => curve.at(step / 100));
  // The steep rise to 10 followed by a gentle one to 11 would carry a plain smooth curve above its
  // last key.
  expect(
    Math.max(
      ...samples(
        new Curve([
          [0, 0],
          [0.1, 10],
          [1, 11],
        ]),
      ),
    ),
  ).toBe(11);
  expect(
    Math.max(
      ...samples(
        new Curve([
          [0, 0],
          [1, 10, 'over'],
        ]),
      ),
    ),
  ).toBeGreaterThan(10.5);
  // Time 0 lies halfway between the key at 0.75 and the next round's at 1.25, so -10 and 10 meet
  // at 0.
  const swing = new Curve(
    [
      [0.25, 10],
      [0.75, -10],
    ],
    1,
  );
  expect([swing.at(0), swing.at(1)]).toEqual([0, 0]);
});
