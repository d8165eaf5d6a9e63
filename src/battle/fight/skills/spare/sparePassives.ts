import { HeroSkill } from '../HeroSkill';

/** A wounded hero heals at intervals. */
export class SkillGLEndurance extends HeroSkill {
  private interval = 0;
  private hpPercent = 0;
  private sinceHeal = 0;

  protected override onUpdate(dt: number): void {
    this.sinceHeal += dt;
    if (this.sinceHeal < this.interval) return;

    const { HP, hp } = this.role;
    this.sinceHeal = 0;
    if (hp < HP) this.role.onHpResumeAfter(Math.min(HP * this.hpPercent, HP - hp));
  }

  protected override onSetParam(): void {
    this.interval = this.numberParam(0);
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
