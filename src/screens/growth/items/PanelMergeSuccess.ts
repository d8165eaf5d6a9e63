/*
 * Presents the gemstone passed in its context, with name, picture, quality setting and
 * description. All of it is read from config by itemId when the resources have loaded, so the
 * dialog changes nothing in the player's stock.
 */
import { db } from '@/config/db';
import type { ItemData } from '@/config/ItemData';
import { showItemName } from '@/screens/names';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { showGemstone } from '../gemstones/gemstoneLook';

export interface PanelMergeSuccessContext {
  itemData: ItemData;
}

/** The gemstone that a merge has made. */
export class PanelMergeSuccess extends defineView(
  PopupBase<PanelMergeSuccessContext>,
  'ui://gemstone/PanelMergeSuccess',
  () => ({
    CC_labelName: UiText,
    CC_labelDesc: UiText,
    CC_loaderGemstone: UiLoader,
    CC_loaderKuang: UiLoader,
    CC_loaderKuangEff: UiLoader,
  }),
) {
  override readonly PANEL_NAME = 'PanelMergeSuccess';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { itemData } = this.context;
    showItemName(this.labelName, itemData.itemId);
    showGemstone(this.loaderGemstone, this.loaderKuangEff, itemData);
    // A stone without a config row gets an empty description, just as showGemstone leaves its
    // picture empty.
    this.labelDesc.text = db.get_from_gemstone_db(itemData.itemId)?.desc ?? '';
  }
}
