import type { Actor } from '@/battle/actor/Actor';
import { lerp } from '@/engine/math/scalar';

const SHARE_A_TICK = 0.05;

/** Floats a companion a part of the way to a point, so that he slows down as he arrives. */
export function glide(actor: Actor, x: number, y: number): void {
  actor.setPosition(lerp(actor.x, x, SHARE_A_TICK), lerp(actor.y, y, SHARE_A_TICK));
}
