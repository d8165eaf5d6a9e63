import { isInside } from '@/battle/actor/mapTool/mesh/outlines';
import { distance, type Point } from '@/battle/actor/Point';
import { FACE_HEIGHT } from '@/config/Const';
import { type Layout, outlinesOf, pathOf, pointOf, type ViewBoxOf } from '../Layout';

const CLEARING_RADIUS = 150;
const CHEST_RADIUS = 70;
/** Half a face: nobody may peep out from behind a prop. */
const FACE_REACH = 25;

/** Where a prop hides whoever stands behind it. */
interface Screen {
  left: number;
  right: number;
  bottom: number;
  top: number;
}

/** What a layout says about a place: whether one can stand there, and whether it is good for a fight. */
export class Land {
  private readonly outlines: Point[][];
  private readonly fightingPlaces: Point[];
  private readonly chests: Point[];
  private readonly screens: Screen[];

  constructor(layout: Layout, viewBoxOf: ViewBoxOf) {
    this.outlines = outlinesOf(layout);
    this.fightingPlaces = layout.monsters.map(pointOf);
    this.chests = layout.chests.map(pointOf);
    this.screens = layout.props.map(([picture, x, y, scale]) => {
      const [left, top, width] = viewBoxOf(pathOf(picture));
      const [one, other] = [x + scale * left, x + scale * (left + width)];
      return {
        left: Math.min(one, other) - FACE_REACH,
        right: Math.max(one, other) + FACE_REACH,
        bottom: y,
        top: y - top * Math.abs(scale),
      };
    });
  }

  /** Whether the ground is walkable at a point and `margin` away from it, and no chest stands there. */
  isFree(point: Point, margin: number): boolean {
    const bChest = this.chests.some(chest => distance(chest, point) < CHEST_RADIUS);
    return !bChest && around(point, margin).every(place => this.isWalkable(place));
  }

  /** Whether nobody can walk at a point or `margin` away from it. */
  isOvergrown(point: Point, margin: number): boolean {
    return around(point, margin).every(place => !this.isWalkable(place));
  }

  /** Whether somebody would stand there under a roof, or behind a tree. A thing that lies there is lower than a face. */
  isHidden({ x, y }: Point, height = FACE_HEIGHT): boolean {
    return this.screens.some(({ left, right, bottom, top }) => left < x && x < right && bottom < y && y + height < top);
  }

  /** 0 on a plain road, 1 in the middle of a wide clearing. */
  clearingAt(point: Point): number {
    return Math.min(this.fightingPlaces.filter(place => distance(place, point) < CLEARING_RADIUS).length / 3, 1);
  }

  private isWalkable(point: Point): boolean {
    return !this.outlines.some(outline => isInside(outline, point));
  }
}

const around = ({ x, y }: Point, margin: number): Point[] =>
  [-margin, 0, margin].flatMap(dx => [-margin, 0, margin].map(dy => ({ x: x + dx, y: y + dy })));
