import { oddsRowMembers, showOdds } from '@/screens/dropOdds';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** The chance of one quality of equipment, now and at the next drop level. */
export class CustomStageDropItem extends defineView(
  CustomComponentBase,
  'ui://stage/CustomStageDropItem',
  oddsRowMembers,
) {
  @requireResourceLoaded
  fillData(quality: number, chance: number, nextChance: number): void {
    showOdds(this, quality, chance, nextChance);
  }
}
