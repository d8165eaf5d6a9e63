import { mgrSound } from '@/foundation/mgrSound';
import { GUARD_SECONDS } from '../figures';
import { HeroSkill } from '../HeroSkill';

/** The skill of a combo of defence marks. It acts at once, and a trigger while it lasts starts its time anew. */
export abstract class DefenceSkill extends HeroSkill {
  override effDuration = GUARD_SECONDS;
  protected bEffecting = false;

  override update(dt: number): void {
    if (!this.bEffecting) return;

    this.effRestTime -= dt;
    if (this.effRestTime > 0) return;

    this.bEffecting = false;
    this.endBuffs();
    this.holdEffects();
    this.onEnd();
  }

  protected override onTrigger(): void {
    this.bEffecting = true;
    this.effRestTime = this.effDuration;
    mgrSound.playSound('skill_defence');
    this.addDun();
  }

  /** Raises the guard. */
  protected abstract addDun(): void;

  protected onEnd(): void {}
}
