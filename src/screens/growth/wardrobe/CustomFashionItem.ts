/*
 * Draws one cell of the fashion list from a fashion id. The list's owner says whether the cell is
 * selected, while worn, locked and claimable are asked of mgrClothing on each fill, so a change
 * shows only after the cell is filled again.
 */
import { db } from '@/config/db';
import { mgrClothing } from '@/systems/mgrClothing';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { mgrTip } from '@/ui/tips/mgrTip';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** A fashion in the wardrobe's list. */
export class CustomFashionItem extends defineView(CustomComponentBase, 'ui://base/CustomFashionItem', () => ({
  CC_bSelectedCtrl: Controller,
  CC_bWearedCtrl: Controller,
  CC_bLockCtrl: Controller,
  CC_loaderIcon: UiLoader,
  CC_loaderKuang: UiLoader,
})) {
  fashionId = '';

  @requireResourceLoaded
  fillData(fashionId: string, bSelected: boolean): void {
    const fashion = db.get_from_fashion_db(fashionId);
    // An id without a table row leaves the cell as it was, fashionId included.
    if (!fashion) return;

    this.fashionId = fashionId;
    this.loaderIcon.url = fashion.icon;
    this.loaderKuang.url = db.get_from_equipment_quality_db(fashion.quality)?.qualityBgFromItem;
    this.bSelectedCtrl.selectedPage = bSelected;
    this.bWearedCtrl.selectedPage = mgrClothing.getFashionByPart(fashion.part) === fashionId;
    this.bLockCtrl.selectedPage = !mgrClothing.isFashionUnlock(fashionId);
    // The flag becomes a count: 1 for a fashion that can be claimed, 0 otherwise.
    mgrTip.addRedPoint(this, Number(mgrClothing.isFashinCanUnlock(fashionId)), -40, 15);
  }
}
