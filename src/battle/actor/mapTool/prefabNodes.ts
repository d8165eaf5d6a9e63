import type { NodeData } from '@/engine/prefab/prefabData';
import type { Point } from '../Point';

/** What the designer has switched off never reaches the map file. */
export const activeChildren = ({ children = [] }: NodeData) => children.filter(child => child.active !== false);

export function positionOf({ x = 0, y = 0 }: Partial<Point>, origin: Point = { x: 0, y: 0 }): Point {
  return { x: origin.x + x, y: origin.y + y };
}
