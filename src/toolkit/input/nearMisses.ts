import type { Point } from '@/engine/math/Vec2';
import { getGlobalBoundingBox, isGlobalPosInCom } from '../objects/bounds';
import type { UiObject } from '../objects/UiObject';

/** A thumb's width: what is lower or narrower is hard to hit. */
const EASY_SIZE = 78;
/** How far the touch area of a small target reaches beyond it. */
export const TOUCH_REACH = 12;

/** The way from the finger to eight places around it. */
function ring(distance: number): readonly Point[] {
  const steps = [0, -distance, distance];
  return steps.flatMap(x => steps.map(y => ({ x, y }))).slice(1);
}

/** The nearest first. */
const CLOSE_BY = [4, 8, TOUCH_REACH].flatMap(ring);
/** Whatever can be tapped is wide enough to cover one of these too when it is close by. */
const AROUND = ring(2 * TOUCH_REACH);

/**
 * The object that a finger means: the one under it, unless that is but the ground on which a small target stands close
 * by. Of several such targets it is the nearest, so neighbours share their gap.
 */
export function findTarget(root: UiObject, finger: Point): UiObject | undefined {
  const met = root.hitTest(finger.x, finger.y);
  const pressed = tapTargetOf(met);
  const findNear = (places: readonly Point[]) => {
    for (const { x, y } of places) {
      const near = tapTargetOf(root.hitTest(finger.x + x, finger.y + y));
      if (near && near !== pressed && (!pressed || isGroundOf(near, pressed)) && reaches(near, finger)) return near;
    }
    return undefined;
  };
  // Mostly there is none, and the few places tell.
  const near = findNear(AROUND);
  return near ? (findNear(CLOSE_BY) ?? near) : met;
}

/** The innermost object around this one that a tap on it may be meant for. */
export function tapTargetOf(object: UiObject | undefined): UiObject | undefined {
  return !object || object.isTapTarget ? object : tapTargetOf(object.parent);
}

function reaches(target: UiObject, finger: Point): boolean {
  const isSmall = target.width < EASY_SIZE || target.height < EASY_SIZE;
  return (isSmall && isGlobalPosInCom(target, finger, TOUCH_REACH)) || target.paintsAt(finger);
}

function isGroundOf(target: UiObject, ground: UiObject): boolean {
  const [inner, outer] = [getGlobalBoundingBox(target), getGlobalBoundingBox(ground)];
  return inner.xMin >= outer.xMin && inner.xMax <= outer.xMax && inner.yMin >= outer.yMin && inner.yMax <= outer.yMax;
}
