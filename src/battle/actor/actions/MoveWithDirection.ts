import type { Actor } from '../Actor';
import { BTAction } from '../tree/BTAction';
import { BTResult } from '../tree/BTNode';
import type { Heading } from './movement';

/** Moves an actor straight on for as long as it has a direction. */
export class MoveWithDirection extends BTAction {
  constructor(private readonly actor: Actor & Heading) {
    super();
  }

  protected override execute(dt: number): BTResult {
    const { actor } = this;
    if (!actor.dir) return BTResult.Ended;

    actor.playMovAnim();
    const step = actor.SPEED * dt;
    actor.setPosition(actor.x + step * actor.dir.x, actor.y + step * actor.dir.y);
    return BTResult.Running;
  }
}
