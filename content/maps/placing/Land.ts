import { isInside } from '@/battle/actor/mapTool/mesh/outlines';
import { distance, type Point } from '@/battle/actor/Point';
import { type Layout, outlinesOf, pointOf } from '../Layout';

const CLEARING_RADIUS = 150;
const CHEST_RADIUS = 70;
/** Props that span the road, and how far from their foot a fight would be under their roof. */
const GATE = { names: /gate|arch/, radius: 230 };

/** What a layout says about a place: whether one can stand there, and whether it is good for a fight. */
export class Land {
  private readonly outlines: Point[][];
  private readonly fightingPlaces: Point[];
  private readonly chests: Point[];
  private readonly gates: Point[];

  constructor(layout: Layout) {
    this.outlines = outlinesOf(layout);
    this.fightingPlaces = layout.monsters.map(pointOf);
    this.chests = layout.chests.map(chest => pointOf(chest.at));
    this.gates = layout.props.filter(([picture]) => GATE.names.test(picture)).map(([, x, y]) => ({ x, y }));
  }

  /** Whether the ground is walkable at a point and `margin` away from it, and no chest stands there. */
  isFree({ x, y }: Point, margin: number): boolean {
    if (this.chests.some(chest => distance(chest, { x, y }) < CHEST_RADIUS)) return false;

    const around = [-margin, 0, margin].flatMap(dx => [-margin, 0, margin].map(dy => ({ x: x + dx, y: y + dy })));
    return around.every(point => !this.outlines.some(outline => isInside(outline, point)));
  }

  isUnderGate({ x, y }: Point): boolean {
    // A roof hides what lies behind it, further up the map.
    return this.gates.some(gate => distance({ x: gate.x, y: gate.y + GATE.radius / 2 }, { x, y }) < GATE.radius);
  }

  /** 0 on a plain road, 1 in the middle of a wide clearing. */
  clearingAt(point: Point): number {
    return Math.min(this.fightingPlaces.filter(place => distance(place, point) < CLEARING_RADIUS).length / 3, 1);
  }
}
