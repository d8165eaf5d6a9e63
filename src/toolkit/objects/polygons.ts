// Polygons are flat lists: x0, y0, x1, y1 and so on.
import { clamp } from '@/engine/math/scalar';

const ARC_STEPS = 6;

/** By the even-odd rule. */
export function containsPoint(points: readonly number[], x: number, y: number): boolean {
  let inside = false;
  for (let index = 0, previous = points.length - 2; index < points.length; previous = index, index += 2) {
    const [fromX, fromY, toX, toY] = [points[previous], points[previous + 1], points[index], points[index + 1]];
    const spans = fromY < y !== toY < y;
    if (spans && fromX + ((y - fromY) / (toY - fromY)) * (toX - fromX) < x) inside = !inside;
  }
  return inside;
}

/** The polygons that cover an area of `width` by `height` except for a hole with round corners. None overlap. */
export function piecesAround(
  hole: { x: number; y: number; width: number; height: number },
  radius: number,
  width: number,
  height: number,
): number[][] {
  const left = clamp(hole.x, 0, width);
  const right = clamp(hole.x + hole.width, 0, width);
  const top = clamp(hole.y, 0, height);
  const bottom = clamp(hole.y + hole.height, 0, height);
  const bands = [
    [0, 0, width, top],
    [0, bottom, width, height],
    [0, top, left, bottom],
    [right, top, width, bottom],
  ]
    .filter(([x0, y0, x1, y1]) => x1 > x0 && y1 > y0)
    .map(([x0, y0, x1, y1]) => [x0, y0, x1, y0, x1, y1, x0, y1]);

  const round = Math.min(radius, (right - left) / 2, (bottom - top) / 2);
  if (round <= 0) return bands;
  return [
    ...bands,
    cornerPiece(left, top, round, round),
    cornerPiece(right, top, -round, round),
    cornerPiece(left, bottom, round, -round),
    cornerPiece(right, bottom, -round, -round),
  ];
}

/** What a rounding takes from a corner; the reaches point inwards. */
function cornerPiece(x: number, y: number, reachX: number, reachY: number): number[] {
  const points = [x, y];
  for (let step = 0; step <= ARC_STEPS; step += 1) {
    const angle = (step / ARC_STEPS) * (Math.PI / 2);
    points.push(x + reachX * (1 - Math.sin(angle)), y + reachY * (1 - Math.cos(angle)));
  }
  return points;
}
