import type { Point } from '@/battle/actor/Point';
import type { FightActor } from '@/battle/fight/FightActor';
import type { Role } from '@/battle/fight/roles/Role';
import { ACTOR_CATEGORY } from '@/config/Const';

/** From a fighter's middle. */
const LIFT = 20;
const LEAN = 20;
/** Nearer to the hero, a monster stands under the hero's bar. */
const BAR_REACH = 70;

/**
 * The point of the map where a fighter's numbers set out. They lean away from his foe's, and come to rest above the
 * bars; only a boss's bar hangs so high that they stay below it.
 */
export function startOfNumbers(fighter: FightActor, hero: Role | null): Point {
  const { aside, height } = fighter;
  const x = fighter.x + aside.x;
  const y = fighter.y + aside.y + height / 2;
  const foe = fighter === hero ? hero.getCurAttackEnemy() : hero;
  const away = foe ? x - foe.x : 0;
  const start = { x: x + LEAN * Math.sign(away), y };
  if (fighter.category === ACTOR_CATEGORY.BOSS) return start;

  const isUnderBar = hero !== null && fighter !== hero && Math.abs(away) < BAR_REACH;
  start.y = LIFT + (isUnderBar ? Math.max(y, hero.y + hero.height / 2) : y);
  return start;
}
