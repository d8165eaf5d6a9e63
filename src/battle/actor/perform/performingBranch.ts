/*
 * Builds a behaviour tree branch that carries out orders left in the actor's database. The keys
 * `appearPoint`, `targetPoint` and `bFadeOut` each guard one sequence, whose last callback clears
 * its key so that the order is not taken twice. Placing and walking then mark the actor's current
 * behaviour as executed, which is what the script's step waits for.
 */
import type { Actor } from '../Actor';
import { CallbackAction } from '../actions/CallbackAction';
import { FadeOutAction } from '../actions/FadeOutAction';
import { PathFindingAction } from '../actions/PathFindingAction';
import type { BTNode } from '../tree/BTNode';
import { BTParallelFlexible } from '../tree/BTParallelFlexible';
import { BTPreconditionBool, BTPreconditionFun } from '../tree/BTPrecondition';
import { BTSequence } from '../tree/BTSequence';

type Performer = Actor & { playIdleAnim(): void };

/** The branch through which a cutscene takes over an actor: it places it, walks it and fades it out. */
export function performingBranch(actor: Performer, isPerforming: () => boolean, bReportsFade = false): BTNode {
  const endFade = () => {
    actor.database.setData('bFadeOut', false);
    // Off unless asked for: a scripted fade finishes through the callback given to the stage and
    // is not the actor's `executingBehavior`.
    if (bReportsFade) reportDone(actor);
  };
  const branch = new BTParallelFlexible('performing', 120, new BTPreconditionFun(isPerforming));
  branch.setTree([
    new BTSequence('appear', 10, new BTPreconditionBool('appearPoint', true)),
    [new CallbackAction(() => appear(actor))],
    new BTSequence('move', 10, new BTPreconditionBool('targetPoint', true)),
    [
      new CallbackAction(() => actor.database.setData('target', pointUnder(actor, 'targetPoint'))),
      new PathFindingAction(actor),
      new CallbackAction(() => arrive(actor)),
    ],
    new BTSequence('fadeOut', 10, new BTPreconditionBool('bFadeOut', true)),
    [new FadeOutAction(actor), new CallbackAction(endFade)],
  ]);
  return branch;
}

const pointUnder = (actor: Actor, key: 'appearPoint' | 'targetPoint') =>
  actor.controller.getPathPointData(actor.database.getData(key) ?? '');

function appear(actor: Actor): void {
  // An unknown point leaves the actor where it is, and the command still counts as done.
  actor.position = pointUnder(actor, 'appearPoint') ?? actor.position;
  actor.database.setData('appearPoint', null);
  reportDone(actor);
}

function arrive(actor: Performer): void {
  // Read before the loop below clears it. The temporary animations and speed hold for one walk
  // only.
  const idleAnimation = actor.database.getData('tempIdleAnim');
  if (idleAnimation) actor.setAnimation(idleAnimation, true);
  else actor.playIdleAnim();
  for (const key of ['tempIdleAnim', 'tempMoveAnim', 'targetPoint', 'tempMoveSpeed'] as const) {
    actor.database.setData(key, null);
  }
  reportDone(actor);
}

function reportDone({ executingBehavior }: Actor): void {
  if (executingBehavior) executingBehavior.executed = true;
}
