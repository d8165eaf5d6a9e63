import type { Point } from '@/battle/actor/Point';
import { pointOf, type RoadStep } from '../Layout';
import type { Land } from './Land';
import { Lane, type Spot } from './Lane';

/** How far the hero has come, and where he may then be: at one spot of the common road, or one on each branch. */
export interface Station {
  progress: number;
  spots: Spot[];
}

const STATION_SPACING = 40;

/** A layout's road as stretches in a row. A stretch is one common lane, or the branches of a fork. */
export class Road {
  readonly stretches: Lane[][] = [];
  /** From the start to the end. */
  readonly stations: Station[] = [];

  constructor(
    steps: readonly RoadStep[],
    private readonly land: Land,
  ) {
    let common: Point[] = [];
    let branches: Point[][] = [];
    for (const step of steps) {
      if ('fork' in step) {
        this.addStretch([common]);
        branches = step.fork.map(branch => [common[common.length - 1], ...branch.map(pointOf)]);
        common = [];
        continue;
      }
      if (branches.length > 0) this.addStretch(branches.map(branch => [...branch, pointOf(step)]));
      branches = [];
      common.push(pointOf(step));
    }
    this.addStretch([common]);
  }

  private addStretch(ways: Point[][]): void {
    const lanes = ways.map(points => new Lane(points, point => this.land.isHidden(point)));
    const length = lanes.reduce((sum, lane) => sum + lane.length, 0) / lanes.length;
    const start = this.stations.at(-1)?.progress ?? 0;
    const count = Math.ceil(length / STATION_SPACING);
    this.stretches.push(lanes);
    for (let index = 0; index <= count; index++) {
      const share = index / count;
      this.stations.push({
        progress: start + share * length,
        spots: lanes.map(lane => lane.spotAt(share * lane.length)),
      });
    }
  }
}
