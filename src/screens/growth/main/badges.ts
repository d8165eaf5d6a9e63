// When each tab of the main screen carries a red badge.
import { ITEM_ID } from '@/config/Const';
import { PLAY_METHOD } from '@/config/kinds';
import { TREASURE_SLOT_ID } from '@/contract/limits';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { isRankClosed } from '@/systems/rules/switches';
import { hasLevelUpCoupon, isFreeLevelUpOpen } from '../role/levelUp';

/**
 * Says whether one play method is unlocked. Each badge below puts it ahead of the manager it
 * guards, so a locked feature is not searched.
 */
const isOpen = (method: PLAY_METHOD) => mgrPlayMethod.isPlayMethodUnlocked(method);

export function hasRoleBadge(): boolean {
  // The batch is fetched once and shared by every comparison, and some() stops at the first better
  // unit.
  const batch = mgrRole.getBatchData();
  if (mgrEquipment.getAllEquipments().some(unit => mgrEquipment.isBetterThanWorn(unit, batch))) return true;
  // A coupon lights the badge only while free levelling is open too.
  return mgrRole.isCanLevelUp() || (hasLevelUpCoupon() && isFreeLevelUpOpen());
}

export function hasRuneBadge(): boolean {
  return isOpen(PLAY_METHOD.RUNE) && Object.values(TREASURE_SLOT_ID).some(slotId => mgrTreasure.isCanUpgrade(slotId));
}

export function hasRelicBadge(): boolean {
  // The unlock guards core relics only. A better normal relic lights the badge even while RELIC is
  // locked.
  return (isOpen(PLAY_METHOD.RELIC) && mgrRelic.isHaveBetterCoreRelic()) || mgrRelic.isHaveBetterNormalRelic();
}

export function hasCampBadge(): boolean {
  // Any one of three reasons is enough. With zero challenge items or closed ranks, PVP adds none.
  return (
    (isOpen(PLAY_METHOD.CLOSET) && mgrClothing.isHaveFashionUnlock()) ||
    (!isRankClosed() && isOpen(PLAY_METHOD.PVP) && mgrItems.getItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM) > 0) ||
    (isOpen(PLAY_METHOD.WING) && mgrWing.isHaveNewWing())
  );
}
