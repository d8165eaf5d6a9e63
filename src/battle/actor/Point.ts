import type { Rect } from '@/engine/math/Rect';
import type { Point } from '@/engine/math/Vec2';

/** The engine's vectors are points, and so are the plain records of a stage map file. */
export type { Point };

export const distance = (from: Point, to: Point) => Math.sqrt(distanceSquared(from, to));

export const distanceSquared = (from: Point, to: Point) => (to.x - from.x) ** 2 + (to.y - from.y) ** 2;

/** Twice the signed area of a triangle: positive when `point` lies to the left of the line from `from` to `to`. */
export const turn = (from: Point, to: Point, point: Point) =>
  (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);

/** Makes `rect` the smallest rectangle around the points. */
export function encloseInto(rect: Rect, points: readonly Point[]): Rect {
  let left = Infinity;
  let bottom = Infinity;
  let right = -Infinity;
  let top = -Infinity;
  for (const { x, y } of points) {
    if (x < left) left = x;
    if (x > right) right = x;
    if (y < bottom) bottom = y;
    if (y > top) top = y;
  }
  rect.set(left, bottom, right - left, top - bottom);
  return rect;
}
