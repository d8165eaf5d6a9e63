// The ways to pay for a level: with experience, with a coupon or by watching an ad.
import { ITEM_ID } from '@/config/Const';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { Panels } from '@/config/Panels';
import { mgrSound } from '@/foundation/mgrSound';
import { AdManager } from '@/platform/AdManager';
import { watchAd } from '@/screens/watchAd';
import type { Attributes } from '@/systems/data/BatchData';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItemRecover } from '@/systems/mgrItemRecover';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRole } from '@/systems/mgrRole';
import { addLines } from '@/systems/rules/attributes';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';

const FIRST_STAGE_WITH_FREE_LEVELS = 2;

export function isFreeLevelUpOpen(): boolean {
  return mgrRole.hasNextLevel() && mgrGameStage.curStage >= FIRST_STAGE_WITH_FREE_LEVELS;
}

export function hasLevelUpCoupon(): boolean {
  return mgrItems.getItemAmount(ITEM_ID.FREE_LEVEL_UP) > 0;
}

/** The dialog can only be left by choosing, so it must not open for a level that cannot be paid. */
export function offerPaidLevelUp(): void {
  if (mgrRole.isCanLevelUp(true)) offerGains(false);
  else if (mgrRole.hasNextLevel()) mgrTip.showMsgTip('经验不足');
}

/** `hasAd` tells whether the screen offers one. */
export function offerFreeLevelUp(hasAd: boolean): void {
  if (hasLevelUpCoupon()) {
    offerGains(true);
  } else if (hasAd && AdManager.checkCanOpen(AD_EVENT_DB_ID.reward_free_level_up, true)) {
    watchAd(AD_EVENT_DB_ID.reward_free_level_up, () => {
      mgrItems.addItemAmount(ITEM_ID.FREE_LEVEL_UP, 1);
      mgrItemRecover._setRecoverCostTime(ITEM_ID.FREE_LEVEL_UP, 0);
      // A slow ad may end in the middle of a battle, or of another level's choice. The coupon then waits.
      if (mgrRole.hasNextLevel() && ViewManager.getTopPanelViewName() === Panels.PanelMain) offerGains(true);
      else mgrTip.addGotItemTip(ITEM_ID.FREE_LEVEL_UP, 1);
    });
  } else {
    mgrTip.showMsgTip('冷却中...');
  }
}

/** A free level takes a coupon, but only as it comes: closing the game in the dialog loses nothing. */
function offerGains(bFree: boolean): void {
  const level = mgrRole.getLevel();
  const row = mgrRole.getRoleLevelDb(level);
  const attributes: Attributes = {};
  addLines(attributes, row ?? undefined);
  let takenNames: string[] = [];
  const callback = (chosenNames: string[]) => {
    if (takenNames.length > 0) {
      // The ad for all gains has ended after the player took one, so it pays the others.
      const otherNames = chosenNames.filter(name => !takenNames.includes(name));
      mgrRole.addPoints(row, otherNames);
    } else {
      if (bFree && !hasLevelUpCoupon()) return;
      if (!mgrRole.tryLevelUp(chosenNames, bFree)) return;
      if (bFree) mgrItems.addItemAmount(ITEM_ID.FREE_LEVEL_UP, -1);
      mgrSound.playSound('level_up');
    }
    takenNames = chosenNames;
  };
  ViewManager.openPanel(Panels.PanelRoleLevelUp, { level: level + 1, attributes, callback });
}
