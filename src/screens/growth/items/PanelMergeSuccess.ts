import { db } from '@/config/db';
import { showName } from '@/screens/names';
import { PopupBase } from '@/screens/PopupBase';
import type { ItemData } from '@/systems/data/ItemData';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';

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
    const row = db.get_from_gemstone_db(this.context.itemData.itemId);
    if (!row) return;
    showName(this.labelName, row.name, db.get_from_equipment_quality_db(row.quality));
    this.labelDesc.text = row.desc;
    this.loaderGemstone.url = row.icon;
    this.loaderKuangEff.url = db.get_from_gemstone_quality_db(row.quality)?.kuangEff ?? '';
  }
}
