/*
 * Holds full damage reduction and a thorns buff for the guard's time, while a callback registered
 * in init sums the values reported for this entry. When the base class ends the guard, onEnd turns
 * that sum into a shield and clears it.
 */
import { ENTRY_ID } from '@/config/ids/rows';
import { log } from '@/foundation/log';
import { loopEffect } from '../../effects';
import { DefenceSkill } from './DefenceSkill';

/** Three marks: no damage at all, thorns for every attacker, and afterwards a shield made from what they suffered. */
export class SkillDefence3 extends DefenceSkill {
  private reverseHurtRatio = 0;
  private shieldRatio = 0;
  private reveseHurtValue = 0;

  override init(): void {
    const collect = (value: number) => {
      this.reveseHurtValue += value;
      log.log('查看累计反伤值', this.reveseHurtValue);
    };
    this.undoOnDestroy(this.role.registerReverHurtValueFunces(this.entryId, collect));
  }

  protected override onSetParam(): void {
    this.reverseHurtRatio = this.numberParam(0);
    this.shieldRatio = this.numberParam(1);
  }

  protected addDun(): void {
    this.holdBuff(ENTRY_ID.BUFF_DAMAGE_REDUCTION, 1);
    this.holdBuff(ENTRY_ID.BUFF_REVERSE_HURT_RATIO, this.reverseHurtRatio);
    this.holdEffects(loopEffect(this.role, 'game/effect/EffShield3', 'hudun', { lift: 20, scale: 0.85 }));
    this.controller.waitClickDefenceCallback?.();
  }

  protected override onEnd(): void {
    // With 200 collected and a shieldRatio of 0.5 the shield is 100; with nothing collected none
    // is added. A trigger during the guard keeps the sum, as only this method clears it.
    if (this.reveseHurtValue > 0) this.role.addShild(this.reveseHurtValue * this.shieldRatio, 0);
    this.reveseHurtValue = 0;
  }
}
