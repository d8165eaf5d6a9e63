/*
 * Keeps a storm going on its own clock, effRestTime, apart from the animation steps that the base
 * class runs. start sets the clock and opens the sound and effects, update counts it down and
 * strikes the area at each tick of the hit timer, and end closes everything again. Once the
 * animation's steps are done, another use may start while the storm still rages.
 */
import { ACTOR_CATEGORY, SOUND_ID } from '@/config/Const';
import { log } from '@/foundation/log';
import { mgrSound } from '@/foundation/mgrSound';
import { Tools } from '@/foundation/Tools';
import { ENDLESS, showEffect } from '../../effects';
import { IntervalTimer } from '../../IntervalTimer';
import { PetAttackSkill } from './PetAttackSkill';

const STORM_RANGE = 600;

/** A blizzard around the hero, which hits at intervals and may freeze. */
export class SkillPetBaoFengXue extends PetAttackSkill {
  private freezeRatio = 0;
  private freezeSeconds = 0;
  private factor = 0;
  private readonly hits = new IntervalTimer();

  override update(dt: number): void {
    super.update(dt);
    if (this.effRestTime <= 0) return;

    this.effRestTime -= dt;
    // Comes before the check for the end, so a hit due in the last frame still lands.
    if (this.hits.tick(dt)) this.hitAll();
    if (this.effRestTime <= 0) this.end();
  }

  protected override onSetParam(): void {
    this.freezeRatio = this.numberParam(0);
    this.freezeSeconds = this.numberParam(1);
    this.effDuration = this.optionalParam(2, 10);
    this.hits.seconds = this.optionalParam(3, 1);
    this.factor = this.optionalParam(4, 1);
  }

  /** The storm rages around the hero, whoever is there. */
  protected override hasTarget(): boolean {
    return true;
  }

  /** A use during the storm gives it its full time again. */
  protected start(): void {
    // Must be read before effRestTime is refilled; afterwards it would be true for any effDuration
    // above zero, and the storm would not get its sound and effects.
    const bStorming = this.effRestTime > 0;
    this.perform();
    this.effRestTime = this.effDuration;
    if (bStorming) return;

    this.setPerforming(true);
    this.controller.sounds.start(SOUND_ID.pet3ExSkill, true);
    this.holdEffects(
      showEffect(this.role, '2d/animNode/prefab/orvik_pet_02', ENDLESS),
      showEffect(this.role, 'game/fx/pet/blizzard-ground', ENDLESS, { category: ACTOR_CATEGORY.EFFECT_BACK }),
    );
  }

  private hitAll(): void {
    for (const enemy of this.role.findEnemiesAround(this.role.position, STORM_RANGE)) {
      this.hit(enemy, this.factor);
      // With a freezeRatio of 0.3 a roll of 0.29 freezes and one of 0.3 does not. Each enemy has
      // its own roll.
      if (Tools.random() >= this.freezeRatio) continue;

      enemy.freezeDuration = this.freezeSeconds;
      mgrSound.playSound('freeze');
      log.warn('冰冻敌人！');
    }
  }

  private end(): void {
    this.hits.restart();
    this.setPerforming(false);
    this.controller.sounds.stop(SOUND_ID.pet3ExSkill);
    this.holdEffects();
  }
}
