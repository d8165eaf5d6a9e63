/*
 * Fades an actor in from whatever opacity it has, so a half-visible one is done in half the time.
 */
import type { Actor } from '@/battle/actor/Actor';
import { BTAction, endedWhen } from '@/battle/actor/tree/BTAction';
import type { BTResult } from '@/battle/actor/tree/BTNode';

/** Raises an actor's opacity until it is whole. */
export class FadeInAction extends BTAction {
  constructor(
    private readonly actor: Actor,
    private readonly duration = 0.5,
  ) {
    super();
  }

  protected override execute(dt: number): BTResult {
    // With 0.5 s this adds 510 a second, or 51 in a tick of 0.1 s.
    this.actor.opacity += (255 / this.duration) * dt;
    return endedWhen(this.actor.opacity >= 255);
  }
}
