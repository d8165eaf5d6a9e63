/*
 * Turns a trigger into two held buffs and a pair of looping shield effects, one before and one
 * behind the hero. The timing lies in the base class, which ends buffs and effects together when
 * the guard's 5 seconds are over.
 */
import { ENTRY_ID } from '@/config/ids/rows';
import { BEHIND, IN_FRONT, loopEffect } from '../../effects';
import { DefenceSkill } from './DefenceSkill';

/** Two marks: less damage, and a chance to throw shots back. */
export class SkillDefence2 extends DefenceSkill {
  private reduceRatio = 0;
  private reboundRatio = 0;

  protected override onSetParam(): void {
    this.reduceRatio = this.numberParam(0);
    this.reboundRatio = this.numberParam(1);
  }

  protected addDun(): void {
    this.holdBuff(ENTRY_ID.BUFF_DAMAGE_REDUCTION, this.reduceRatio);
    this.holdBuff(ENTRY_ID.BUFF_REBOUND_RATIO, this.reboundRatio);
    this.holdEffects(
      loopEffect(this.role, 'game/effect/EffShield', 'skill2_2_2_q', { ...IN_FRONT, scale: 1.2 }),
      loopEffect(this.role, 'game/effect/EffShieldBack', 'skill2_2_2_h', { ...BEHIND, scale: 1.2 }),
    );
  }
}
