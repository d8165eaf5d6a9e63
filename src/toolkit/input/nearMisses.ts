import type { Point } from '@/engine/math/Vec2';
import { getGlobalBoundingBox } from '../objects/bounds';
import type { UiObject } from '../objects/UiObject';

/** A thumb's width: what is lower or narrower is hard to hit. */
const EASY_SIZE = 78;
/** How far the touch area of a small target reaches beyond it. */
export const TOUCH_REACH = 12;

interface NearMiss {
  target: UiObject;
  /** From the finger to the target. */
  dx: number;
  dy: number;
}

let misses: NearMiss[] | undefined;

/** From `at` to the nearest place between 0 and `size`. */
const gap = (at: number, size: number) => Math.max(-at, 0) - Math.max(at - size, 0);

/** For hit tests: takes an object that lies above whatever is under the finger, which is at `x` and `y` from its corner. */
export function noteMiss(target: UiObject, x: number, y: number): void {
  if (!misses) return;
  const { width, height } = target;
  const dx = gap(x, width);
  const dy = gap(y, height);
  const reach = Math.max(Math.abs(dx), Math.abs(dy));
  if (reach > 2 * TOUCH_REACH || !target.isTapTarget) return;
  const isSmall = width < EASY_SIZE || height < EASY_SIZE;
  if (target.paintsAt(x, y)) misses.push({ target, dx: 0, dy: 0 });
  else if (isSmall && reach <= TOUCH_REACH) misses.push({ target, dx, dy });
}

/** Drops what a component hides beyond its edges. */
export function clipMisses(from: number, x: number, y: number, { width, height }: UiObject): void {
  if (!misses) return;
  const isInside = ({ dx, dy }: NearMiss) => gap(x + dx, width) === 0 && gap(y + dy, height) === 0;
  misses.push(...misses.splice(from).filter(isInside));
}

export const countMisses = () => misses?.length ?? 0;

/**
 * The object that a finger means: the one under it, unless that is but the ground on which a small target stands close
 * by. Of several such targets it is the nearest, so neighbours share their gap.
 */
export function findTarget(root: UiObject, { x, y }: Point): UiObject | undefined {
  misses = [];
  const met = root.hitTest(x, y);
  const near = misses.sort((one, other) => Math.hypot(one.dx, one.dy) - Math.hypot(other.dx, other.dy));
  misses = undefined;

  const pressed = tapTargetOf(met);
  return near.find(({ target }) => !pressed || isGroundOf(target, pressed))?.target ?? met;
}

/** The innermost object around this one that a tap on it may be meant for. */
export function tapTargetOf(object: UiObject | undefined): UiObject | undefined {
  return !object || object.isTapTarget ? object : tapTargetOf(object.parent);
}

function isGroundOf(target: UiObject, ground: UiObject): boolean {
  const [inner, outer] = [getGlobalBoundingBox(target), getGlobalBoundingBox(ground)];
  return inner.xMin >= outer.xMin && inner.xMax <= outer.xMax && inner.yMin >= outer.yMin && inner.yMax <= outer.yMax;
}
