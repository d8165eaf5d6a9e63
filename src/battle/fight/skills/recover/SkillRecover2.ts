import { mgrSound } from '@/foundation/mgrSound';
import { loopEffect } from '../../effects';
import { HeroSkill } from '../HeroSkill';

/** The two clocks round differently, which must not cost the last heal. */
const ROUNDING = 1e-9;

/** Two marks: heals at intervals for a while, and strengthens every blow meanwhile. */
export class SkillRecover2 extends HeroSkill {
  private buffDuration = 0;
  private recoverInterval = 0;
  private recoverRatio = 0;
  private attackFactor = 0;
  private buffRestTime = 0;
  private passTime = 0;
  private bEffecting = false;

  override init(): void {
    this.undoOnDestroy(this.role.registerExtraFactorFunc(() => (this.buffRestTime > 0 ? 1 + this.attackFactor : 1)));
  }

  override update(dt: number): void {
    if (!this.bEffecting) return;

    this.buffRestTime -= dt;
    if (this.buffRestTime <= 0) {
      this.bEffecting = false;
      this.holdEffects();
    }
    this.passTime += dt;
    if (this.passTime < this.recoverInterval - ROUNDING) return;

    this.passTime -= this.recoverInterval;
    this.role.onHpResumeAfter(this.role.HP * this.recoverRatio);
  }

  protected override onSetParam(): void {
    this.buffDuration = this.numberParam(0);
    this.recoverInterval = this.numberParam(1);
    this.recoverRatio = this.numberParam(2);
    this.attackFactor = this.numberParam(3);
  }

  protected override onTrigger(): void {
    mgrSound.playSound('skill_recover');
    this.holdEffects(loopEffect(this.role, 'game/effect/EffRecover', 'skill3_2', { lift: 50 }));
    this.buffRestTime = this.buffDuration;
    this.passTime = 0;
    this.bEffecting = true;
  }
}
