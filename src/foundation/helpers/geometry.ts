import { toDegrees, toRadians } from '@/engine/math/scalar';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { clampf } from './numbers';

/** A point that a helper writes its answer into. */
export interface MutablePoint {
  x: number;
  y: number;
}

/** Where `bezierTo` leaves its answer. */
const curvePoint = new Vec2();

export function distanceSQ(x1: number, y1: number, x2 = 0, y2 = 0): number {
  return (x2 - x1) ** 2 + (y2 - y1) ** 2;
}

export function distance(x1: number, y1: number, x2 = 0, y2 = 0): number {
  return Math.sqrt(distanceSQ(x1, y1, x2, y2));
}

export function pDistanceSQ(p: Point, q: Point): number {
  return distanceSQ(p.x, p.y, q.x, q.y);
}

export function pDistance(p: Point, q: Point): number {
  return distance(p.x, p.y, q.x, q.y);
}

/** Whether two points are within the tolerance of each other. */
export function fuzzyEquals(p: Point, q: Point, tolerance = 1e-6): boolean {
  return pDistanceSQ(p, q) <= tolerance ** 2;
}

/** Whether two points are within the tolerance on each axis. */
export function approximationVec2(p: Point, q: Point, tolerance: number): boolean {
  return Math.abs(p.x - q.x) <= tolerance && Math.abs(p.y - q.y) <= tolerance;
}

/** The direction from the first point to the second, in degrees from -180 to 180. */
export function angle(x1: number, y1: number, x2: number, y2: number): number {
  return toDegrees(Math.atan2(y2 - y1, x2 - x1));
}

/** `a - b` in degrees, or that plus a full turn, whichever is smaller. */
export function angleDelta(a: number, b: number): number {
  const direct = a - b;
  return Math.abs(direct) < Math.abs(direct + 360) ? direct : direct + 360;
}

/** Degrees from `reference` to the way from `from` to `to`, counter-clockwise. `to` becomes that way. */
export function getAngleBetweenDirectionAndDown(from: Point, to: MutablePoint, reference: Point): number {
  to.x -= from.x;
  to.y -= from.y;
  if (to.x === 0 && to.y === 0) return 0;

  const cross = reference.x * to.y - reference.y * to.x;
  const degrees = toDegrees(Math.atan2(Math.abs(cross), reference.x * to.x + reference.y * to.y));
  return cross > 0 ? degrees : 0 - degrees;
}

/** The angle of a point on a circle around the origin. Its x is first brought within the radius. */
export function calcRadian(point: MutablePoint, radius: number): number {
  point.x = clampf(point.x, -radius, radius);
  const radians = Math.acos(point.x / radius);
  return point.y < 0 ? -radians : radians;
}

export function calcPointOnArc(cx: number, cy: number, radius: number, degrees: number): [x: number, y: number] {
  const radians = toRadians(degrees);
  return [cx + Math.cos(radians) * radius, cy + Math.sin(radians) * radius];
}

/** The unit vector of a clockwise angle. */
export function degreesToVector(degrees: number): Vec2 {
  return new Vec2(...calcPointOnArc(0, 0, 1, -degrees));
}

/** The clockwise angle of a vector. */
export function vectorToDegress(vector: Point): number {
  return 0 - angle(0, 0, vector.x, vector.y);
}

/** The point at `t` of a quadratic curve. The next call overwrites it. */
export function bezierTo(start: Point, control: Point, end: Point, t: number): Vec2 {
  const rest = 1 - t;
  curvePoint.x = rest * rest * start.x + 2 * rest * t * control.x + t * t * end.x;
  curvePoint.y = rest * rest * start.y + 2 * rest * t * control.y + t * t * end.y;
  return curvePoint;
}
