import { type AttackInfo, attackBy } from '../../damage/AttackInfo';
import { HeroSkill } from '../HeroSkill';

/** The skill of a combo of attack marks. A trigger only notes that it is owed; the hero's tree carries it out. */
export abstract class AttackSkill extends HeroSkill {
  /** Strikes, or whirlwinds, that are owed. */
  canDoCount = 0;
  skillDuration = 0;
  skillLeftDuration = 0;
  protected skillFactor = 0;
  /** The power that each enemy hit gives to the final skill. */
  protected addFinalPowerValue = 0;

  abstract canRun(): boolean;

  override destroy(): void {
    super.destroy();
    if (this.canDoCount > 0) this.release();
  }

  protected override onTrigger(): void {
    this.role.bSkillingAttack = true;
    this.canDoCount += 1;
  }

  /** He lives, and no other attack skill holds him. */
  protected get bHeroFree(): boolean {
    return !this.role.isInOtherAttackSkill(this.entryId) && !this.role.bDead;
  }

  protected blow(share = 1): AttackInfo {
    return attackBy(this.role, { factor: this.skillFactor * share, blow: 'blade' });
  }

  protected gainPower(enemiesHit: number): void {
    this.role.markSystem?.addFinalSkillPower(this.addFinalPowerValue * enemiesHit);
  }

  /** One that was owed is done, and the hero is his own again. */
  protected release(): void {
    this.role.bSkillingAttack = false;
    this.canDoCount -= 1;
    this.role.endAttackSkill(this.entryId);
  }
}
