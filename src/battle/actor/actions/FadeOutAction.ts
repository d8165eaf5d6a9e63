/*
 * Takes opacity off the actor at a steady rate and ends when none is left.
 */
import type { Actor } from '../Actor';
import { BTAction, endedWhen } from '../tree/BTAction';
import type { BTResult } from '../tree/BTNode';

const SHORTEST = 0.001;
const LONGEST = 100;

/** Lowers an actor's opacity to nothing. */
export class FadeOutAction extends BTAction {
  private readonly duration: number;

  constructor(
    private readonly actor: Actor,
    duration = 0.5,
  ) {
    super();
    // Kept above zero because the fading rate divides by it.
    this.duration = Math.min(Math.max(duration, SHORTEST), LONGEST);
  }

  protected override execute(dt: number): BTResult {
    // The rate is that of a full fade: 0.5 seconds gives 510 per second.
    this.actor.opacity -= (255 / this.duration) * dt;
    return endedWhen(this.actor.opacity <= 0);
  }
}
