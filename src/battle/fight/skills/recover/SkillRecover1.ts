/*
 * Heals a share of role.HP at once and banks one boost per trigger. The function registered in
 * init hands out a banked boost when the role asks for its extra factor, and a neutral 1 when none
 * is left.
 */
import { mgrSound } from '@/foundation/mgrSound';
import { BEHIND, IN_FRONT, playEffect } from '../../effects';
import { HeroSkill } from '../HeroSkill';

/** One mark: heals, and strengthens the next blow. */
export class SkillRecover1 extends HeroSkill {
  private recoverRatio = 0;
  private nextAttackFactor = 0;
  private canUseAttackFactorCount = 0;

  override init(): void {
    this.undoOnDestroy(this.role.registerExtraFactorFunc(() => this.spendBoost()));
  }

  protected override onSetParam(): void {
    this.recoverRatio = this.numberParam(0);
    this.nextAttackFactor = this.optionalParam(1);
  }

  protected override onTrigger(): void {
    const { role } = this;
    mgrSound.playSound('skill_recover');
    this.holdEffects(
      playEffect(role, 'game/effect/EffRecover', 'skill3_1_q', IN_FRONT),
      playEffect(role, 'game/effect/EffRecoverBack', 'skill3_1_h', BEHIND),
    );
    this.canUseAttackFactorCount += 1;
    role.onHpResumeAfter(role.HP * this.recoverRatio);
  }

  private spendBoost(): number {
    if (this.canUseAttackFactorCount <= 0) return 1;

    this.canUseAttackFactorCount -= 1;
    // A nextAttackFactor of 0.5 gives 1.5. Two banked boosts serve two calls at 1.5 each rather
    // than one at 2.
    return 1 + this.nextAttackFactor;
  }
}
