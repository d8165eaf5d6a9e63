import { oddsRowMembers, showOdds } from '@/screens/dropOdds';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** The chance of one quality at the chest's level and at its next. */
export class CustomBoxDropItem extends defineView(
  CustomComponentBase,
  'ui://gemstone/CustomBoxDropItem',
  oddsRowMembers,
) {
  @requireResourceLoaded
  fillData(quality: number, chance: number, nextChance: number): void {
    showOdds(this, quality, chance, nextChance);
  }
}
