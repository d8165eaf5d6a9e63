import type { Actor } from '@/battle/actor/Actor';
import { BTAction } from '@/battle/actor/tree/BTAction';
import { BTResult } from '@/battle/actor/tree/BTNode';

/** Keeps an actor in its idle animation until the tree leaves the branch. */
export class PlayIdleAction extends BTAction {
  constructor(private readonly actor: Actor & { idleAnim: string }) {
    super();
  }

  protected override execute(): BTResult {
    this.actor.setAnimation(this.actor.idleAnim);
    return BTResult.Running;
  }
}
