/*
 * Keeps a convex shape's corners in world space and supplies what a separating-axis test needs:
 * the directions to test and the shape's reach along one. Subclasses provide only the corners.
 * After a node moves, updateDectection has to run before getProjectAxes or project, since both
 * read the world corners it leaves behind.
 */
import type { Graphics } from '@/engine/draw/Graphics';
import { Matrix } from '@/engine/math/Matrix';
import { Vec2 } from '@/engine/math/Vec2';
import { traceRing } from '../debugDrawing';
import { encloseInto, type Point } from '../Point';
import { type Interval, VexelCollider2D } from './VexelCollider2D';

/**
 * Scratch matrix shared by all convex colliders; it holds a useful value only within one
 * updateDectection call.
 */
const toWorld = new Matrix();

/** A collider with corners. */
export abstract class VexelConvexCollider2D extends VexelCollider2D {
  /** The corners in world space. */
  readonly wPoints: Vec2[] = [];
  private readonly axes: Vec2[] = [];

  /** In the node's own space. */
  protected abstract get corners(): readonly Point[];

  updateDectection(): void {
    const { corners, wPoints } = this;
    this.node.getWorldMatrix(toWorld);
    // Surplus points are dropped when the shape has lost corners, while the remaining Vec2 objects
    // are reused on each update.
    if (wPoints.length > corners.length) wPoints.length = corners.length;
    for (let index = 0; index < corners.length; index++) {
      wPoints[index] ??= new Vec2();
      toWorld.apply(corners[index] ?? Vec2.ZERO, wPoints[index]);
    }
    encloseInto(this.AABB, wPoints);
  }

  /** The normals of its sides. */
  getProjectAxes(axes: Vec2[]): void {
    const { wPoints } = this;
    for (let index = 0; index < wPoints.length; index++) {
      const from = wPoints[index];
      const to = wPoints[(index + 1) % wPoints.length];
      this.axes[index] ??= new Vec2();
      // A side (dx, dy) gives the axis (dy, -dx) at unit length: from (-30, -30) to (30, -30) that
      // is (0, -60), normalized to (0, -1). The pushed vectors belong to this collider and are
      // overwritten by its next call.
      axes.push(this.axes[index].set(to.y - from.y, from.x - to.x).normalize());
    }
  }

  project(axis: Point, interval: Interval): void {
    // Starting inverted lets the first point set both ends; without points the interval stays
    // inverted.
    interval.min = Infinity;
    interval.max = -Infinity;
    for (const point of this.wPoints) {
      const along = point.dot(axis);
      interval.min = Math.min(interval.min, along);
      interval.max = Math.max(interval.max, along);
    }
  }

  protected drawOutline(graphics: Graphics): void {
    // Uses the untransformed corners, not wPoints, so the drawing is in the node's own space.
    traceRing(graphics, this.corners);
    graphics.stroke();
    for (const { x, y } of this.corners) graphics.circle(x, y, 3);
    graphics.fill();
  }
}
