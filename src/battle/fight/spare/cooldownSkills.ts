/*
 * Three skills that share the switch of `CooldownSkill`: a trigger makes them active, and a
 * sequence that runs while they are active does the work or holds the hero. They differ in what
 * ends them. The first two switch themselves off in their only step, while the third passes a
 * duration when it becomes active.
 */
import { HURT_TYPE } from '@/config/Const';
import { ENTRY_ID } from '@/config/ids/rows';
import { act, during, sequence } from '../branches';
import { IntervalTimer } from '../IntervalTimer';
import { CooldownSkill } from './CooldownSkill';

/** One blow that grows with what its target has lost. */
export class SkillGLGreatSwordDescent extends CooldownSkill {
  override init(): void {
    const canRun = () => this.isActive();
    this.hookInto(this.role, canRun, sequence('great_sword_descent', 100, canRun, [act(() => this.descend())]));
  }

  private descend(): void {
    const enemy = this.controller.getLiveEnemy();
    // An enemy with 25 of 100 left has lost 0.75. With parameters of 2 and 1.5 the factor is 2 *
    // 0.75 * 1.5 = 2.25, and it shrinks to 0 for one at full health.
    const lostShare = enemy ? 1 - enemy.hp / enemy.HP : 0;
    const skillHurtRatio = this.numberParam(0);
    const amplifyRatio = this.numberParam(1);
    this.strike(enemy, skillHurtRatio * lostShare * amplifyRatio, HURT_TYPE.FINAL_SKILL);
    this.setActive(false);
  }
}

/** Less damage for some seconds. */
export class SkillGLShieldActivation extends CooldownSkill {
  override init(): void {
    const canRun = () => this.isActive();
    // The buff is given at the trigger and has a life of its own, so nothing is left to do here
    // but to switch the skill off.
    this.hookInto(this.role, canRun, sequence('shield_activation', 100, canRun, [act(() => this.setActive(false))]));
  }

  protected override onTrigger(): void {
    super.onTrigger();
    // The buff takes over this skill's entry data under another id. It may not come about, hence
    // the check before its life is set.
    const buff = this.buffSystem.addBuff({ ...this.entryData, entryId: ENTRY_ID.BUFF_DAMAGE_REDUCTION }, this);
    if (buff) buff.life = this.numberParam(1);
  }
}

/** Blows at intervals for some seconds, in which the hero does nothing else. */
export class SkillGLWhirlwindSlash extends CooldownSkill {
  private readonly blows = new IntervalTimer();

  override init(): void {
    const canRun = () => this.isActive();
    this.hookInto(this.role, canRun, sequence('whirlwind_slash', 100, canRun, [during(canRun)]));
  }

  override update(dt: number): void {
    // The order matters: the timer is ticked only while the skill is active.
    if (this.isActive() && this.blows.tick(dt)) {
      this.strike(this.controller.getLiveEnemy(), this.numberParam(1), HURT_TYPE.NORMAL_SKILL);
    }
    super.update(dt);
  }

  protected override onTrigger(): void {
    this.blows.seconds = this.numberParam(0);
    this.blows.restart();
    // Replaces the inherited trigger, which would switch the skill on without a duration.
    this.setActive(true, this.numberParam(2));
  }
}
