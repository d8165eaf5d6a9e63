import { HURT_TYPE } from '@/config/Const';
import type { FightActor } from '../FightActor';
import type { AttackInfo } from './AttackInfo';

/** The share of a blow that passes the target's defence. The arena knows no defence. */
function defenceFactor(target: FightActor): number {
  const stage = target.controller.mainStageConfig;
  const defence = target.DEFENSE;
  return stage && defence > 0 ? 1 - defence / (defence + stage.defenseA0) : 1;
}

/** Draws for a critical hit and notes it among the record's kinds. */
function criticalFactor({ attackSource, hurtTypes }: AttackInfo): number {
  if (!attackSource.bCritical) return 1;

  hurtTypes.push(HURT_TYPE.CRITICAL);
  return attackSource.CRITICAL_DAMAGE;
}

/** A blow's damage before the target's reductions. Attack and criticals are the source's, bonuses the attacker's. */
export function rollDamage(target: FightActor, attacker: FightActor, info: AttackInfo): number {
  return (
    info.attackSource.ATTACK *
    defenceFactor(target) *
    attacker.calcFinalFactor(info.factor) *
    (1 + target.markAddFactor * target.thunderMarkNum) *
    criticalFactor(info) *
    (1 + attacker.DAMAGE_INCREASE) *
    (1 + attacker.WING_DAMAGE_INCREASE) *
    (1 + target.EASY_INJURED_RATIO) *
    (1 + attacker.QIANG_GONG_DAMAGE_INCREASE)
  );
}

/** Applies the target's reductions and his invincibility to the record. */
export function reduceDamage(target: FightActor, info: AttackInfo): void {
  const reduced = info.attackValue * (1 - target.WING_DAMAGE_REDUCTION) * (1 - target.DAMAGE_REDUCTION);
  const bInvincible = (target.skillSystem.getSkillByEntryId('SKILL_DEFENCE_3')?.effRestTime ?? 0) > 0;
  if (bInvincible) info.hurtTypes.unshift(HURT_TYPE.INVINCIBLE);
  info.attackValue = bInvincible ? 0 : Math.max(0, reduced);
}
