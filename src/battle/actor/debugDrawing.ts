import type { Graphics } from '@/engine/draw/Graphics';
import type { Point } from './Point';

/** Adds a line through the points to the path. */
export function traceLine(graphics: Graphics, points: readonly Point[]): void {
  for (const [index, { x, y }] of points.entries()) {
    if (index === 0) graphics.moveTo(x, y);
    else graphics.lineTo(x, y);
  }
}

export function traceRing(graphics: Graphics, points: readonly Point[]): void {
  traceLine(graphics, points);
  graphics.close();
}
