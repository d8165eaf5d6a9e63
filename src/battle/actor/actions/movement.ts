import type { Actor } from '../Actor';
import { distance, type Point } from '../Point';

/** What fighters have beyond other actors: a unit direction, and a speed as an attribute. */
export interface Heading {
  dir?: Point | null;
  readonly SPEED: number;
}

/** Moves an actor a step towards a point, but not beyond. Answers what is left of the step: negative while short of it. */
export function stepTowards(actor: Actor, point: Point, step: number): number {
  const from = actor.position;
  const gap = distance(from, point);
  if (gap <= step) actor.setPosition(point.x, point.y);
  else actor.setPosition(from.x + ((point.x - from.x) * step) / gap, from.y + ((point.y - from.y) * step) / gap);
  return step - gap;
}

/** The point at `t` of a quadratic Bézier curve. */
export function bezierPoint(start: Point, middle: Point, end: Point, t: number): Point {
  const blend = (axis: keyof Point) => (1 - t) ** 2 * start[axis] + 2 * t * (1 - t) * middle[axis] + t ** 2 * end[axis];
  return { x: blend('x'), y: blend('y') };
}

/** The angle in degrees that turns a picture drawn pointing upwards into a direction. */
export const angleOfHeading = (x: number, y: number) => (Math.atan2(y, x) * 180) / Math.PI - 90;
