/*
 * Fills one list cell with a gemstone's picture, name, bonus and worn mark. Name, bonus, value and
 * mark are written on every fill, so a virtual list can reuse the cell for another stone.
 */
import { db } from '@/config/db';
import type { GemstoneData } from '@/config/ItemData';
import { showItemName } from '@/screens/names';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { wornUnits } from '@/systems/rules/units';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { showGemstone } from './gemstoneLook';

/** A gemstone with its bonus, as the lists show it. */
export class CustomGemstone extends defineView(CustomComponentBase, 'ui://gemstone/CustomGemstone', () => ({
  CC_loaderGemstone: UiLoader,
  CC_loaderKuangEff: UiLoader,
  CC_labelName: GRichTextField,
  CC_labelDesc: UiText,
  CC_labelValue: UiText,
  CC_nodeWeared: UiComponent,
})) {
  itemData: GemstoneData | undefined;
  /**
   * Stays undefined when the caller passes no index, as the list of MergePage does.
   */
  idx: number | undefined;

  @requireResourceLoaded
  fillData(stone: GemstoneData, idx?: number): void {
    // The row's text holds the bonus and its value joined by a plus: "Attack+5%" splits into
    // "Attack" and "5%", and the plus is put back for the value label. A text without a plus
    // leaves that label empty.
    const [bonus, value] = (db.get_from_gemstone_db(stone.itemId)?.desc ?? '').split('+');
    this.itemData = stone;
    this.idx = idx;
    showGemstone(this.loaderGemstone, this.loaderKuangEff, stone);
    showItemName(this.labelName, stone.itemId);
    this.labelDesc.text = bonus;
    this.labelValue.text = value ? `+${value}` : '';
    // Matched by uuid, so a second stone of the same item is not marked as worn.
    this.nodeWeared.visible = wornUnits(mgrGemstone.wearedGemstones).some(worn => worn.param.uuid === stone.param.uuid);
  }
}
