/*
 * Draws one wing look in a list: its icon and the marks for selected, locked and in use. The
 * selected id comes from the list's owner and the rest from mgrWing, so a cell has to be filled
 * again after either changes.
 */
import { db } from '@/config/db';
import { mgrWing } from '@/systems/mgrWing';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { mgrTip } from '@/ui/tips/mgrTip';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** A wing look in the list of looks. */
export class CustomWingItem extends defineView(CustomComponentBase, 'ui://wing/CustomWingItem', () => ({
  CC_loaderWing: UiLoader,
  CC_nodeLock: UiImage,
  CC_nodeSelected: UiImage,
  CC_nodeUsing: UiComponent,
})) {
  wingId = '';

  @requireResourceLoaded
  fillData(wingId: string, selectedWingId: string): void {
    const isUnlocked = mgrWing.isWingUnlock(wingId);
    this.wingId = wingId;
    this.loaderWing.url = db.get_from_wing_db(wingId)?.icon;
    this.nodeSelected.visible = wingId === selectedWingId;
    this.nodeLock.visible = !isUnlocked;
    this.nodeUsing.visible = wingId === mgrWing.getCurWingId();
    // Badges a look that is unlocked but not yet looked at. A locked look gets 0, and so does one
    // that checkWing has already marked.
    mgrTip.addRedPoint(this, Number(isUnlocked && !mgrWing.isCheckedWing(wingId)), -30, 10, 0.7);
  }
}
