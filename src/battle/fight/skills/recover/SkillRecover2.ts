/*
 * A trigger sets a countdown, and `update` runs it down and ticks the heal timer along with it.
 * The same countdown switches the factor registered in `init`, so healing and stronger blows end
 * together. The ratios are read at each use, while the duration counts only from the next trigger.
 */
import { mgrSound } from '@/foundation/mgrSound';
import { loopEffect } from '../../effects';
import { IntervalTimer } from '../../IntervalTimer';
import { HeroSkill } from '../HeroSkill';

/** Two marks: heals at intervals for a while, and strengthens every blow meanwhile. */
export class SkillRecover2 extends HeroSkill {
  private buffDuration = 0;
  private recoverRatio = 0;
  private attackFactor = 0;
  private buffRestTime = 0;
  private readonly heals = new IntervalTimer();

  override init(): void {
    this.undoOnDestroy(this.role.registerExtraFactorFunc(() => (this.buffRestTime > 0 ? 1 + this.attackFactor : 1)));
  }

  override update(dt: number): void {
    if (this.buffRestTime <= 0) return;

    // The countdown drops before the heal is checked, so the frame in which it runs out can still
    // heal.
    this.buffRestTime -= dt;
    if (this.heals.tick(dt)) this.role.onHpResumeAfter(this.role.HP * this.recoverRatio);
    if (this.buffRestTime <= 0) this.holdEffects();
  }

  protected override onSetParam(): void {
    this.buffDuration = this.numberParam(0);
    this.heals.seconds = this.numberParam(1);
    this.recoverRatio = this.numberParam(2);
    this.attackFactor = this.numberParam(3);
  }

  protected override onTrigger(): void {
    mgrSound.playSound('skill_recover');
    this.holdEffects(loopEffect(this.role, 'game/effect/EffRecover', 'skill3_2', { lift: 50 }));
    // Set, not added: a trigger with 2 of 5 seconds left gives 5 again, not 7.
    this.buffRestTime = this.buffDuration;
    this.heals.restart();
  }
}
