import { PetSkill } from './PetSkill';

/** Every full gauge gives charges, each of which makes one of the player's combos a mark longer. */
export class SkillPetKeYin extends PetSkill {
  private canTriggerCount = 0;

  /** Spends a charge, if there is one. */
  useCount(): boolean {
    if (this.canTriggerCount <= 0) return false;

    this.canTriggerCount -= 1;
    return true;
  }

  protected override onTrigger(): void {
    this.canTriggerCount += this.numberParam(0);
  }
}
