/*
 * Builds tweens that drive a target by one eased ratio. Each exported function passes a callback
 * that turns the ratio into a colour, angle or position, and a shared helper runs it on updates.
 * Starting colour and position are read when the tween is built, not when it begins.
 */
import { Color } from '@/engine/math/Color';
import { lerp } from '@/engine/math/scalar';
import type { Point3 } from '@/engine/math/Vec3';
import type { Node } from '@/engine/Node';
import { easing as easings } from '@/engine/tween/easing';
import { type Tween, type TweenOptions, tween } from '@/engine/tween/Tween';
import { log } from '@/foundation/log';
import { scaleInRange } from './numbers';

// The tweens are not started yet.

type Easing = TweenOptions<object>['easing'];

export function tweenColor<Target extends { color: unknown }>(
  target: Target,
  seconds: number,
  goal: Color,
  easing?: Easing,
): Tween<Target> {
  const start = target.color;
  if (!(start instanceof Color)) {
    log.warn('Tools.tweenColor: the target has no colour', start);
    return tween(target);
  }
  return overTime(target, seconds, easing, ratio => {
    const channel = (name: 'r' | 'g' | 'b' | 'a') => Math.round(lerp(start[name], goal[name], ratio));
    // `start` may be the target's own object, so writing into it would shift the base of later
    // updates.
    target.color = new Color(channel('r'), channel('g'), channel('b'), channel('a'));
  });
}

/** The world is flat, so of the three angles only `z` shows. */
export function tweenEulerRotation(
  node: Node,
  seconds: number,
  from: Point3,
  to: Point3,
  easing?: Easing,
): Tween<Node> {
  return overTime(node, seconds, easing, ratio => {
    // The ratio is clamped to 0 to 1, so an overshooting easing stops at the end angle.
    node.angle = scaleInRange(ratio, 0, 1, from.z ?? 0, to.z ?? 0);
  });
}

/** Hops to a point in `jumps` arcs of one height. */
export function jumpTo(
  node: Node,
  seconds: number,
  x: number,
  y: number,
  height: number,
  jumps: number,
  easing?: Easing,
): Tween<Node> {
  const start = node.position.clone();
  return overTime(node, seconds, easing, ratio => {
    // With 2 jumps, ratio 0.25 gives arc 0.5 and the full `height`; ratio 1 gives arc 0, so the
    // node lands on `y`.
    const arc = (ratio * jumps) % 1;
    node.setPosition(lerp(start.x, x, ratio), lerp(start.y, y, ratio) + 4 * height * arc * (1 - arc), 0);
  });
}

function overTime<Target extends object>(
  target: Target,
  seconds: number,
  easing: Easing,
  apply: (ratio: number) => void,
): Tween<Target> {
  const ease = typeof easing === 'function' ? easing : easings[easing ?? 'linear'];
  // The empty goal leaves the tween only the timing.
  return tween(target).to(seconds, {}, { onUpdate: (_target, progress) => apply(ease(progress)) });
}
