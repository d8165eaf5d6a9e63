/*
 * A convex collider whose corners are a replaceable list.
 */
import { COLLIDER_TYPE } from '@/config/Const';
import type { Point } from '../Point';
import { VexelConvexCollider2D } from './VexelConvexCollider2D';

export class VexelPolygonCollider2D extends VexelConvexCollider2D {
  readonly colliderType = COLLIDER_TYPE.POLYGON;
  /**
   * Listed in order round the outline, because each side runs from one point to the next.
   */
  points: readonly Point[] = [
    { x: -30, y: -30 },
    { x: 30, y: -30 },
    { x: 30, y: 30 },
    { x: -30, y: 30 },
  ];

  protected get corners(): readonly Point[] {
    return this.points;
  }
}
