/*
 * Supplies the height curve of a throw that starts at the ground.
 */
import type { Actor } from '@/battle/actor/Actor';
import { AirborneAction } from './AirborneAction';

/** Throws an actor straight up. */
export class BlowUpAction extends AirborneAction {
  constructor(
    actor: Actor,
    private readonly speed = 100,
    private readonly gravity = 320,
  ) {
    super(actor);
  }

  protected yAt(seconds: number): number {
    // By default it peaks after 100 / 320 = 0.3125 s, 15.625 up, and lands after 0.625 s.
    return this.ground + this.speed * seconds - (this.gravity * seconds ** 2) / 2;
  }
}
