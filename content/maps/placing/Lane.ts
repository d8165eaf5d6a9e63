import { distance, type Point } from '@/battle/actor/Point';

/** A place on a lane, and the direction in which the hero walks there. */
export interface Spot extends Point {
  lane: Lane;
  along: number;
  heading: Point;
}

/** A place this near to a road point is that point. */
const SNAP = 40;

/** The point so far ahead of a spot, and so far to its left. */
export const beside = ({ x, y, heading }: Spot, ahead: number, left: number): Point => ({
  x: Math.round(x + heading.x * ahead - heading.y * left),
  y: Math.round(y + heading.y * ahead + heading.x * left),
});

export const nearest = <Item>(items: readonly Item[], gapOf: (item: Item) => number) =>
  items.reduce((best, item) => (gapOf(item) < gapOf(best) ? item : best));

/** A piece of road without a choice on it: the common road between forks, or one branch from fork to join. */
export class Lane {
  readonly length: number;
  /** How far along the lane each of its drawn points lies. */
  private readonly marks = [0];
  private readonly addedStops: Spot[] = [];

  constructor(
    private readonly drawn: readonly Point[],
    private readonly isHidden: (point: Point) => boolean,
  ) {
    for (let index = 1; index < drawn.length; index++) {
      this.marks.push(this.marks[index - 1] + distance(drawn[index - 1], drawn[index]));
    }
    this.length = this.marks[drawn.length - 1];
  }

  /** The road points: those that were drawn, and the stops that were added between them. */
  get points(): Point[] {
    const drawn = this.drawn.map((point, index) => ({ ...point, along: this.marks[index] }));
    // He looks for a fight wherever he halts, so he walks through a gate without one.
    const isEnd = ({ along }: { along: number }) => along === 0 || along === this.length;
    const stops = [...drawn.filter(point => isEnd(point) || !this.isHidden(point)), ...this.addedStops];
    return stops.sort((a, b) => a.along - b.along).map(({ x, y }) => ({ x, y }));
  }

  spotAt(wished: number): Spot {
    const along = this.marks.find(mark => Math.abs(mark - wished) <= SNAP) ?? wished;
    const index = Math.max(
      1,
      this.marks.findIndex(mark => mark >= along),
    );
    const [from, to] = [this.drawn[index - 1], this.drawn[index]];
    const heading = { x: (to.x - from.x) / distance(from, to), y: (to.y - from.y) / distance(from, to) };
    const walked = along - this.marks[index - 1];
    return {
      x: Math.round(from.x + heading.x * walked),
      y: Math.round(from.y + heading.y * walked),
      lane: this,
      along,
      heading,
    };
  }

  /** The hero only looks round for a fight at road points, so every place that matters has to be one. */
  stopAt(spot: Spot): void {
    const isStop = this.marks.includes(spot.along) || this.addedStops.some(stop => stop.along === spot.along);
    if (!isStop) this.addedStops.push(spot);
  }

  distanceTo(point: Point): number {
    return Math.min(...this.drawn.slice(1).map((to, index) => distanceToSegment(point, this.drawn[index], to)));
  }
}

function distanceToSegment(point: Point, from: Point, to: Point): number {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const share = Math.min(Math.max(((point.x - from.x) * dx + (point.y - from.y) * dy) / (dx * dx + dy * dy), 0), 1);
  return distance(point, { x: from.x + dx * share, y: from.y + dy * share });
}
