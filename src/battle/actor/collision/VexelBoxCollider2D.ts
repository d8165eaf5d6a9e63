/*
 * Describes a rectangle by its middle and size, and supplies its corners to the convex collider it
 * extends.
 */
import { COLLIDER_TYPE } from '@/config/Const';
import { Vec2 } from '@/engine/math/Vec2';
import type { Point } from '../Point';
import { VexelConvexCollider2D } from './VexelConvexCollider2D';

export class VexelBoxCollider2D extends VexelConvexCollider2D {
  readonly colliderType = COLLIDER_TYPE.BOX;
  /** Where its middle lies. */
  offset: Point = Vec2.ZERO;
  width = 10;
  height = 10;
  private readonly points = [new Vec2(), new Vec2(), new Vec2(), new Vec2()];

  /**
   * Refills the same four vectors on each read, counter-clockwise from the bottom left. With no
   * offset, the default size runs from -5,-5 to 5,5.
   */
  protected get corners(): readonly Point[] {
    const { points, width, height } = this;
    const left = this.offset.x - width / 2;
    const bottom = this.offset.y - height / 2;
    points[0].set(left, bottom);
    points[1].set(left + width, bottom);
    points[2].set(left + width, bottom + height);
    points[3].set(left, bottom + height);
    return points;
  }
}
