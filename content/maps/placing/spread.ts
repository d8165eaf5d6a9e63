import { distance } from '@/battle/actor/Point';
import type { Land } from './Land';
import type { Spot } from './Lane';
import type { Road, Station } from './Road';

/** The letters of a group's monsters. A pair is a fork: the branch with the chest, then the other one. */
export type Group = string | readonly [bold: string, safe: string];

export interface Fight {
  group: Group;
  station: Station;
}

interface Plan {
  fights: Fight[];
  cost: number;
}

const LEAST_GAP = 400;
/** Any nearer, and a group would notice the hero at the start, or on the other branch. */
const UNNOTICED = 350;
/** Costs: being this far from the even place weighs as much as missing a clearing, or as swapping two groups. */
const TOLERANCE = 450;
const SWAP_COST = 1;
const RISK_COST = 3;
/** A fight reaches from the hero's halt before a group to the back of that group, on open ground. */
const OPEN = { before: 220, after: 80 };

/** Gives each group its place on the road: evenly spread, in clearings where there are any, the last at `finale`. */
export function spread(groups: readonly Group[], road: Road, land: Land, finale: Station): Fight[] {
  const plans = ordersOf(groups).flatMap(order => {
    const start: Plan = { fights: [], cost: order === groups ? 0 : SWAP_COST };
    return order.reduce(
      (shorter, group, index) => {
        const evenProgress = (finale.progress * (index + 1)) / order.length;
        const stations =
          index === order.length - 1
            ? [finale]
            : road.stations.filter(station => suits(group, station) && isOpen(station, road, land));
        return stations.flatMap(station => {
          const before = cheapest(
            shorter.filter(plan => mayFollow(plan.fights.at(-1)?.station ?? road.stations[0], station)),
          );
          if (!before) return [];
          return {
            fights: [...before.fights, { group, station }],
            cost: before.cost + costOf(station, evenProgress, land),
          };
        });
      },
      [start],
    );
  });
  const best = cheapest(plans);
  if (!best) throw new Error(`the road has no room for the groups ${groups.join(' ')}`);
  return best.fights;
}

/** The given order and, where a group needs a fork, the two in which it has changed places with a neighbour. */
function ordersOf(groups: readonly Group[]): (readonly Group[])[] {
  const at = groups.findIndex(group => typeof group !== 'string');
  if (at < 0) return [groups];
  return [groups, ...[at - 1, at + 1].map(other => groups.with(at, groups[other]).with(other, groups[at]))];
}

function suits(group: Group, { spots }: Station): boolean {
  return spots.length === 1 ? typeof group === 'string' : gapToOtherBranch(spots) >= UNNOTICED;
}

function isOpen({ progress }: Station, road: Road, land: Land): boolean {
  const isPart = (at: number) => at > progress - OPEN.before && at < progress + OPEN.after;
  return !road.stations.some(station => isPart(station.progress) && station.spots.some(spot => land.isHidden(spot)));
}

const gapToOtherBranch = (spots: Spot[]) =>
  Math.min(...spots.flatMap(spot => spots.filter(other => other !== spot).map(other => other.lane.distanceTo(spot))));

function mayFollow(before: Station, station: Station): boolean {
  const least = before.progress === 0 ? UNNOTICED : LEAST_GAP;
  const areApart = before.spots.every(from => station.spots.every(to => distance(from, to) >= least));
  return areApart && station.progress > before.progress;
}

function costOf({ progress, spots }: Station, evenProgress: number, land: Land): number {
  const unevenness = ((progress - evenProgress) / TOLERANCE) ** 2;
  // A hero who steps aside in a fight may still draw a group that is only just out of his way.
  const risk = gapToOtherBranch(spots) < LEAST_GAP ? RISK_COST : 0;
  return unevenness + risk - Math.max(...spots.map(spot => land.clearingAt(spot)));
}

const cheapest = (plans: Plan[]) => plans.toSorted((a, b) => a.cost - b.cost).at(0);
