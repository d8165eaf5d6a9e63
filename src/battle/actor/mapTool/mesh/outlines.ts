import { MeshEdge } from '../../navigation/MeshEdge';
import { type Point, turn } from '../../Point';

/** The corners of an obstacle, in order. */
export type Outline = readonly Point[];

/** A point this near to a line lies on it. */
const TOUCHING = 0.0001;

export const edgesOf = (outline: Outline) =>
  outline.map((point, index) => new MeshEdge(point, outline[(index + 1) % outline.length]));

/** By the crossings of a ray to the right. A corner at the ray's own height counts for one of its two edges only. */
export function isInside(outline: Outline, point: Point): boolean {
  let inside = false;
  let from = outline[outline.length - 1];
  for (const to of outline) {
    const rises = to.y > point.y;
    if (rises !== from.y > point.y && turn(from, to, point) > 0 === rises) inside = !inside;
    from = to;
  }
  return inside;
}

/** Whether two segments properly cross. Touching at an end, or lying on each other, is no crossing. */
export const crosses = (a: MeshEdge, b: MeshEdge) => separates(a, b) && separates(b, a);

/** Whether the ends of `segment` lie on different sides of the line through `line`. */
function separates(line: MeshEdge, segment: MeshEdge): boolean {
  const start = turn(line.START, line.END, segment.START);
  const end = turn(line.START, line.END, segment.END);
  return start * end < 0 && Math.min(Math.abs(start), Math.abs(end)) > TOUCHING * line.length;
}
