/*
 * Splits one use between two clocks. The base class's steps time the sound and the performing
 * flags, while an AttackDetection, created in start and driven from update, reports blows to cut.
 * There the damage is dealt and, when no blows are left, the debuff added.
 */
import { SOUND_ID } from '@/config/Const';
import { ENTRY_ID } from '@/config/ids/rows';
import { log } from '@/foundation/log';
import { mgrSound } from '@/foundation/mgrSound';
import { AttackDetection } from '../../damage/AttackDetection';
import { playEffect } from '../../effects';
import type { FightActor } from '../../FightActor';
import { PetAttackSkill } from './PetAttackSkill';

/** The share of the animation after which the swords are heard. */
const SOUND_AT = 0.35;

/** Swords dance around the target. The last of their blows leaves all that it hits easier to injure. */
export class SkillPetHuanYingJianWu extends PetAttackSkill {
  private easyInjuredRatio = 0;
  private easyInjuredSeconds = 0;
  private attackDetection: AttackDetection | undefined;

  override update(dt: number): void {
    super.update(dt);
    this.attackDetection?.update(dt);
  }

  protected override onSetParam(): void {
    this.easyInjuredRatio = this.numberParam(0);
    this.easyInjuredSeconds = this.numberParam(1);
  }

  protected start(): void {
    const target = this.findTarget();
    if (!target) return;

    const seconds = this.perform();
    log.log('动作时间', seconds);
    this.setPerforming(true);
    // In a 2 second animation the sound comes after 0.7 seconds.
    this.after(seconds * SOUND_AT, () => mgrSound.playSound(SOUND_ID.pet2ExSkill));
    this.after(seconds, () => this.setPerforming(false));
    playEffect(target, 'game/Pet2', 'hit', { lift: target.chestHeight, forward: this.pet.forward });
    // A new use replaces the detection of the one before.
    this.attackDetection = new AttackDetection('skill_huan_ying_jian_wu', target, seconds, (...blow) =>
      this.cut(...blow),
    );
  }

  private cut(fighter: FightActor, factor: number, blowsLeft: number): void {
    // The dead take neither the blow nor the debuff.
    if (fighter.bDead) return;

    this.hit(fighter, factor);
    // blowsLeft counts what is still to come: at 2 or 1 only damage is dealt, at 0 the debuff
    // follows.
    if (blowsLeft > 0) return;

    const { easyInjuredRatio: ratio, easyInjuredSeconds: seconds } = this;
    this.afflict(fighter, ENTRY_ID.DEBUFF_EASY_INJURED_RATIO, ratio, seconds, 'skillPetHuanYingJianWu');
  }
}
