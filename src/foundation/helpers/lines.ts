import { type Point, Vec2 } from '@/engine/math/Vec2';
import { approximationVec2, fuzzyEquals, type MutablePoint } from './geometry';
import { approximationZero } from './numbers';

/** The line a·x + b·y = c. */
export type LineEquation = [a: number, b: number, c: number];

export interface Box {
  xMin: number;
  yMin: number;
  xMax: number;
  yMax: number;
}

/** A crossing this near to an end point is a touch. */
const END_POINT_TOLERANCE = 1e-4;

/** The latest crossing of two lines. Whoever keeps it copies it. */
export const tempVec2 = new Vec2();

export function calcLineEquation(p1: Point, p2: Point): LineEquation {
  if (p1.x === p2.x) return [1, 0, p1.x];
  if (p1.y === p2.y) return [0, 1, p1.y];
  const dx = p2.x - p1.x;
  const dy = p2.y - p1.y;
  return [-dy, dx, dx * p1.y - dy * p1.x];
}

export function calc2OrderDermination(a: number, b: number, c: number, d: number): number {
  return a * d - c * b;
}

/** Solves two line equations into `out`. For parallel lines it writes the origin and answers false. */
export function soluteBinaryLinerEquationGroup(
  a1: number,
  b1: number,
  c1: number,
  a2: number,
  b2: number,
  c2: number,
  out: MutablePoint,
): boolean {
  const determinant = calc2OrderDermination(a1, b1, a2, b2);
  const solvable = !approximationZero(determinant);
  out.x = solvable ? calc2OrderDermination(c1, b1, c2, b2) / determinant : 0;
  out.y = solvable ? calc2OrderDermination(a1, c1, a2, c2) / determinant : 0;
  return solvable;
}

/** Writes the line through two points as `out.x`·x + `out.y`·y = `out.z`. */
export function soluteStraightLineEquation(p1: Point, p2: Point, out: MutablePoint & { z: number }): void {
  out.z = Number(soluteBinaryLinerEquationGroup(p1.x, p1.y, 1, p2.x, p2.y, 1, out));
  if (out.z === 1) return;

  // The line passes through the origin.
  const { x, y } = approximationZero(p1.x) && approximationZero(p1.y) ? p2 : p1;
  if (approximationZero(x)) out.x = 1;
  else if (approximationZero(y)) out.y = 1;
  else Object.assign(out, { x: y / x, y: -1 });
}

/** Where the lines through p1 p2 and p3 p4 cross, in `tempVec2`; the origin when they are parallel. */
export function calcIntersectPointForLine(p1: Point, p2: Point, p3: Point, p4: Point): Vec2 {
  crossLines(p1, p2, p3, p4);
  return tempVec2;
}

export function getTempIntersectPoint(): Vec2 {
  return copyOf(tempVec2);
}

/** Whether two segments cross. Touching at an end, or lying along each other, is no crossing. */
export function isSegmentIntersect(p1: Point, p2: Point, p3: Point, p4: Point): boolean {
  return crossLines(p1, p2, p3, p4) && liesWellInside(tempVec2, p1, p2) && liesWellInside(tempVec2, p3, p4);
}

/** Where the line through p1 p2 meets the segment p3 p4, ends included. */
export function isLineSegmentIntersect(p1: Point, p2: Point, p3: Point, p4: Point): Vec2 | null {
  return crossLines(p1, p2, p3, p4) && outsideness(tempVec2, p3, p4) <= 0 ? copyOf(tempVec2) : null;
}

/** Whether `point` lies to the left of, or on, the line from `origin` to `ahead`. */
export function isLeft(origin: Point, ahead: Point, point: Point): boolean {
  return sideOf(origin, ahead, point) >= 0;
}

/** The foot of the perpendicular from `point` on the line through `a` and `b`. */
export function getFootPoint(a: Point, b: Point, point: Point): Vec2 {
  if (fuzzyEquals(a, b)) return copyOf(point);
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const share = ((point.x - a.x) * dx + (point.y - a.y) * dy) / (dx * dx + dy * dy);
  return new Vec2(a.x + dx * share, a.y + dy * share);
}

/** Whether the boxes around the segments ab and cd overlap or touch. */
export function quickReject(a: Point, b: Point, c: Point, d: Point): boolean {
  return rangesMeet(a.x, b.x, c.x, d.x) && rangesMeet(a.y, b.y, c.y, d.y);
}

/** Whether each segment reaches the line of the other. */
export function straddle(a: Point, b: Point, c: Point, d: Point): boolean {
  return sideOf(c, d, a) * sideOf(c, d, b) <= 0 && sideOf(a, b, c) * sideOf(a, b, d) <= 0;
}

/** Whether the segments ab and cd meet, touching included. */
export function isIntersectLineWithLine(a: Point, b: Point, c: Point, d: Point): boolean {
  return quickReject(a, b, c, d) && straddle(a, b, c, d);
}

/** Where the segments ab and cd meet; null also when they are parallel. */
export function getIntersectPointLineWithLine(a: Point, b: Point, c: Point, d: Point): Vec2 | null {
  const approach = sideOf(c, d, a) - sideOf(c, d, b);
  if (approach === 0 || !straddle(a, b, c, d)) return null;
  const share = sideOf(c, d, a) / approach;
  return new Vec2(a.x + (b.x - a.x) * share, a.y + (b.y - a.y) * share);
}

/** Where ab meets the last of the sides left, top, right and bottom; `a` when it only has an end inside. */
export function getIntersectPointLineWithRect(a: Point, b: Point, { xMin, yMin, xMax, yMax }: Box): Vec2 | null {
  const corners = [new Vec2(xMin, yMin), new Vec2(xMin, yMax), new Vec2(xMax, yMax), new Vec2(xMax, yMin)];
  let crossing: Vec2 | null = null;
  for (const [index, corner] of corners.entries()) {
    const next = corners[(index + 1) % corners.length];
    if (isIntersectLineWithLine(a, b, corner, next)) crossing = getIntersectPointLineWithLine(a, b, corner, next);
  }
  const isInside = (point: Point) => quickReject(point, point, corners[0], corners[2]);
  return crossing ?? (isInside(a) || isInside(b) ? copyOf(a) : null);
}

function crossLines(p1: Point, p2: Point, p3: Point, p4: Point): boolean {
  return soluteBinaryLinerEquationGroup(...calcLineEquation(p1, p2), ...calcLineEquation(p3, p4), tempVec2);
}

/** For a point on the segment's line: below 0 between the ends, 0 on one, above 0 beyond them. */
function outsideness(point: Point, from: Point, to: Point): number {
  return from.x === to.x ? (point.y - from.y) * (point.y - to.y) : (point.x - from.x) * (point.x - to.x);
}

function liesWellInside(point: Point, from: Point, to: Point): boolean {
  const touches =
    approximationVec2(point, from, END_POINT_TOLERANCE) || approximationVec2(point, to, END_POINT_TOLERANCE);
  return !touches && outsideness(point, from, to) < 0;
}

/** Above 0 to the left of the line, below 0 to its right. */
function sideOf(origin: Point, ahead: Point, point: Point): number {
  return (ahead.x - origin.x) * (point.y - origin.y) - (ahead.y - origin.y) * (point.x - origin.x);
}

function rangesMeet(a1: number, a2: number, b1: number, b2: number): boolean {
  return Math.min(a1, a2) <= Math.max(b1, b2) && Math.min(b1, b2) <= Math.max(a1, a2);
}

function copyOf({ x, y }: Point): Vec2 {
  return new Vec2(x, y);
}
