/*
 * Draws one body part's tab: its picture page, whether it is selected, and a badge. The badge is
 * worked out from the part's fashions on each fill, so claiming one shows after the next redraw of
 * the tab list.
 */
import { mgrClothing } from '@/systems/mgrClothing';
import { Controller } from '@/toolkit/motion/Controller';
import { mgrTip } from '@/ui/tips/mgrTip';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { fashionsOf } from './fashions';

/** The tab of a body part. Its badge tells of a fashion that waits to be claimed. */
export class CustomWardrobePart extends defineView(CustomComponentBase, 'ui://wardrobe/CustomWardrobePart', () => ({
  CC_partCtrl: Controller,
  CC_bSelectCtrl: Controller,
})) {
  part = '';

  @requireResourceLoaded
  fillData(part: string, bSelected: boolean): void {
    this.part = part;
    this.partCtrl.selectedPage = part;
    this.bSelectCtrl.selectedPage = bSelected;
    // One claimable fashion is enough, and a part without fashions gets 0.
    const canClaim = fashionsOf(part).some(({ id }) => mgrClothing.isFashinCanUnlock(id));
    mgrTip.addRedPoint(this, Number(canClaim), -25, 0, 0.75);
  }
}
