import type { Actor } from '@/battle/actor/Actor';
import { AirborneAction } from './AirborneAction';

/** Lets an actor rise evenly for the blackboard's "blowUpDuration", then drop. */
export class FloatUpAction extends AirborneAction {
  constructor(
    actor: Actor,
    private readonly gravity: number,
    private readonly speed: number,
  ) {
    super(actor);
  }

  protected yAt(seconds: number): number {
    const rising = Math.min(seconds, this.database.getData('blowUpDuration') ?? 0);
    return this.startY + this.speed * rising - (this.gravity * (seconds - rising) ** 2) / 2;
  }
}
