import { IntervalTimer } from '../IntervalTimer';
import { HeroSkill } from '../skills/HeroSkill';

/** A wounded hero heals at intervals. */
export class SkillGLEndurance extends HeroSkill {
  private hpPercent = 0;
  private readonly heals = new IntervalTimer();

  protected override onUpdate(dt: number): void {
    if (!this.heals.tick(dt)) return;

    const { HP, hp } = this.role;
    if (hp < HP) this.role.onHpResumeAfter(Math.min(HP * this.hpPercent, HP - hp));
  }

  protected override onSetParam(): void {
    this.heals.seconds = this.numberParam(0);
    this.hpPercent = this.numberParam(1);
  }
}

/** Raises the share of the final skill's damage that is true damage. */
export class SkillGLHeavenlyPunishment extends HeroSkill {
  protected override onSetParam(): void {
    this.endBuffs();
    this.holdBuff('BUFF_FINAL_SKILL_REAL_HURT_RATIO', this.numberParam(0));
  }
}
