import { clamp } from '@/engine/math/scalar';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { getGlobalBoundingBox, isGlobalPosInCom } from '../objects/bounds';
import type { UiObject } from '../objects/UiObject';

/** A thumb's width: what is lower or narrower is hard to hit. */
const EASY_SIZE = 78;
/** How far the touch area of a small target reaches beyond it. */
export const TOUCH_REACH = 12;

/** Steps from the finger to places around it. Whatever can be tapped is wide enough to cover one when it is close by. */
const STEPS = [0, -2 * TOUCH_REACH, 2 * TOUCH_REACH];
const AROUND = STEPS.flatMap(x => STEPS.map(y => ({ x, y }))).slice(1);

/**
 * The object that a finger means: the one under it, unless that is but the ground on which a small target stands close
 * by, in full view. Of several such targets it is the nearest, so neighbours share their gap.
 */
export function findTarget(root: UiObject, finger: Point): UiObject | undefined {
  const met = root.hitTest(finger.x, finger.y);
  const ground = tapTargetOf(met);
  let target = met;
  let nearest = Number.POSITIVE_INFINITY;
  for (const { x, y } of AROUND) {
    const near = tapTargetOf(root.hitTest(finger.x + x, finger.y + y));
    if (!near || near === ground) continue;
    const edge = edgeTowards(finger, near);
    const distance = Vec2.distance(edge, finger);
    const isNearer = distance < nearest && (!ground || liesUnder(ground, near, edge)) && reaches(near, finger);
    // Its edge may be scrolled out of view, or covered.
    if (!isNearer || !root.hitTest(edge.x, edge.y)?.node.isChildOf(near.node)) continue;
    target = near;
    nearest = distance;
  }
  return target;
}

/** The innermost object around this one that a tap on it may be meant for. */
export function tapTargetOf(object: UiObject | undefined): UiObject | undefined {
  return !object || object.isTapTarget ? object : tapTargetOf(object.parent);
}

/** The place in the target that is nearest to the finger. */
function edgeTowards({ x, y }: Point, target: UiObject): Point {
  const { xMin, xMax, yMin, yMax } = getGlobalBoundingBox(target);
  return { x: clamp(x, xMin + 1, xMax - 1), y: clamp(y, yMin + 1, yMax - 1) };
}

/** What scrolls in a list is no ground for what lies outside. */
function liesUnder(ground: UiObject, target: UiObject, place: Point): boolean {
  return isGlobalPosInCom(ground, place) && target.node.isChildOf(ground.node.parent);
}

function reaches(target: UiObject, finger: Point): boolean {
  const isSmall = target.width < EASY_SIZE || target.height < EASY_SIZE;
  return (isSmall && isGlobalPosInCom(target, finger, TOUCH_REACH)) || target.paintsAt(finger);
}
