/*
 * A trigger gives a hero without a spirit one, and otherwise adds a stack. `update` turns the
 * stacks into one heal a second, and drops them all as soon as the spirit no longer follows.
 */
import { mgrSound } from '@/foundation/mgrSound';
import { IN_FRONT, playEffect } from '../../effects';
import { IntervalTimer } from '../../IntervalTimer';
import type { ReviveParams } from '../../roles/ReviveElf';
import { FIRST_STACK } from '../figures';
import { HeroSkill } from '../HeroSkill';

const recoverDuration = 1;
/** Each further stack heals this share of what the last one does. */
const FALL_OFF = 0.75;

/** Three marks: summons the revive spirit. While it follows, further triggers add stacks of a steady heal. */
export class SkillRecover3 extends HeroSkill {
  private revival: ReviveParams = { rebirthHpRatio: 1, rageTime: 0 };
  private recoverCount = 0;
  private readonly heals = new IntervalTimer(recoverDuration);

  override update(dt: number): void {
    // Without stacks the timer stands still, and the spirit is not asked.
    if (this.recoverCount === 0) return;

    const { role } = this;
    if (!role.reviveElf?.isInFollow()) {
      this.recoverCount = 0;
      this.heals.restart();
      return;
    }
    if (!this.heals.tick(dt)) return;

    // Sum of a geometric series: one stack gives 1 times `FIRST_STACK`, two give 1.75, three
    // 2.3125, and however many there are, the sum stays below 4.
    role.onHpResumeAfter((role.HP * FIRST_STACK * (1 - FALL_OFF ** this.recoverCount)) / (1 - FALL_OFF));
    this.holdEffects(playEffect(role, 'game/effect/EffRecover', 'skill3_1_q', IN_FRONT));
  }

  protected override onSetParam(): void {
    this.revival = { rebirthHpRatio: this.numberParam(0), rageTime: this.numberParam(1) };
  }

  protected override onTrigger(): void {
    const { role } = this;
    mgrSound.playSound('skill_recover');
    // Counted before a spirit is created, so the trigger that summons one adds no stack.
    if (role.reviveElf) this.recoverCount += 1;
    role.reviveElf ??= this.controller.addReviveElf(role, this.revival);
    if (!role.reviveElf.isCanRivive()) playEffect(role, 'game/effect/ReviveElf2', 'come', { forward: role.forward });
    role.reviveElf.showElf();
  }
}
