// The game layer lies unscaled at the world's origin, so a place in it is also a world position.
import { clamp } from '@/engine/math/scalar';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { calcPointOnArc } from '@/foundation/helpers/geometry';
import { random } from '@/foundation/helpers/random';

/** How far from the middle heroes may walk. */
export const HERO_BOUNDS: Readonly<Point> = { x: 1200, y: 1500 };
/** How far from the middle free soldiers appear. */
export const SOLDIER_BOUNDS: Readonly<Point> = { x: 1000, y: 1200 };

export function keepWithin(bounds: Point, point: Vec2): Vec2 {
  return point.set(clamp(point.x, -bounds.x, bounds.x), clamp(point.y, -bounds.y, bounds.y));
}

export function pointAround(center: Point, radius: number, degrees = random(0, 360)): Vec2 {
  return new Vec2(...calcPointOnArc(center.x, center.y, radius, degrees));
}
