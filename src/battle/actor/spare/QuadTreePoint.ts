/*
 * Finds the points inside a rectangle without testing those in quarters that the rectangle misses.
 * Splitting and filing are left to the base class, which asks here when to split and where a point
 * fits.
 */
import type { Rect } from '@/engine/math/Rect';
import type { Point } from '../Point';
import { COUNTER_CLOCKWISE, LEAST_NODE_SIZE, QuadTree } from '../space/QuadTree';

const LEAF_CAPACITY = 4;

/** A quad tree of plain points. */
export class QuadTreePoint extends QuadTree<Point, QuadTreePoint> {
  /** Appends the points that lie inside `rect`. */
  retrieve(rect: Rect, out: Point[]): void {
    for (const child of this.children) {
      if (child.rect.intersects(rect)) child.retrieve(rect, out);
    }
    for (const point of this.objects) {
      if (rect.contains(point)) out.push(point);
    }
  }

  protected get quarterOrder() {
    return COUNTER_CLOCKWISE;
  }

  protected get isCrowded(): boolean {
    // A fifth point splits a leaf 128 wide, but its quarters, 64 wide, stay leaves however full
    // they get.
    return this.objects.length > LEAF_CAPACITY && this.rect.width > LEAST_NODE_SIZE;
  }

  protected createChild(rect: Rect): QuadTreePoint {
    return new QuadTreePoint(this, rect);
  }

  protected fits(point: Point, area: Rect): boolean {
    return area.contains(point);
  }
}
