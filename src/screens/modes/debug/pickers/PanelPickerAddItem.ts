/*
 * Lists the whole item table and adds a typed amount of the chosen item to the player's store. The
 * id field holds the choice, whether it was typed or came from a tap on a row. The sure button
 * reads both fields and passes them to `tryAdd`, whose answer is shown as a tip, whether or not
 * anything was added.
 */
import { db } from '@/config/db';
import { log } from '@/foundation/log';
import { mgrItems } from '@/systems/mgrItems';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { GTextInput } from '@/toolkit/text/GTextInput';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { CustomPickerAddItem } from './CustomPickerAddItem';

/** Gives a maker any amount of any item, or takes it away. It stays open for the next one. */
export class PanelPickerAddItem extends defineView(PanelBase, 'ui://base/PanelPickerAddItem', () => ({
  CC_labelEditCount: GTextInput,
  CC_labelEditItemId: GTextInput,
  CC_list: UiList,
  cc_buttonClose: UiButton,
  cc_buttonSure: UiButton,
  cc_labelTitle: UiText,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const itemIds = Object.values(db.get_item_db()).map(row => row.id);
    this.list.setVirtual();
    this.list.setRenderer(CustomPickerAddItem, (index, row) => row.fillData(itemIds[index], this.labelEditItemId.text));
    // The rows compare themselves with the id field only when they are drawn, so the list must be
    // refreshed after the field is written, or the mark would stay on the old row.
    this.list.onClickItem(index => {
      this.labelEditItemId.text = itemIds[index];
      this.list.refreshVirtualList();
    });
    this.list.numItems = itemIds.length;
  }

  onClickButtonSure(): void {
    const itemId = this.labelEditItemId.text;
    // Leading digits are enough: "12a" gives 12, "-5" gives -5 and takes items away, and an empty
    // field gives NaN.
    const count = Number.parseInt(this.labelEditCount.text, 10);
    log.log('PanelPickerAddItem.onClickButtonSure');
    log.log('onClickButtonSure itemId: ', itemId);
    log.log('onClickButtonSure countStr: ', this.labelEditCount.text);
    log.log('onClickButtonSure count: ', count);
    mgrTip.showMsgTip(tryAdd(itemId, count));
  }

  onClickButtonClose(): void {
    log.log('PanelPickerAddItem.onClickButtonClose');
    this.close();
  }
}

/** Answers what to tell the maker. */
function tryAdd(itemId: string, count: number): string {
  if (itemId === '') return '尚未输入物品id';
  const row = db.get_from_item_db(itemId, true);
  if (!row) return '没有这个物品';
  // Stops both NaN and 0, so a negative count passes.
  if (!count) return '请输入数量';

  mgrItems.addItemAmount(itemId, count);
  return `已添加${row.name}x${count}`;
}
