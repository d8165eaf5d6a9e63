// The buffs that raise one attribute by their first parameter.
import type { ATTRIBUTE } from '@/config/Const';
import { BuffBase } from './BuffBase';
import type { BuffClass } from './BuffSystem';

/**
 * A buff on one of these moves the maximum hit points, so it must carry the flag that has them
 * worked out again.
 */
const PARTS_OF_HP: readonly ATTRIBUTE[] = ['HP', 'BASE_HP_RATIO', 'FINAL_HP_RATIO', 'PET_HP_RATIO'];

/**
 * Each call makes a class of its own, bound to the attribute and form given. All of them are
 * called `AttributeBuff` inside, but `buffName` comes from the configured script, so counting by
 * name still tells them apart.
 */
export function raising(attribute: ATTRIBUTE, form: 'flat' | 'proportional'): BuffClass {
  const bChangesMaxHp = PARTS_OF_HP.includes(attribute);
  return class AttributeBuff extends BuffBase {
    override bChangesMaxHp = bChangesMaxHp;
    /**
     * This initializer runs after the base constructor, so a value set during that constructor
     * would be lost.
     */
    private amount = 0;

    override getAttributeAddValue(key: ATTRIBUTE, base: number): number {
      if (key !== attribute) return 0;
      // An amount of 0.1 adds 0.1 to any base when flat, but 20 to a base of 200 when
      // proportional.
      return form === 'flat' ? this.amount : base * this.amount;
    }

    protected override onSetParam(): void {
      this.amount = this.numberParam(0);
    }
  };
}

/** By the names under which they are registered. */
export const ATTRIBUTE_BUFFS = {
  BuffDamageReduction: raising('DAMAGE_REDUCTION', 'flat'),
  BuffAttackSpeed: raising('ATTACK_SPEED', 'proportional'),
  BuffAttack: raising('ATTACK', 'proportional'),
  BuffHpSteal: raising('HPSTEAL', 'flat'),
  BuffCriticalRatio: raising('CRITICAL_RATIO', 'flat'),
  BuffCriticalDamage: raising('CRITICAL_DAMAGE', 'flat'),
  BuffParryRatio: raising('PARRY', 'flat'),
  BuffReboundRatio: raising('REBOUND_RATIO', 'flat'),
  BuffReverseHurtRatio: raising('REVERSE_HURT_RATIO', 'flat'),
  BuffDamageIncrease: raising('DAMAGE_INCREASE', 'flat'),
  BuffSpeed: raising('SPEED', 'proportional'),
  BuffQiangGongDamageIncrease: raising('QIANG_GONG_DAMAGE_INCREASE', 'flat'),
  DebuffEasyInjuredRatio: raising('EASY_INJURED_RATIO', 'flat'),
};

/** What the spare skills need. Like them, these are not registered. */
export const SPARE_BUFFS = {
  BuffFinalSkillRealHurtRatio: raising('FINAL_SKILL_REAL_HURT_RATIO', 'flat'),
  BuffMovementSpeedBonus: raising('SPEED', 'proportional'),
};
