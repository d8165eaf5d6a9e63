import { distance, type Point } from '@/battle/actor/Point';
import { range } from '../../tables/rules/numbers';
import type { Layout, Prop } from '../Layout';
import type { Land } from './Land';
import { type Lane, nearest } from './Lane';
import type { Chest } from './populate';
import type { Road } from './Road';

const LIGHTS: Record<Layout['theme'], string> = {
  forest: 'forest/lantern',
  swamp: 'swamp/lantern',
  snow: 'snow/lantern',
  fire: 'fire/brazier',
  undead: 'undead/lamp',
};
const SCALE = 0.45;
/** What the player sees round a fork, free of the screen's edges and buttons. */
const SIGHT = range(-15, 15).flatMap(column => range(-16, 19).map(row => ({ x: 20 * column, y: 20 * row })));
/** Its foot, the middle of its picture, and what it keeps free of the arrows, which point from this far into each branch. */
const FOOT = 20;
const MIDDLE = 55;
const ARROW = { from: 180, room: 105 };
/** It stands alone where it can. */
const ROOMS = [60, 45, 30];

/** Of a fork's branches, the one that leads past a chest. */
export const branchWithChest = (lanes: readonly Lane[], chests: readonly Point[]): Lane =>
  nearest(lanes, lane => Math.min(...chests.map(chest => lane.distanceTo(chest))));

/** A player at a fork should have a reason for his choice: a light stands by the way to a chest, which may be far off. */
export function lightForks({ theme, props }: Layout, road: Road, land: Land, sideChests: readonly Chest[]): Prop[] {
  const standsAlone = (place: Point, room: number) => props.every(([, x, y]) => distance({ x, y }, place) > room);
  const forks = road.stretches.filter(lanes => lanes.length > 1);
  return forks.map(lanes => {
    const places = placesBeside(branchWithChest(lanes, sideChests), lanes, land);
    const place = ROOMS.flatMap(room => places.find(spot => standsAlone(spot, room)) ?? []).at(0);
    const [fork] = lanes[0].points;
    if (!place) throw new Error(`the fork at ${fork.x}, ${fork.y} has no room for a light`);
    return [LIGHTS[theme], place.x, place.y, SCALE];
  });
}

/** Where a light would mark that branch and none of the others, the nearest to branch and fork first. */
function placesBeside(branch: Lane, lanes: readonly Lane[], land: Land): Point[] {
  const [fork] = branch.points;
  const arrows = lanes.map(({ points: [, next] }) => {
    const share = ARROW.from / distance(fork, next);
    return { x: fork.x + share * (next.x - fork.x), y: fork.y + share * (next.y - fork.y) };
  });
  const marksBranch = (place: Point) =>
    lanes.every(lane => lane === branch || lane.distanceTo(place) > 2 * branch.distanceTo(place)) &&
    arrows.every(arrow => distance(arrow, { x: place.x, y: place.y + MIDDLE }) > ARROW.room) &&
    land.isOvergrown(place, FOOT);
  const remoteness = (place: Point) => 2 * branch.distanceTo(place) + distance(fork, place);
  const places = SIGHT.map(({ x, y }) => ({ x: fork.x + x, y: fork.y + y })).filter(marksBranch);
  return places.sort((a, b) => remoteness(a) - remoteness(b));
}
