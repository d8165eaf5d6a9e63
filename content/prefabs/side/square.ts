// The festival square of the side game, and the scene that holds it. Its pictures are drawn at two pixels a unit.
import { ClearFlag } from '@/engine/Camera';
import { SpriteType } from '@/engine/draw/Sprite';
import type { NodeData } from '@/engine/prefab/prefabData';
import { range } from '../../tables/rules/numbers';
import { camera, color, component, instance, node, nodeRef, type Prefabs, sprite } from '../kit';

const PIXEL = 0.5;
/** Where the fence stands, a little beyond where heroes can go. */
const EDGE = { x: 1232, y: 1526 };
const WOODS = { width: 240, height: 140 };
/** Turns the grass into the woods' colour. */
const WOODS_TINT = '#CFD2E0';
const GRASS_WIDTH = 70;
/** The camera clears to it, which costs nothing and hides the seams between the floor's tiles. */
const FLOOR_COLOR = '#B3B6DF';
const BOTH_SIDES = [-1, 1];
const DECALS = ['paper', 'chalk-fish', 'paper', 'chalk-sun', 'paper', 'paper', 'chalk-hop'];
const ONLOOKERS = ['yak', 'toad', 'ember', 'bamboo', 'corpse'];

type Options = Parameters<typeof node>[1];

const piece = (name: string, x: number, y: number, options: Options = {}) =>
  node(name, { x, y, scaleX: PIXEL, scaleY: PIXEL, ...options }, [sprite(`art/square/${name}`)]);

/** A picture repeated over an area round its middle. */
const tiled = (name: string, x: number, y: number, width: number, height: number, options: Options = {}) =>
  node(name, { x, y, width: width / PIXEL, height: height / PIXEL, scaleX: PIXEL, scaleY: PIXEL, ...options }, [
    sprite(`art/square/${name}`, { type: SpriteType.TILED }),
  ]);

/** A plain colour round the floor, from so far outside its edge to so far. Nothing is filled under the floor. */
function border(from: number, to: number, tint = '#FFFFFF'): NodeData[] {
  const width = to - from;
  const across = 2 * (EDGE.x + to);
  const strip = (x: number, y: number, size: { width: number; height: number }) =>
    node('border', { x, y, ...size }, [sprite('art/square/grass', { color: color(tint) })]);
  return BOTH_SIDES.flatMap(side => [
    strip(0, side * (EDGE.y + from + width / 2), { width: across, height: width }),
    strip(side * (EDGE.x + from + width / 2), 0, { width, height: 2 * (EDGE.y + from) }),
  ]);
}

/** A fixed number from -1 to 1 that looks random. */
const scatter = (seed: number) => Math.sin(seed * seed * 12.9898);

/** About three in a view, and none on the flower in the middle. */
function decals(): NodeData[] {
  const spots = range(0, 87).map(index => ({
    x: Math.round(((index % 8) - 3.5) * 290 + 90 * scatter(index)),
    y: Math.round((Math.floor(index / 8) - 5) * 270 + 80 * scatter(index + 100)),
  }));
  return spots
    .filter(({ x, y }) => Math.hypot(x, y) > 230)
    .map(({ x, y }, index) => piece(DECALS[index % DECALS.length], x, y, { scaleY: 0.8 * PIXEL }));
}

/** From the top down, so that lower ones overlap higher ones. */
function alongEdge(step: number, outset: number): { x: number; y: number }[] {
  const stops = (half: number) => range(0, Math.floor((2 * half) / step)).map(index => index * step - half);
  const across = stops(EDGE.x).flatMap(x => BOTH_SIDES.map(side => ({ x, y: side * (EDGE.y + outset * (2 - side)) })));
  const down = stops(EDGE.y - step).flatMap(y => BOTH_SIDES.map(side => ({ x: side * (EDGE.x + outset * 3), y })));
  return [...across, ...down].sort((one, other) => other.y - one.y);
}

const lampSpots = alongEdge(240, 0).map(({ x, y }) => ({ x, y, facing: x > 0 ? -1 : 1 }));
const standing = (facing: number) => ({ anchorY: 0, scaleX: facing * PIXEL });

const background = node('bg', {}, [
  component('SquareEdge', { lamps: nodeRef('lamps'), onlookers: nodeRef('onlookers') }),
  ...border(GRASS_WIDTH, 600, WOODS_TINT),
  // The camera follows a hero up to the fence, so the woods reach as far as the widest and the tallest window.
  ...BOTH_SIDES.map(side => tiled('woods', side * (EDGE.x + 210), 0, WOODS.width, 22 * WOODS.height)),
  ...[EDGE.y + 240, -EDGE.y - 270].map(y => tiled('woods', 0, y, 2 * EDGE.x + 640, WOODS.height)),
  ...border(0, GRASS_WIDTH),
  ...BOTH_SIDES.map(side => tiled('hedge', side * (EDGE.x + 70), 0, 64, 2 * EDGE.y + 140)),
  ...[EDGE.y + 100, -EDGE.y - 130].map(y => tiled('woods', 0, y, 2 * EDGE.x + 440, WOODS.height)),
  tiled('tile', 0, 0, 2 * EDGE.x, 2 * EDGE.y),
  piece('medallion', 0, 0),
  ...decals(),
  ...lampSpots.map(({ x, y, facing }) => piece('glow', x + facing * 12, y - 16, { scaleX: 2, scaleY: 2 })),
  node(
    'onlookers',
    {},
    alongEdge(170, 11).map(({ x, y }, index) =>
      piece(`onlooker-${ONLOOKERS[index % ONLOOKERS.length]}`, x, y < -EDGE.y ? y - 26 : y, standing(x > 0 ? -1 : 1)),
    ),
  ),
  ...BOTH_SIDES.map(side => tiled('fence', 0, side * EDGE.y + 9, 2 * EDGE.x, 34)),
  ...BOTH_SIDES.map(side => tiled('rail', side * EDGE.x, 0, 20, 2 * EDGE.y)),
  ...lampSpots.map(({ x, y, facing }) => piece('lamp-post', x, y - 4, standing(facing))),
  node(
    'lamps',
    {},
    lampSpots.map(({ x, y, facing }) => piece('lamp', x + facing * 12, y + 71, { anchorY: 1 })),
  ),
]);

const STAGE = 'CC_nodeRoot/CC_stage';

// The game layer must stay unscaled at the origin: the arena takes places in it for world positions.
const scene = node('SceneGame02', {}, [
  node('CC_nodeRoot', {}, [
    node('CC_stage', {}, [
      component('StageGame', {
        nodeBgColor: nodeRef(`${STAGE}/nodeBgColor`),
        layerGame: nodeRef(`${STAGE}/layerGame`),
        layerBullet: nodeRef(`${STAGE}/layerBullet`),
        nodeHero: nodeRef(`${STAGE}/layerGame/nodeHero`),
      }),
      node('nodeBgColor'),
      node('layerGame', {}, [instance('prefab/hero/hero', 'nodeHero')]),
      node('layerBullet'),
    ]),
    node('StageCamera', {}, [
      component('StageCamera'),
      node('warp', {}, [node('Camera', {}, [camera({ clearFlags: ClearFlag.COLOR, clearColor: color(FLOOR_COLOR) })])]),
    ]),
  ]),
]);

export default { 'prefab/bg/bg': background, 'scene/SceneGame02': scene } satisfies Prefabs;
