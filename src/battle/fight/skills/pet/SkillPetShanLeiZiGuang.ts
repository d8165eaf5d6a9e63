/*
 * Sends the pet to its target and defers the blow to the end of the animation, when land first
 * puts the pet back to normal and then strikes. The target chosen in start is kept throughout,
 * with no new search.
 */
import { SOUND_ID } from '@/config/Const';
import { mgrSound } from '@/foundation/mgrSound';
import { playEffect } from '../../effects';
import type { FightActor } from '../../FightActor';
import { PetAttackSkill } from './PetAttackSkill';

/** The pet leaps after its target and, on landing, strikes and numbs it. */
export class SkillPetShanLeiZiGuang extends PetAttackSkill {
  private factor = 0;
  private paralysisSeconds = 0;

  protected override onSetParam(): void {
    this.factor = this.numberParam(0);
    this.paralysisSeconds = this.numberParam(1);
  }

  protected start(): void {
    const target = this.findTarget();
    if (!target) return;

    this.setPerforming(true);
    this.pet.bShowTop = true;
    this.pet.tempTargetPos = target;
    this.after(this.perform(), () => this.land(target));
  }

  private land(target: FightActor): void {
    mgrSound.playSound(SOUND_ID.pet1ExSkill);
    this.setPerforming(false);
    this.pet.bShowTop = false;
    this.pet.tempTargetPos = null;
    // Checked only after the pet is reset, so it is released even when its target died or became
    // invalid during the leap.
    if (target.bDead || !target.bCallerValid) return;

    playEffect(target, 'game/fx/pet/flash', 'flash', { lift: target.chestHeight });
    target.paralysisDuration = this.paralysisSeconds;
    this.hit(target, this.factor);
  }
}
