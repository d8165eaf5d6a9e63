import { isInside } from '@/battle/actor/mapTool/mesh/outlines';
import { distance, type Point } from '@/battle/actor/Point';
import { type Layout, outlinesOf, pointOf } from '../Layout';

const CLEARING_RADIUS = 150;
const CHEST_RADIUS = 70;

/** What a layout says about a place: whether one can stand there, and whether it is good for a fight. */
export class Land {
  private readonly outlines: Point[][];
  private readonly fightingPlaces: Point[];
  private readonly chests: Point[];

  constructor(layout: Layout) {
    this.outlines = outlinesOf(layout);
    this.fightingPlaces = layout.monsters.map(pointOf);
    this.chests = layout.chests.map(chest => pointOf(chest.at));
  }

  /** Whether the ground is walkable at a point and `margin` away from it, and no chest stands there. */
  isFree({ x, y }: Point, margin: number): boolean {
    if (this.chests.some(chest => distance(chest, { x, y }) < CHEST_RADIUS)) return false;

    const around = [-margin, 0, margin].flatMap(dx => [-margin, 0, margin].map(dy => ({ x: x + dx, y: y + dy })));
    return around.every(point => !this.outlines.some(outline => isInside(outline, point)));
  }

  /** 0 on a plain road, 1 in the middle of a wide clearing. */
  clearingAt(point: Point): number {
    return Math.min(this.fightingPlaces.filter(place => distance(place, point) < CLEARING_RADIUS).length / 3, 1);
  }
}
