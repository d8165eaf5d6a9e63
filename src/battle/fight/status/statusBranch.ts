/*
 * Builds the part of a fighter's behaviour tree that runs while he is dizzy, numb, frozen or
 * thrown back. Each branch has its own condition on the fighter and uses up the value behind it,
 * so an ailment ends by itself and several run down side by side. The `freezing` flag in the
 * database remembers that the ice has been put on, so that it is also taken off.
 */
import { RepelAction } from '@/battle/actor/actions/RepelAction';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { easing } from '@/engine/tween/easing';
import { act, always, everyTick, parallel, sequence } from '../branches';
import type { FightActor } from '../FightActor';

declare module '@/battle/actor/Database' {
  interface Blackboard {
    freezing: boolean;
  }
}

/** Pixels a second. */
const REPEL_SPEED = 400;

/** The fighter reels until his vertigo or his paralysis has run out. */
function reel(fighter: FightActor, status: 'vertigoDuration' | 'paralysisDuration', animation: string): BTNode {
  // The time is taken off first, so the tick that uses up the last of it already sets the idle
  // animation.
  return everyTick(dt => {
    fighter[status] -= dt;
    // A monster with nothing to do would otherwise reel on.
    fighter.setAnimation(fighter[status] > 0 ? animation : 'idle');
  });
}

function setFrozen(fighter: FightActor, bFrozen: boolean): void {
  if (bFrozen) fighter.doFreeze();
  else fighter.doCancelFreeze();
  fighter.database.setData('freezing', bFrozen);
}

/** Ice lets go of whoever falls. */
export function thaw(fighter: FightActor): void {
  // Cleared first, or the freeze branch would find time left and put the ice back on.
  fighter.freezeDuration = 0;
  if (fighter.database.getData('freezing')) setFrozen(fighter, false);
}

function startRepel(fighter: FightActor): void {
  fighter.setAnimation('hit');
  fighter.dir = { x: 1, y: 0 };
  fighter.database.setData('repelDistance', fighter.repelDistance);
  // A push of 200 pixels takes 200 / 400 = 0.5 seconds.
  fighter.database.setData('repelDur', fighter.repelDistance / REPEL_SPEED);
}

/** Plays out whatever keeps a fighter from acting, several ailments at once. */
export function statusBranch(fighter: FightActor, numbAnimation = 'dizzy'): BTNode {
  // Taking the ice off clears the flag, which makes this false again, so the thaw happens once for
  // each freeze.
  const hasThawed = () => fighter.freezeDuration <= 0 && fighter.database.getData('freezing') === true;
  return parallel('parallel', 0, always, [
    parallel('vertigo', 0, () => fighter.bVertigoIng, [reel(fighter, 'vertigoDuration', 'dizzy')]),
    parallel('paralysis', 0, () => fighter.paralysisDuration > 0, [reel(fighter, 'paralysisDuration', numbAnimation)]),
    parallel('freeze', 0, () => fighter.freezeDuration > 0, [
      everyTick(dt => {
        setFrozen(fighter, true);
        fighter.freezeDuration -= dt;
      }),
    ]),
    parallel('cancelfreeze', 0, hasThawed, [act(() => setFrozen(fighter, false))]),
    sequence('repel', 0, () => fighter.repelDistance > 0, [
      act(() => startRepel(fighter)),
      new RepelAction(fighter, 0.5, easing.sineIn),
      act(() => {
        // This closes the branch. With a distance left, the condition would still hold and the
        // push could start over.
        fighter.repelDistance = 0;
      }),
    ]),
  ]);
}
