import { Component } from '@/engine/Component';
import { Vec2 } from '@/engine/math/Vec2';
import type { Point } from '../../Point';

/** The outline of an obstacle in a map prefab. The map tool makes the navigation mesh from these. */
export class PolygonCollider2D extends Component {
  points: readonly Point[] = [];
  offset: Point = Vec2.ZERO;
}
