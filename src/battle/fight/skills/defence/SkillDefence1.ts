import { ENTRY_ID } from '@/config/ids/rows';
import { playEffect } from '../../effects';
import { DefenceSkill } from './DefenceSkill';

/** It runs out, so it is spent before those that last. */
const SHIELD_WEIGHT = 1000;

/** One mark: a shield, and a chance to parry for as long as it holds. */
export class SkillDefence1 extends DefenceSkill {
  private shieldRatio = 0;
  private shieldMissRatio = 0;
  private readonly shiledUids: number[] = [];

  override init(): void {
    this.undoOnDestroy(() => this.onEnd());
  }

  override update(dt: number): void {
    super.update(dt);
    if (!this.bEffecting) return;

    if (this.role.isHaveShileds(this.shiledUids)) this.holdBuff(ENTRY_ID.BUFF_PARRY_RATIO, this.shieldMissRatio);
    else this.endBuffs();
  }

  protected override onSetParam(): void {
    this.shieldRatio = this.numberParam(0);
    this.shieldMissRatio = this.numberParam(1);
  }

  protected addDun(): void {
    this.holdEffects(playEffect(this.role, 'game/effect/EffShield3', 'chuxian', { lift: 63 }));
    const uid = this.role.addShild(this.shieldRatio * this.role.HP, SHIELD_WEIGHT);
    if (uid !== undefined) this.shiledUids.push(uid);
  }

  protected override onEnd(): void {
    this.role.clearShieldByUids(this.shiledUids.splice(0));
  }
}
