/*
 * Shows one item name in a virtual list and marks the row whose id equals the chosen one. The row
 * keeps neither id.
 */
import { db } from '@/config/db';
import { log } from '@/foundation/log';
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** An item's name in the add-item dialog. The list handles the tap. */
export class CustomPickerAddItem extends defineView(CustomComponentBase, 'ui://base/CustomPickerAddItem', () => ({
  CC_buttonBg: GGraph,
  CC_labelName: UiText,
})) {
  /**
   * Both ids come in anew with each fill, since a virtual list reuses a row for other items.
   */
  @requireResourceLoaded
  fillData(itemId: string, chosenId: string): void {
    this.labelName.text = db.get_from_item_db(itemId)?.name;
    this.setPage('bSelect', itemId === chosenId);
  }

  onClickButtonBg(): void {
    log.log('CustomPickerAddItem.onClickButtonBg');
  }
}
