/*
 * Checks path finding and mesh generation from end to end, with points written as "x,y" text. The
 * path tests build small meshes by hand, pass them through the stored format and compare the
 * rounded turning points; the generation tests run whole outlines through MeshGeneration.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { MeshGeneration } from '../mapTool/mesh/MeshGeneration';
import { toNavigationData } from '../mapTool/mesh/navigationData';
import type { Point } from '../Point';
import { MeshPolygon } from './MeshPolygon';
import { MeshTriangle } from './MeshTriangle';
import { PolygonGrid } from './PolygonGrid';

const MAP = { width: 1000, height: 1700 };
let game: HeadlessWorld;

// The path search reads the world's clock and writes to its log, so each test starts with a fresh
// world.
beforeEach(() => {
  game = new HeadlessWorld().start();
});

const ring = (text: string): Point[] =>
  text.split(' ').map(pair => ({ x: Number(pair.split(',')[0]), y: Number(pair.split(',')[1]) }));
const textOf = (path: Point[]) => path.map(({ x, y }) => `${Math.round(x)},${Math.round(y)}`).join(' ');

/** A mesh of convex rings; those that begin with "#" are obstacles. */
function gridOf(...rings: string[]): PolygonGrid {
  // Gives each coordinate pair one point object. Rings that touch then get the same edge objects,
  // without which they would not become neighbours.
  const shared = new Map(ring(rings.join(' ').replaceAll('#', '')).map(point => [textOf([point]), point]));
  const polygons = rings.map(text => {
    const polygon = new MeshPolygon();
    const points = text
      .replace('#', '')
      .split(' ')
      .flatMap(pair => shared.get(pair) ?? []);
    polygon.points = points;
    // Cuts the ring into a fan around its first point: four corners give the triangles 0 1 2 and 0
    // 2 3.
    polygon.triangles = points
      .slice(2)
      .map((point, index) => MeshTriangle.fromPoints(points[0], points[index + 1], point));
    polygon.bObstacle = text.startsWith('#');
    polygon.autoCalc();
    return polygon;
  });
  for (const polygon of polygons) for (const other of polygons) polygon.addNeighbour(other);
  return new PolygonGrid(MAP, toNavigationData(polygons));
}

const walk = (grid: PolygonGrid, ends: string) => textOf(grid.findPath(ring(ends)[0], ring(ends)[1]));

describe('a path', () => {
  /** East along a corridor, then north round an obstacle. */
  const bend = () =>
    gridOf(
      '-400,-100 0,-100 0,0 -400,0',
      '0,-100 200,-100 200,0 0,0',
      '0,0 200,0 200,400 0,400',
      '#-400,0 0,0 0,400 -400,400',
    );

  // In the third row the corner is 0,0. The sight line to the far end of the second portal leaves
  // a fifth of the first portal, 20 of 100, as room; half of that is 10, which is raised to 25.
  test.each([
    ['within one polygon is straight', '-300,-50 -100,-10', '-300,-50 -100,-10'],
    ['with the goal in sight is straight', '-300,-50 150,-50', '-300,-50 150,-50'],
    ['keeps at least 25 from a corner', '-300,-50 10,390', '-300,-50 0,-25 10,390'],
    ['may begin in an obstacle', '-300,50 -300,-50', '-300,50 -300,-50'],
    ['into an obstacle does not exist', '-300,-50 -300,50', ''],
    ['from outside the mesh does not exist', '-900,-50 -300,-50', ''],
    ['from nowhere does not exist', 'NaN,0 -300,-50', ''],
  ])('%s', (_, ends, expected) => {
    expect(walk(bend(), ends)).toBe(expected);
  });

  // The whole door is room here. Half of 30 is 15, raised to 25; half of 80 is 40, which stands;
  // half of 190 is 95, cut to 50.
  test.each([
    [30, 25],
    [80, 40],
    [190, 50],
  ])('through a door of %i keeps %i from its corner, in either direction and every time', (door, offset) => {
    const grid = gridOf(`-200,-200 200,-200 200,0 ${door},0 0,0 -200,0`, `0,0 ${door},0 ${door},400 0,400`);
    // A walk may reverse the shared portal in place, so both directions are repeated on one grid
    // to show that no walk spoils the next.
    for (let round = 0; round < 2; round++) {
      expect(walk(grid, '-150,-20 5,390')).toBe(`-150,-20 ${offset},0 5,390`);
      expect(walk(grid, '5,390 -150,-20')).toBe(`5,390 ${offset},0 -150,-20`);
    }
  });

  test('that leaves a polygon on the side where it came in stays by that side', () => {
    const grid = gridOf(
      '100,100 200,100 200,400 100,400',
      '100,400 200,400 300,400 400,400 400,500 100,500',
      '300,100 400,100 400,400 300,400',
    );
    // Both portals lie on the line y = 400, so after the first turn the path runs along the second
    // portal. Each is 100 wide, which puts the turns 50 from the corners at 200 and 300.
    expect(walk(grid, '150,150 350,150')).toBe('150,150 150,400 350,400 350,150');
  });

  test('to an island is reported', () => {
    // The two triangles have no edge in common, so the search runs out of open polygons.
    expect(walk(gridOf('0,0 90,0 0,90', '200,0 290,0 200,90'), '9,9 209,9')).toBe('');
    expect(game.logs.map(({ text }) => text)).toEqual(['查询路劲失败!']);
  });
});

describe('a generated mesh', () => {
  const generate = (...outlines: string[]) => new MeshGeneration('Map7', MAP, outlines.map(ring)).finish();

  test('without outlines is one polygon that holds every point of the border', () => {
    const { allPolygonDatas = [] } = generate().navigation;
    // A ring of 28 points takes 26 triangles. The polygon lists itself as neighbour 0, since it
    // shares its edges with itself.
    expect(allPolygonDatas).toMatchObject([
      { bObstacle: false, neighbours: [0], points: { length: 28 }, triangles: { length: 26 } },
    ]);
  });

  test('follows a thin wall exactly, in convex polygons with the walkable ones first', () => {
    const { polygons } = generate('-450,0 450,0 450,10 -450,10', '-20,20 20,20 0,50', '-20,-10 0,-40 20,-10');
    const blocked = polygons.filter(polygon => polygon.bObstacle);
    // The wall covers 900 by 10, and each triangle has a base of 40 and a height of 30, hence 600.
    // A lost or doubled piece would change the sum.
    expect(
      blocked.flatMap(polygon => polygon.triangles).reduce((area, triangle) => area + triangle.arena, 0),
    ).toBeCloseTo(9000 + 600 + 600);
    expect(polygons.slice(-blocked.length)).toEqual(blocked);
    expect(polygons.every(polygon => polygon.isConvex())).toBe(true);
  });

  test('is refused by name when outlines cross', () => {
    expect(() => generate('-200,-7 200,-7 200,9 -200,9', '-11,-200 13,-200 13,200 -11,200')).toThrow(/Map7.*cross/);
  });
});
