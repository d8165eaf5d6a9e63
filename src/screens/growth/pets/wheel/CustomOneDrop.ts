import { db } from '@/config/db';
import type { DropRow } from '@/config/tables/items';
import { mgrDrop } from '@/systems/mgrDrop';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** Winning a prize of this quality puts all prizes back on the wheel. */
export const JACKPOT_QUALITY = 7;
/** Between two sectors, as a share of the circle. */
const GAP = 0.0015;

/** A sector of the prize wheel. Sectors run clockwise from the top, as the pointer does. */
export class CustomOneDrop extends defineView(CustomComponentBase, 'ui://pet/CustomOneDrop', () => ({
  CC_labelNormalAmount: UiText,
  CC_labelNormalLeftAmount: UiText,
  CC_labelFinalAmount: UiText,
  CC_loaderNormal: UiLoader,
  CC_loaderFinal: UiLoader,
  CC_nodeNormal: UiComponent,
  CC_nodeSpecial: UiComponent,
  CC_nodeWheel1: UiImage,
  CC_nodeWheel2: UiImage,
  CC_nodeWheel3: UiImage,
  CC_nodeWheel4: UiImage,
  CC_nodeWheel5: UiImage,
  CC_nodeWheel6: UiImage,
  CC_nodeWheel7: UiImage,
  CC_nodeLine: UiImage,
})) {
  /** `start` is the weight of the rows before this one, `total` that of all. */
  @requireResourceLoaded
  fillData(row: DropRow, start: number, total: number): void {
    this.setPage('lvl', row.quality);
    this.showPrize(row);

    const share = row.dropProbability / total;
    const pies = [this.nodeWheel1, this.nodeWheel2, this.nodeWheel3, this.nodeWheel4, this.nodeWheel5, this.nodeWheel6];
    for (const pie of pies) pie.fillAmount = share - GAP;
    const content = row.quality === JACKPOT_QUALITY ? this.nodeSpecial : this.nodeNormal;
    content.rotation = (share * 360) / 2;
    this.rotation = (start / total) * 360;
  }

  private showPrize({ id, dropIndex, dropItems, count }: DropRow): void {
    const icon = db.get_from_pet_turntable_icon_db(id, dropIndex)?.icon;
    const [[, min, max]] = dropItems;
    const winsLeft = count - mgrDrop.getRowDropCount(id, dropIndex);
    this.loaderNormal.url = icon;
    this.loaderFinal.url = icon;
    this.labelNormalAmount.text = min === max ? `x${min}` : `${min}~${max}`;
    this.labelNormalLeftAmount.text = `${winsLeft}`;
    this.labelFinalAmount.text = `x${winsLeft}`;
  }
}
