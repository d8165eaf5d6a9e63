/*
 * Gives a circle the world shape, separating axes and projection that the hit tests need.
 * `updateDectection` has to run first, since the other steps read the world centre and radius it
 * stores.
 */
import { COLLIDER_TYPE } from '@/config/Const';
import type { Graphics } from '@/engine/draw/Graphics';
import { Matrix } from '@/engine/math/Matrix';
import { Vec2 } from '@/engine/math/Vec2';
import type { Point } from '../Point';
import { type Interval, VexelCollider2D } from './VexelCollider2D';
import { VexelConvexCollider2D } from './VexelConvexCollider2D';

const toWorld = new Matrix();

export class VexelCircleCollider2D extends VexelCollider2D {
  readonly colliderType = COLLIDER_TYPE.CIRCLE;
  offset: Point = Vec2.ZERO;
  radius = 10;
  /** Centre and radius in world space. A mirrored circle is as large as any other. */
  readonly wPos = new Vec2();
  worldRadius = 0;
  private readonly axes: Vec2[] = [];

  updateDectection(): void {
    this.node.getWorldMatrix(toWorld).apply(this.offset, this.wPos);
    // The scale is the length of the matrix's x axis, so a uniform scale of 3 turns radius 10 into
    // 30.
    const radius = this.radius * Math.hypot(toWorld.a, toWorld.b);
    this.worldRadius = radius;
    this.AABB.set(this.wPos.x - radius, this.wPos.y - radius, 2 * radius, 2 * radius);
  }

  /** The directions from its centre to the corners of the other shape. */
  getProjectAxes(axes: Vec2[], other: VexelCollider2D): void {
    // Two circles need no axes, as the detection system compares their distance instead.
    if (!(other instanceof VexelConvexCollider2D)) return;

    for (let index = 0; index < other.wPoints.length; index++) {
      // These vectors are reused, so the appended axes hold only until the next call on this
      // collider.
      this.axes[index] ??= new Vec2();
      axes.push(this.axes[index].set(other.wPoints[index]).subtract(this.wPos).normalize());
    }
  }

  /**
   * The axis must have unit length, because the radius is added unscaled.
   */
  project(axis: Point, interval: Interval): void {
    const centre = this.wPos.dot(axis);
    interval.min = centre - this.worldRadius;
    interval.max = centre + this.worldRadius;
  }

  protected drawOutline(graphics: Graphics): void {
    graphics.circle(this.offset.x, this.offset.y, this.radius);
    graphics.stroke();
  }
}
