/*
 * Lists all wing looks, puts the clicked one on a preview hero, and sets or cancels the look in
 * use through mgrWing. Selecting is only a preview that changes no choice. Every action ends in
 * showSelection(), which works out buttons, name, hero and list from the selected id.
 */
import type { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import { db } from '@/config/db';
import { standHero } from '@/screens/figures';
import { mgrWing } from '@/systems/mgrWing';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { Transition } from '@/toolkit/motion/Transition';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomWingItem } from './CustomWingItem';

/** Tries wing looks on, and chooses one in place of the level's own. */
export class PanelWingApprearance extends defineView(PopupBase, 'ui://wing/PanelWingApprearance', () => ({
  CC_listWing: UiList,
  CC_loaderRole: UiLoader,
  CC_labelName: UiText,
  CC_buttonChange: UiButton,
  CC_buttonCancel: UiButton,
  CC_buttonLock: UiButton,
  CC_transitionTryOn: Transition,
})) {
  private readonly wingIds = Object.keys(db.get_wing_db());
  /**
   * The dialog opens on the first look of the table, whichever is in use.
   */
  private selectedWingId = this.wingIds[0];
  private hero: RoleAvatar | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.hero = standHero(this.loaderRole);
    this.listWing.setVirtual();
    this.listWing.setRenderer(CustomWingItem, (index, cell) => cell.fillData(this.wingIds[index], this.selectedWingId));
    this.listWing.onClickItem(index => this.select(this.wingIds[index]));
    this.listWing.numItems = this.wingIds.length;
    this.showSelection();
  }

  onClickButtonChange(): void {
    // When the manager refuses the change, the view stays as it is.
    if (mgrWing.changeWing(this.selectedWingId)) this.showSelection();
  }

  onClickButtonCancel(): void {
    mgrWing.cancelWing();
    this.showSelection();
  }

  /** The click is only reported. */
  onClickButtonLock(): void {}

  private select(wingId: string): void {
    // Marked as seen before the redraw, so the cell's badge goes with this same click.
    mgrWing.checkWing(wingId);
    this.selectedWingId = wingId;
    this.showSelection();
    this.transitionTryOn.play();
  }

  private showSelection(): void {
    const wingId = this.selectedWingId;
    const wing = db.get_from_wing_db(wingId);
    const isChosen = wingId === mgrWing.getCurWingId();
    const isUnlocked = mgrWing.isWingUnlock(wingId);
    // Exactly one of the three buttons shows: cancel for the look in use, otherwise change if it
    // is unlocked, and lock if not.
    this.buttonCancel.visible = isChosen;
    this.buttonChange.visible = !isChosen && isUnlocked;
    this.buttonLock.visible = !isChosen && !isUnlocked;
    this.buttonLock.title = wing?.unlockDesc ?? '';
    this.labelName.text = wing?.name ?? '';
    this.hero?.updateWing(wingId);
    // The cells read the selected id only while being filled, so the list must be redrawn to move
    // the mark.
    this.listWing.refreshVirtualList();
  }
}
