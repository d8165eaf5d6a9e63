/*
 * Describes one item by its config row, with its sources, and offers the way to the merge dialog
 * when a recipe exists for it. The single button has two roles: it leads to merging or just closes
 * the dialog. Both its title and its click depend on the same lookup, so they agree.
 */
import { db } from '@/config/db';
import { Panels } from '@/config/Panels';
import { showItemName } from '@/screens/names';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UiText } from '@/toolkit/text/UiText';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

export interface PanelItemDetailContext {
  itemId: string;
}

/** What an item is and where it comes from. */
export class PanelItemDetail extends defineView(PopupBase<PanelItemDetailContext>, 'ui://base/PanelItemDetail', () => ({
  CC_loaderIcon: UiLoader,
  CC_loaderQuality: UiLoader,
  CC_labelName: UiText,
  CC_labelDesc: GRichTextField,
  CC_labelAccess: UiText,
  CC_buttonMerge: UiButton,
})) {
  override readonly PANEL_NAME = '物品详情弹窗';

  private get canMerge(): boolean {
    return db.get_from_item_merge_db(this.context.itemId, true) !== undefined;
  }

  override getFguiViewLayer(): FguiViewLayer {
    return FguiViewLayer.tip;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const row = db.get_from_item_db(this.context.itemId);
    // For an id without a config row nothing is filled in, and the dialog keeps the content of its
    // layout.
    if (!row) return;

    showItemName(this.labelName, row.id);
    this.setPage('quality', row.quality);
    this.loaderIcon.url = row.icon;
    this.loaderQuality.url = db.get_from_equipment_quality_db(row.quality)?.nameIcon ?? '';
    this.labelDesc.text = row.desc;
    // Each source ends its own line, so two sources give two lines and a closing line break; with
    // none the text is empty.
    this.labelAccess.text = row.access.map(source => `${source}\n`).join('');
    this.setPage('bHaveAccess', row.access.length > 0);
    this.buttonMerge.title = this.canMerge ? '合成' : '确定';
    // The texts have changed the dialog's height.
    this.adapterResolution();
  }

  onClickButtonMerge(): void {
    if (this.canMerge) {
      // The dialog of received items lies on a higher layer and would cover the merge dialog.
      ViewManager.closePanel(Panels.PanelGetItemDialog);
      ViewManager.openPanel(Panels.PanelItemMerge, { itemId: this.context.itemId });
    }
    // Runs in both roles. The merge dialog has received its own context by then, so it doesn't
    // depend on this one staying open.
    this.close();
  }
}
