/*
 * Holds the shipped maps to the promises a player would notice. Paths are compared with a slow
 * survey that works on the layout's outlines alone, so a mistake in the mesh cannot hide itself.
 * Each module's built map is then checked for its kills, chests, lights, forks and sight lines,
 * mostly by walking points along its ways. At the end a crowd strolls over one map for 45 seconds.
 * The expectations list the offenders, so a failure shows what is wrong.
 */
import { describe, expect, test } from 'vitest';
import { isInside } from '@/battle/actor/mapTool/mesh/outlines';
import { CORNER_OFFSET } from '@/battle/actor/navigation/Funnel';
import { PolygonGrid } from '@/battle/actor/navigation/PolygonGrid';
import { distance, type Point, turn } from '@/battle/actor/Point';
import { FACE_HEIGHT } from '@/config/Const';
import { type MapActorRecord, ROAD_NODE_TYPE, type RoadFork, type RoadSegment } from '@/config/maps/StageMapJson';
import { director } from '@/engine/director';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { type Layout, outlinesOf } from '../../content/maps/Layout';
import { MAPS } from '../../content/maps/maps';
import { NOTICE } from '../../content/tables/rules/monsters';
import { range } from '../../content/tables/rules/numbers';
import { MODULES, PATTERNS } from '../../content/tables/rules/road';
import { readJson } from '../../tools/content/files';
import { builtMap } from '../../tools/headless/builtMaps';
import { bootActors, Crowd } from '../../tools/headless/Crowd';
import { MONSTER } from './Yard';

/** One map for each layout: the others on it share its mesh. */
const LAYOUTS = [...new Map(MAPS.map(map => [map.layout, map.name]))];

const legsOf = (path: Point[]) => path.slice(1).map((to, index) => [path[index], to]);
const lengthOf = (path: Point[]) => legsOf(path).reduce((sum, [from, to]) => sum + distance(from, to), 0);
const between = (from: Point, to: Point, share: number) => ({
  x: from.x + (to.x - from.x) * share,
  y: from.y + (to.y - from.y) * share,
});

function pointsAlong(path: Point[], step: number): Point[] {
  return legsOf(path).flatMap(([from, to]) => {
    // The pieces are no longer than `step`: a leg of 25 with a step of 10 is cut into 3. A leg
    // without length would give 0 pieces and a division by zero, so it counts as 1.
    const count = Math.ceil(distance(from, to) / step) || 1;
    return range(0, count).map(index => between(from, to, index / count));
  });
}

/** The truth about a layout, by brute force on its outlines and without its mesh. */
class Survey {
  private readonly walls: Point[][];
  /** Just off every corner of an obstacle, where a shortest way may turn. */
  private readonly corners: Point[];
  /**
   * The corners that can be seen from each corner, worked out once because many searches use them.
   * The keys are the very point objects of `corners`, so a start point is not found here.
   */
  private readonly sights = new Map<Point, Point[]>();

  constructor(private readonly outlines: Point[][]) {
    // The first point is repeated at the end, so that the closing side is a wall too. The walls
    // have to be ready before `sees` is asked below.
    this.walls = outlines.flatMap(outline => legsOf([...outline, outline[0]]));
    this.corners = outlines.flatMap(outline =>
      outline.flatMap((corner, index) => {
        const sides = [outline.at(index - 1) ?? corner, outline[(index + 1) % outline.length]];
        // The negative share steps 0.5 away from each neighbour, and the middle of the two results
        // is taken. A corner at (0, 0) with neighbours (10, 0) and (0, 10) gives (-0.25, -0.25),
        // outside the obstacle. At a corner that bends inwards the point falls into the obstacle
        // and is filtered out.
        const [a, b] = sides.map(side => between(corner, side, -0.5 / distance(corner, side)));
        return [between(a, b, 0.5)].filter(point => this.isWalkable(point));
      }),
    );
    for (const corner of this.corners)
      this.sights.set(
        corner,
        this.corners.filter(other => this.sees(corner, other)),
      );
  }

  isWalkable(point: Point): boolean {
    return !this.outlines.some(outline => isInside(outline, point));
  }

  shortest(from: Point, to: Point): number {
    const best = new Map([[from, 0]]);
    const queue = [from];
    // The loop goes on over points that are pushed while it runs. A point may be queued again when
    // a shorter way to it turns up, and the search ends because a way that is no shorter is
    // dropped.
    for (const point of queue) {
      for (const next of this.sights.get(point) ?? this.corners.filter(corner => this.sees(point, corner))) {
        const length = (best.get(point) ?? 0) + distance(point, next);
        if (length >= (best.get(next) ?? Infinity)) continue;
        best.set(next, length);
        queue.push(next);
      }
    }
    // The start is in `best` with length 0, so a straight line is covered as well. If no reached
    // point sees the goal, the minimum of nothing is Infinity, which stands for no way.
    return Math.min(
      ...[...best].filter(([point]) => this.sees(point, to)).map(([point, length]) => length + distance(point, to)),
    );
  }

  private sees(a: Point, b: Point): boolean {
    // A wall blocks if its ends lie on both sides of the line of sight, or touch it, while the two
    // points lie strictly on opposite sides of the wall. Looking along a wall is therefore
    // allowed.
    return !this.walls.some(([c, d]) => turn(a, b, c) * turn(a, b, d) <= 0 && turn(c, d, a) * turn(c, d, b) < 0);
  }
}

test.each(LAYOUTS)('paths on %s exist, keep to walkable ground and are nearly the shortest', (layout, name) => {
  new HeadlessWorld().start();
  const survey = new Survey(outlinesOf(readJson<Layout>(`content/maps/layouts/${layout}.json`)));
  const crowd = new Crowd(builtMap(name), director.scene);
  const total = { walked: 0, shortest: 0 };
  for (let trial = 0; trial < 40; trial++) {
    const [from, to] = [crowd.walkablePoint(), crowd.walkablePoint()];
    const [path, shortest] = [crowd.findPath(from, to), survey.shortest(from, to)];
    // Both must agree on whether there is a way at all, so an empty path is right when the survey
    // finds none either.
    expect([survey.isWalkable(from), path.length > 0]).toEqual([true, shortest < Infinity]);
    if (path.length === 0) continue;

    // A path may cut slightly into a corner, but no deeper than the least offset that the funnel
    // keeps from corners.
    const strays = pointsAlong(path, 10).filter(point => !survey.isWalkable(point));
    const depths = strays.map(point => depthOf(point, survey));
    expect(Math.max(0, ...depths)).toBeLessThanOrEqual(CORNER_OFFSET.least);
    total.walked += lengthOf(path);
    total.shortest += shortest;
  }
  // The sums are compared, not the single ratios, so one very short trip with a small detour does
  // not decide the result.
  expect(total.walked / total.shortest).toBeLessThan(1.15);
});

/** How far inside an obstacle a point lies, in steps of 5. */
function depthOf({ x, y }: Point, survey: Survey): number {
  // Looks around in steps of 0.4 radians. Fifteen of them make 6.0, just short of a full turn of
  // 6.28.
  const reaches = (radius: number) =>
    range(0, 15).some(step =>
      survey.isWalkable({ x: x + radius * Math.cos(step * 0.4), y: y + radius * Math.sin(step * 0.4) }),
    );
  return (
    range(1, 10)
      .map(step => 5 * step)
      .find(reaches) ?? Infinity
  );
}

/** Every way from the start to the end, as its road points. */
function waysOf({ elements }: RoadSegment): Point[][] {
  return elements.reduce<Point[][]>(
    (ways, element) => {
      // A plain stop offers one choice, and a fork offers the ways of its branches, nested forks
      // included. Each way so far is continued with each choice, so two forks in a row with two
      // simple branches make four ways. The place of the fork itself is not part of a way.
      const choices = element.type === ROAD_NODE_TYPE.road_fork ? element.roadSegment.flatMap(waysOf) : [[element.pos]];
      return ways.flatMap(way => choices.map(choice => [...way, ...choice]));
    },
    [[]],
  );
}

/** How far from a fork its arrows stand, and how wide each takes a tap. */
const ARROW = { from: 180, width: 150 };
const HALF_FACE = 20;
const HALF_CHEST = 45;
/** Of a chest, and of what it spills. */
const LOOT_HEIGHT = 25;

/** The props before a point that reach above the face of whoever stands there, or above another height. */
function propsHiding({ x, y }: Point, props: MapActorRecord[], reach = 0, height = FACE_HEIGHT): string[] {
  const hiding = props.filter(prop => {
    const [width, rise] = [prop.width * Math.abs(prop.scaleX), prop.height * Math.abs(prop.scaleY)];
    // A mirrored prop has its anchor on the other side: at x = 0 with width 100 and anchor 0.2,
    // the left edge is at -20, or at -80 when mirrored.
    const left = prop.x - width * (prop.scaleX > 0 ? prop.anchorX : 1 - prop.anchorX);
    const bBeside = left - reach < x && x < left + width + reach;
    // A prop with a lower y stands in front. It hides the place if it also overlaps sideways and
    // its top reaches above the given height.
    return prop.y < y && bBeside && y + height < prop.y + rise * (1 - prop.anchorY);
  });
  return hiding.map(prop => prop.actorResData.name);
}

const forksOf = ({ elements }: RoadSegment): RoadFork[] =>
  elements.flatMap(element =>
    element.type === ROAD_NODE_TYPE.road_fork ? [element, ...element.roadSegment.flatMap(forksOf)] : [],
  );

/** How near a place is to a branch, on its way from the fork. */
const gapTo = (place: Point, fork: RoadFork, { elements }: RoadSegment) =>
  Math.min(
    ...pointsAlong([fork.pos, ...elements.map(element => element.pos)], 20).map(point => distance(point, place)),
  );

describe.each(MODULES)('module $id', ({ id, pattern, sideChests }) => {
  const { map, navigation, actors, pathPoints, roadPath } = builtMap(`Map${id}`);
  const ways = roadPath ? waysOf(roadPath) : [];
  const monsters = actors.filter(actor => ['MONSTER', 'BOSS'].includes(actor.category));
  const chests = actors.filter(actor => actor.category === 'BOX');
  const props = actors.filter(actor => actor.category === 'DECORATE');
  const lights = props.filter(prop => /lantern|brazier|lamp$/.test(prop.actorResData.name));

  test('has the kills of its pattern on every way, and all of it on walkable ground', () => {
    new HeadlessWorld().start();
    // A group that is not a plain string counts by its first entry, yet every way is held to the
    // same sum. The alternatives of a group must therefore have equally many kills.
    const kills = PATTERNS[pattern].reduce(
      (sum, group) => sum + (typeof group === 'string' ? group : group[0]).length,
      0,
    );
    const isBeside = (way: Point[], point: Point, reach: number) => way.some(stop => distance(stop, point) <= reach);
    expect(ways.map(way => monsters.filter(monster => isBeside(way, monster, 100)).length)).toEqual(
      ways.map(() => kills),
    );

    expect(chests.map(chest => chest.id)).toEqual(['road', ...sideChests]);
    // The first chest has to be within reach on every way, while for the others it is enough to be
    // near one of them.
    expect(ways.filter(way => isBeside(way, chests[0], 140))).toEqual(ways);
    expect(chests.filter(chest => ways.some(way => isBeside(way, chest, 140)))).toEqual(chests);
    expect(Object.keys(pathPoints)).toEqual(
      chests.flatMap(chest => range(1, 7).map(index => `${chest.id}_dropPos${index}`)),
    );

    const grid = new PolygonGrid(map, navigation);
    const places = [...ways.flat(), ...monsters, ...Object.values(pathPoints)];
    // A monster, a stop or a place for loot that cannot be reached from the start would be listed
    // here.
    expect(places.filter(place => grid.findPath(ways[0][0], place).length === 0)).toEqual([]);
  });

  test('shows at every fork, by a light on the screen, which branch leads to a chest', () => {
    for (const fork of roadPath ? forksOf(roadPath) : []) {
      const branchOf = (place: Point) =>
        fork.roadSegment.reduce((best, branch) =>
          gapTo(place, fork, branch) < gapTo(place, fork, best) ? branch : best,
        );
      const gapToFork = (chest: Point) => Math.min(...fork.roadSegment.map(branch => gapTo(chest, fork, branch)));
      // The road's own chest is left out, and of the side chests the one nearest to the fork's
      // branches belongs to it.
      const [chest] = chests.slice(1).sort((a, b) => gapToFork(a) - gapToFork(b));
      const seen = lights.filter(({ x, y }) => Math.abs(x - fork.pos.x) < 320 && Math.abs(y - fork.pos.y) < 400);
      // Equal sets demand two things: at least one light is in view, and none of those in view
      // stands by the other branch.
      expect(new Set(seen.map(branchOf))).toEqual(new Set([branchOf(chest)]));
    }
  });

  test('parts widely enough at every fork that no arrow covers the other', () => {
    for (const { pos, roadSegment } of roadPath ? forksOf(roadPath) : []) {
      // Each arrow stands 180 from the fork towards the first stop of its branch. To be more than
      // 150 apart, the branches must part by about 49 degrees or more.
      const [left, right] = roadSegment.map(({ elements: [{ pos: next }] }) =>
        between(pos, next, ARROW.from / distance(pos, next)),
      );
      expect(distance(left, right)).toBeGreaterThan(ARROW.width);
    }
  });

  test('has no fight under a roof or behind a tree', () => {
    // He meets a monster between the halt at which it first hears him and its own place.
    const fights = ways.flatMap(way =>
      monsters.flatMap(monster => {
        // The first stop within earshot is taken, since that is where the fight begins. A monster
        // that is heard from no stop of this way adds no points to it.
        const halt = way.find(stop => distance(stop, monster) <= NOTICE);
        return halt ? pointsAlong([halt, monster], 20) : [];
      }),
    );
    expect(new Set(fights.flatMap(place => propsHiding(place, props)))).toEqual(new Set());
    expect(monsters.flatMap(monster => propsHiding(monster, props, HALF_FACE))).toEqual([]);
  });

  test('has every chest beside the road, where nobody walks through it', () => {
    const steps = ways.flatMap(way => pointsAlong(way, 20));
    expect(chests.filter(chest => steps.some(step => distance(step, chest) < HALF_CHEST))).toEqual([]);
  });

  test('has no chest and no loot behind anything wider than the post of a light', () => {
    // A light's post is too narrow to hide loot, so lights are left out. The lower height makes
    // the check stricter than the one for faces, since lower props count as hiding.
    const wide = props.filter(prop => !lights.includes(prop));
    const loot = [...chests, ...Object.values(pathPoints)];
    expect(loot.flatMap(place => propsHiding(place, wide, 0, LOOT_HEIGHT))).toEqual([]);
  });
});

test('a hundred figures stroll over a map, shown or culled, and come to their goals', async () => {
  const game = new HeadlessWorld({ readFile: readBuiltFile }).start(bootActors);
  const crowd = new Crowd(builtMap('Map104'), director.scene);
  crowd.view.set(-360, -640, 720, 1280);
  crowd.add(100, MONSTER);
  await game.settle();
  // At 60 frames a second this is 45 seconds, in which each walker has to arrive at least once.
  for (let frame = 0; frame < 60 * 45; frame++) {
    crowd.update(1 / 60);
    game.step();
  }
  expect(crowd.walkers.filter(walker => walker.arrivals === 0)).toEqual([]);
  // A culled walker has given its skeleton back, so its animation reads as undefined, while its
  // steps still count. Both states must occur, or the view would not have divided the crowd.
  expect(new Set(crowd.walkers.map(walker => `${walker.active} ${walker.skeleton?.animation}`))).toEqual(
    new Set(['true move', 'false undefined']),
  );
  expect(game.logs).toEqual([]);
});
