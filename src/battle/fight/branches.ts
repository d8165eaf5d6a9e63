// The words in which fighters and skills write their behaviour trees.
import { CallbackAction } from '@/battle/actor/actions/CallbackAction';
import { CustomBTAction } from '@/battle/actor/actions/CustomBTAction';
import { PathFindingAction } from '@/battle/actor/actions/PathFindingAction';
import type { Point } from '@/battle/actor/Point';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { BTParallel, ParallelFunction } from '@/battle/actor/tree/BTParallel';
import { BTParallelFlexible } from '@/battle/actor/tree/BTParallelFlexible';
import { BTPreconditionFun } from '@/battle/actor/tree/BTPrecondition';
import { BTPrioritySelector } from '@/battle/actor/tree/BTPrioritySelector';
import { BTSequence } from '@/battle/actor/tree/BTSequence';
import type { FightActor } from './FightActor';

export type Condition = () => boolean;

export const always: Condition = () => true;

const composite =
  (Kind: new (name: string, priority: number, precondition: BTPreconditionFun) => BTNode) =>
  (name: string, priority: number, condition: Condition, children: readonly BTNode[]) => {
    const node = new Kind(name, priority, new BTPreconditionFun(condition));
    node.setTree(children);
    return node;
  };

/** Runs the first child that may run. */
export const selector = composite(BTPrioritySelector);

/** Runs its children one after another. */
export const sequence = composite(BTSequence);

/** Runs every child that may run. */
export const parallel = composite(BTParallelFlexible);

/** A step that is done at once. */
export const act = (step: () => void) => new CallbackAction(step);

/** A step that goes on for as long as it answers true. */
export const during = (step: (dt: number) => boolean) => new CustomBTAction(null, step);

/** A wait whose last tick does something, where a step of its own would come a frame later. */
export const waitThen = (isWaiting: (dt: number) => boolean, then: () => void) =>
  during(dt => {
    if (isWaiting(dt)) return true;

    then();
    return false;
  });

/** A step that only ends with its branch. */
export const everyTick = (step: (dt: number) => void) =>
  during(dt => {
    step(dt);
    return true;
  });

/** Sets the goal of the fighter's next walk. The point is copied, since a position moves on with its owner. */
export function aimAt(fighter: FightActor, goal: Point): void {
  fighter.database.setData('target', { x: goal.x, y: goal.y });
}

/** Walks to a goal that `reaim` may move on every tick. */
export function chase(fighter: FightActor, priority: number, reaim: () => void): BTNode {
  const walk = new BTParallel('walk', priority, ParallelFunction.Or);
  walk.setTree([everyTick(reaim), new PathFindingAction(fighter)]);
  return walk;
}

/** Whoever times his steps by an animation: its length and what is left of it, in battle seconds. */
export interface Timed {
  skillDuration: number;
  skillLeftDuration: number;
}

/** An animation that could not start has no length, so that all waits for it end at once. */
export function startTiming(timed: Timed, seconds = 0): void {
  timed.skillDuration = seconds;
  timed.skillLeftDuration = seconds;
}

/** Counts the animation down, and answers whether more than `share` of it is left. */
export function countDown(timed: Timed, dt: number, share: number): boolean {
  timed.skillLeftDuration -= dt;
  return timed.skillLeftDuration > timed.skillDuration * share;
}

export const untilLeft = (timed: Timed, share: number) => during(dt => countDown(timed, dt, share));
