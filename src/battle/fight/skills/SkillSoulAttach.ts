/*
 * Holds the hero's rage for as long as effRestTime lasts. Triggers and the hero's extra time add
 * to it, update drains it, and the buffs change only when the time left and the hero's own state
 * disagree.
 */
import { SOUND_ID } from '@/config/Const';
import { db } from '@/config/db';
import { mgrSound } from '@/foundation/mgrSound';
import { playEffect } from '../effects';
import { HeroSkill } from './HeroSkill';

/** The final skill: some seconds of rage, in which four buffs hold and the hero's hair burns. */
export class SkillSoulAttach extends HeroSkill {
  private buffIds: readonly string[] = [];

  override update(dt: number): void {
    const { role } = this;
    this.effRestTime += role.getExtraSoulAttachTime();
    role.tryUseExtraSoulAttachTime();
    this.effRestTime = Math.max(0, this.effRestTime - dt);

    const bRaging = this.effRestTime > 0;
    if (bRaging === role.isInSoulAttach()) return;
    if (bRaging) this.rage();
    else this.calmDown();
  }

  override destroy(): void {
    this.calmDown();
    super.destroy();
  }

  protected override onSetParam(): void {
    this.effDuration = this.numberParam(0);
    // The first parameter is the duration, and the next four, at 1 to 4, are the ids of the buffs.
    this.buffIds = this.entryData.params.slice(1, 5);
  }

  protected override onTrigger(): void {
    // Time adds up: with a duration of 10, a trigger at 4 seconds left makes it 14. The buffs
    // follow at the next update.
    this.effRestTime += this.effDuration;
    mgrSound.playSound(SOUND_ID.kuang);
    playEffect(this.role, 'game/effect/EffKuangBao', 'kuangbaochuxian');
  }

  private rage(): void {
    for (const id of this.buffIds) {
      const row = db.get_from_entry(id);
      if (row) this.holdBuff(row.id, ...row.params);
    }
    this.role.doSoulAttach();
  }

  private calmDown(): void {
    this.endBuffs();
    this.role.doCancelSoulAttach();
  }
}
