/*
 * Measures an object's box in the root's coordinates and tests points against that box, using one
 * shared rectangle for the test.
 */
import { Rect } from '@/engine/math/Rect';
import type { Point } from '@/engine/math/Vec2';
import type { UiObject } from './UiObject';

const scratch = new Rect();

/** The object's rectangle in the root's coordinates; its size is positive also when the object is mirrored. */
export function getGlobalBoundingBox(object: UiObject, out = new Rect()): Rect {
  const { anchorX, anchorY } = object;
  const { x, y, width, height } = object.localToGlobalRect(
    -object.width * anchorX,
    -object.height * anchorY,
    object.width,
    object.height,
    out,
  );
  // A mirrored object has a negative width or height here: x 100 with width -40 becomes x 60 with
  // width 40.
  return out.set(Math.min(x, x + width), Math.min(y, y + height), Math.abs(width), Math.abs(height));
}

export function isGlobalPosInCom(object: UiObject, position: Point, margin = 0): boolean {
  const { x, y, width, height } = getGlobalBoundingBox(object, scratch);
  return scratch.set(x - margin, y - margin, width + 2 * margin, height + 2 * margin).contains(position);
}
