import { db } from '@/config/db';
import { mgrItems } from '@/systems/mgrItems';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

export interface ItemCellData {
  itemId: string;
  /** When absent, the cell writes the amount owned into the record. 0 shows no count. */
  amount?: number;
  type: 'item';
  bSelected?: boolean;
  /** A row that the screen wants back. */
  idx?: number;
}

/** An item in the frame of its quality, with a count. */
export class CustomItem extends defineView(CustomComponentBase, 'ui://base/CustomItem', () => ({
  CC_bSelectCtrl: Controller,
  CC_labelAmount: UiText,
  CC_loaderIcon: UiLoader,
  CC_loaderKuang: UiLoader,
})) {
  itemData: ItemCellData | undefined;
  idx: number | undefined = -1;

  @requireResourceLoaded
  fillData(data: ItemCellData): void {
    this.itemData = data;
    this.idx = data.idx;
    data.amount ??= mgrItems.getItemAmount(data.itemId);

    const row = db.get_from_item_db(data.itemId);
    this.loaderIcon.url = row?.icon ?? '';
    this.loaderKuang.url = (row && db.get_from_equipment_quality_db(row.quality)?.qualityBgFromItem) ?? '';
    this.labelAmount.text = data.amount === 0 ? '' : `x${data.amount}`;
    this.bSelectCtrl.selectedPage = data.bSelected === true;
  }
}
