/*
 * Shows three rune stone slots and the final ratios that worn stones and relics give together.
 * `fill` redraws the whole page and runs on focus, through `followBag` and after an upgrade
 * reported by a slot.
 */
import { followBag } from '@/screens/followBag';
import { MainPageBase } from '@/screens/growth/main/MainPageBase';
import { numbered, THREE } from '@/screens/numbered';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { CustomRuneStoneSlot } from './CustomRuneStoneSlot';
import { runePercent } from './runeLook';

/** The altar with the three rune stones, and what they give together with the relics. */
export class CustomMainRuneStonePage extends defineView(
  MainPageBase,
  'ui://mainRuneStone/CustomMainRuneStonePage',
  () => ({
    ...numbered('CC_nodeRuneStoneSlot', THREE, CustomRuneStoneSlot),
    CC_labelFinalAttack: UiText,
    CC_labelFinalDefense: UiText,
    CC_labelFinalHp: UiText,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    followBag(this, () => this.fill());
  }

  override onFocus(): void {
    this.fill();
  }

  private fill(): void {
    // An upgrade in one slot redraws all three, since the totals below are taken over all worn
    // stones.
    for (const slotId of THREE) this[`nodeRuneStoneSlot${slotId}`].fillData(slotId, () => this.fill());

    const totals = mgrTreasure.getTreasureAttributes(mgrTreasure.wearedTreasures, mgrRelic.wearedRelics);
    // A ratio that is absent from the totals counts as 0, so the label still gets a number.
    this.labelFinalAttack.text = `+${runePercent(totals.FINAL_ATTACK_RATIO ?? 0)}`;
    this.labelFinalDefense.text = `+${runePercent(totals.FINAL_DEFENSE_RATIO ?? 0)}`;
    this.labelFinalHp.text = `+${runePercent(totals.FINAL_HP_RATIO ?? 0)}`;
  }
}
