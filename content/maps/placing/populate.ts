import { distance, type Point } from '@/battle/actor/Point';
import { NOTICE } from '../../tables/rules/monsters';
import { range } from '../../tables/rules/numbers';
import { PATTERNS, type StageModule } from '../../tables/rules/road';
import { type Layout, type Prop, pointOf, type ViewBoxOf } from '../Layout';
import { formation, type Monster } from './formation';
import { Land } from './Land';
import { beside, nearest, type Spot } from './Lane';
import { branchWithChest, lightForks } from './lights';
import { Road } from './Road';
import { type Fight, spread } from './spread';

export interface Chest extends Point {
  /** Its id in `stage_box_db`. */
  id: string;
  drops: Point[];
}

/** Who and what stands on a map. */
export interface Population {
  road?: Road;
  monsters: Monster[];
  chests: Chest[];
  lights?: Prop[];
}

const DROPS = 7;
/** How high the middle of a chest, or of what it spills, is above the ground. */
const LOOT_HEIGHT = 25;
/**
 * The hero halts this far before a group, or a little nearer, so that all of it hears him. They then meet face to face,
 * instead of him walking into their midst.
 */
const CHALLENGES = range(0, 8).map(step => 200 - 10 * step);
/**
 * The road chest stands this far past a group, and well inside the 150 from which the hero opens it: beside his halt or,
 * where the road bends or forks so that he would walk through it there, beside his way to that.
 */
const ROAD_CHEST = {
  after: 150,
  ahead: [0, -70],
  aside: [95, -95, 75, -75, 60, -60],
  footRoom: 18,
  awayFromRoad: 57,
  awayFromMonsters: 110,
};

/** Sets a module's monsters and chests on a layout. */
export function populate(layout: Layout, module: StageModule, viewBoxOf: ViewBoxOf): Population {
  const land = new Land(layout, viewBoxOf);
  const road = new Road(layout.road.slice(module.start), land);
  const bossPlace = layout.boss ? pointOf(layout.boss) : road.stations[road.stations.length - 1].spots[0];
  const finale = nearest(road.stations, station => distance(station.spots[0], bossPlace));
  const fights = spread(PATTERNS[module.pattern], road, land, finale);

  const sideChests = module.sideChests.map((id, index) => chestAt(pointOf(layout.chests[index]), id, land));
  const monsters = fights.flatMap(fight =>
    fight.station.spots.flatMap(spot => {
      const group = formation(groupAt(spot, fight, sideChests), spot, land, module);
      const halts = CHALLENGES.map(gap => spot.lane.spotAt(Math.max(0, spot.along - gap)));
      const isHeard = (halt: Point) => group.every(monster => distance(monster, halt) < NOTICE);
      spot.lane.stopAt(halts.find(isHeard) ?? halts[0]);
      spot.lane.stopAt(spot);
      return group;
    }),
  );
  const chests = [roadChest(road, land, fights[module.chestAfter ?? 0], monsters), ...sideChests];
  return { road, monsters, chests, lights: lightForks(layout, road, land, sideChests) };
}

/** The bold half of a pair guards the branch with the chest. */
function groupAt(spot: Spot, { group, station }: Fight, chests: Chest[]): string {
  if (typeof group === 'string') return group;

  const lanes = station.spots.map(({ lane }) => lane);
  return group[spot.lane === branchWithChest(lanes, chests) ? 0 : 1];
}

function roadChest(road: Road, land: Land, before: Fight, monsters: Monster[]): Chest {
  const hasRoom = (place: Point) =>
    land.isFree(place, ROAD_CHEST.footRoom) &&
    !land.isHidden(place, LOOT_HEIGHT) &&
    road.stretches.flat().every(lane => lane.distanceTo(place) > ROAD_CHEST.awayFromRoad) &&
    monsters.every(monster => distance(monster, place) > ROAD_CHEST.awayFromMonsters);
  for (const { progress, spots } of road.stations) {
    if (spots.length > 1 || progress < before.station.progress + ROAD_CHEST.after) continue;

    const [spot] = spots;
    const places = ROAD_CHEST.ahead.flatMap(ahead => ROAD_CHEST.aside.map(left => beside(spot, ahead, left)));
    const place = places.find(hasRoom);
    if (!place) continue;

    spot.lane.stopAt(spot);
    return chestAt(place, 'road', land);
  }
  throw new Error('the road has no room for its chest');
}

/** It spills its loot on the first free places of a flattened spiral. */
function chestAt({ x, y }: Point, id: string, land: Land): Chest {
  const goldenAngle = Math.PI * (3 - Math.sqrt(5));
  const spiral = Array.from({ length: 8 * DROPS }, (_, step) => ({
    x: Math.round(x + Math.cos(step * goldenAngle) * (74 + 3 * step)),
    y: Math.round(y + Math.sin(step * goldenAngle) * (74 + 3 * step) * 0.7),
  }));
  const places = spiral.filter(point => land.isFree(point, 12) && !land.isHidden(point, LOOT_HEIGHT));
  return { id, x, y, drops: places.slice(0, DROPS) };
}
