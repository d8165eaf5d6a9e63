/*
 * Shows a pet's charge as a percentage of what its final skill needs, so 30 of 120 fills a
 * quarter. Visibility and placement are left to ActorBar.
 */
import type { Pet } from '@/battle/fight/pets/Pet';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { defineView } from '@/ui/view/defineView';
import { ActorBar } from './ActorBar';

/** How near a pet is to its own skill. */
export class CustomPowerBar extends defineView(ActorBar<Pet>, 'ui://game/CustomPowerBar', () => ({
  cc_progressBarPower: GProgressBar,
})) {
  protected override refresh(pet: Pet): void {
    this.progressBarPower.value = (100 * pet.getFinalSkillPower()) / pet.getFinalSkillNeedPower();
  }
}
