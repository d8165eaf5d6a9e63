/*
 * Shows the stone worn in one slot, or a locked pedestal, and opens the stone's dialog on a tap.
 * `fillData` stores slot, stone and callback; the tap handler, registered once at load, reads
 * those fields at the time of the tap, so a refill needs no new handler.
 */
import type { TreasureData } from '@/config/ItemData';
import { Panels } from '@/config/Panels';
import { TREASURE_SLOT_ID } from '@/contract/limits';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { showRuneStone } from './runeLook';

/** A pedestal of the altar, with the stone that floats over it. */
export class CustomRuneStoneSlot extends defineView(
  CustomComponentBase,
  'ui://mainRuneStone/CustomRuneStoneSlot',
  () => ({
    CC_loaderRuneStone: UiLoader,
    CC_loaderRuneQuality: UiLoader,
    CC_labelLevel: UiText,
    CC_loadEffLiZi: UiLoader,
    CC_bLockCtrl: Controller,
    CC_bCanLevelUp: Controller,
    CC_typeCtrl: Controller,
  }),
) {
  slotId = 0;
  treasureData: TreasureData | undefined;
  private upgradeCallback: (() => void) | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    FguiTools.registerTouchHandler(this.loaderRuneStone, event => {
      if (event.bClicked) this.openStone();
    });
  }

  /**
   * Must run again after an upgrade, because the stored stone and both state controllers are set
   * here from what the manager holds now.
   */
  @requireResourceLoaded
  fillData(slotId: number, upgradeCallback: () => void): void {
    const stone = mgrTreasure.getTreasureDataBySlotId(slotId);
    this.slotId = slotId;
    this.treasureData = stone;
    this.upgradeCallback = upgradeCallback;
    this.bLockCtrl.selectedPage = !stone;
    this.bCanLevelUp.selectedPage = mgrTreasure.isCanUpgrade(slotId);
    // Without a stone, the level label names a stage instead: 第1关 for slot 2 and 第2关 for any other
    // id.
    if (stone) showRuneStone(this, stone, 'qualityBgFromItem');
    else this.labelLevel.text = slotId === TREASURE_SLOT_ID.SLOT2 ? '第1关' : '第2关';
  }

  private openStone(): void {
    if (!this.treasureData) {
      mgrTip.showMsgTip('未解锁');
      return;
    }
    ViewManager.openPanel(Panels.PanelRuneStoneInfoDialog, {
      slotId: this.slotId,
      data: this.treasureData,
      // Looks up the callback when the dialog calls it, so the one from the latest `fillData`
      // runs.
      upgradeCallback: () => this.upgradeCallback?.(),
    });
  }
}
