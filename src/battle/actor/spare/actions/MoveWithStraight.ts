/*
 * Steps an actor straight towards a goal that is read anew each tick, so a changed target takes
 * effect at once.
 */
import type { Actor } from '@/battle/actor/Actor';
import { stepTowards } from '@/battle/actor/actions/movement';
import { BTAction, endedWhen } from '@/battle/actor/tree/BTAction';
import { BTResult } from '@/battle/actor/tree/BTNode';

/** Walks an actor to the blackboard's "target" through whatever lies between. */
export class MoveWithStraight extends BTAction {
  constructor(private readonly actor: Actor & { moveAnim: string; baseMoveSpeed: number }) {
    super();
  }

  protected override execute(dt: number): BTResult {
    const { actor } = this;
    const goal = this.database.getData('target');
    if (!goal) return BTResult.Ended;

    // The ratio ties the animation to the pace: a speed of 120 over a base of 80 gives 1.5.
    actor.setAnimation(actor.moveAnim, false, actor.moveSpeed / actor.baseMoveSpeed);
    actor.forward = goal.x - actor.x;
    return endedWhen(stepTowards(actor, goal, actor.moveSpeed * dt) >= 0);
  }

  protected override exit(): void {
    // Also runs when the action is displaced, so a later run needs a new target.
    this.database.setData('target', null);
  }
}
