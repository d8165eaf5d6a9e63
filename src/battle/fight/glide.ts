import type { Actor } from '@/battle/actor/Actor';
import { FRAME_SECONDS } from '@/engine/director';
import { lerp } from '@/engine/math/scalar';

/** The share of the way that is left after a frame at normal speed. */
const LEFT_A_FRAME = 0.95;

/** Floats a companion towards a point, slower as he arrives. He goes by battle time, as the blows that wait for him do. */
export function glide(actor: Actor, x: number, y: number, dt: number): void {
  const share = 1 - LEFT_A_FRAME ** (dt / FRAME_SECONDS);
  actor.setPosition(lerp(actor.x, x, share), lerp(actor.y, y, share));
}
