/*
 * Plays one use as a timeline: start sends the pet to a spot beside the target, breathe hits and
 * burns halfway through the animation, and the last step clears the override fields and stops the
 * sound. tempForward links them, as the side chosen in start also gives the fire its direction.
 */
import { LIFE_EFFECT_MODE, SOUND_ID } from '@/config/Const';
import { ENTRY_ID } from '@/config/ids/rows';
import { playEffect } from '../../effects';
import { PetAttackSkill } from './PetAttackSkill';

const SHAPE = 'PET_SKILL_BAO_LIE_HUO_YAN';
const STAND_OFF = 100;

/** The pet rushes up to its target and breathes fire, which leaves a burn on all in its way. */
export class SkillPetBaoLieHuoYan extends PetAttackSkill {
  private factor = 0;
  private burnRatio = 0;
  private burnSeconds = 0;

  protected override onSetParam(): void {
    this.factor = this.numberParam(0);
    this.burnRatio = this.numberParam(1);
    this.burnSeconds = this.numberParam(2);
  }

  protected start(): void {
    const { pet } = this;
    const target = this.findTarget();
    // Nothing has been changed yet, so a target lost since canRun costs no use.
    if (!target) return;

    pet.bHidingBloodBar = true;
    pet.bShowTop = true;
    pet.tempForward = target.x > pet.x ? 1 : -1;
    // Stops 100 short on the pet's own side: from x 200 towards a target at 500 it goes to 400,
    // and from 800 to 600.
    pet.tempTargetPos = { x: target.x - STAND_OFF * pet.tempForward, y: target.y };
    this.controller.sounds.start(SOUND_ID.pet4ExSkill, true);
    const seconds = this.perform();
    this.after(seconds / 2, () => this.breathe());
    this.after(seconds, () => this.end());
  }

  private breathe(): void {
    const { pet } = this;
    const forward = pet.tempForward;
    playEffect(pet, 'game/fx/pet/fire', 'fire', { forward, mode: LIFE_EFFECT_MODE.FIX_POS });
    this.controller.tryDetectionWithShape(pet.TARGET_DETECTION_GROUP, pet.position, forward, SHAPE, 100, fighters => {
      for (const fighter of fighters) {
        this.hit(fighter, this.factor);
        this.afflict(fighter, ENTRY_ID.DEBUFF_BURN, this.burnRatio, this.burnSeconds, 'skillPetBaoLieHuoYan');
      }
    });
  }

  private end(): void {
    const { pet } = this;
    pet.bHidingBloodBar = false;
    pet.bShowTop = false;
    pet.tempForward = 0;
    pet.tempTargetPos = null;
    this.controller.sounds.stop(SOUND_ID.pet4ExSkill);
  }
}
