/*
 * Drives the coupon part of a strengthening dialog: the number owned, what the next attempt risks,
 * and the ad offer with its cooldown. Changed item amounts and the turn of the day both lead to
 * `refresh`, which first lets the owner react through `onChanged` and then checks the offer again.
 * The owner passes level and success rate to `show`, and starts the ad through `watch`.
 */
import { ITEM_ID } from '@/config/Const';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { MESSAGE } from '@/foundation/MESSAGE';
import { type ICaller, MsgHandler } from '@/foundation/MsgHandler';
import { Tools } from '@/foundation/Tools';
import { AdManager } from '@/platform/AdManager';
import { followBag } from '@/screens/followBag';
import { watchAd } from '@/screens/watchAd';
import { mgrItems } from '@/systems/mgrItems';
import { grantWithTip } from '@/systems/rules/costs';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { Appearance } from '@/toolkit/input/Appearance';
import type { Controller } from '@/toolkit/motion/Controller';
import type { UiObject } from '@/toolkit/objects/UiObject';
import type { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';

interface CouponRow extends UiComponent, ICaller {
  onAdUiShow(adEventId: string): void;
  buttonFreeAd: UiObject;
  buttonUpgrade: UiObject;
  labelAdTime: UiText;
  labelHaveQuan: UiText;
  bAdCding: Controller;
}

const COUPONS_FOR_AN_AD = 2;

/** The row of a strengthening dialog that counts the protection coupons and offers more for an ad. */
export class CouponOffer {
  private readonly adEventId = AD_EVENT_DB_ID.reward_free_pretend_coupen;
  private readonly hasAd = AdManager.passesRatio(this.adEventId);
  /**
   * The amount at the last `show`. It starts at 0, so a dialog opened without coupons doesn't
   * count as having just run out.
   */
  private shownCoupons = 0;

  constructor(
    private readonly view: CouponRow,
    private readonly onChanged: () => void,
  ) {
    MsgHandler.registerListeners(view, { [MESSAGE.MSG_DAY_TURNED]: () => this.refresh() });
    followBag(view, () => this.refresh());
    this.offer();
    this.update();
  }

  /** Tells what the next attempt puts at risk. */
  show(level: number, successRate: number): void {
    const owned = mgrItems.getItemAmount(ITEM_ID.EQUIPMENT_PROTECTED_ITEM);
    this.view.labelHaveQuan.text = `（拥有:${owned}）`;
    // The order matters: a certain success risks nothing, even with coupons in the bag, and a
    // coupon goes before a level. At rate 0.6 and level 5 without coupons the page is 'level'; at
    // level 0 there is none to lose.
    if (successRate >= 1) this.view.setPage('risk', 'none');
    else if (owned > 0) this.view.setPage('risk', 'coupon');
    else this.view.setPage('risk', level > 0 ? 'level' : 'none');
    // Without the last coupon, the next attempt may cost a level.
    if (owned === 0 && this.shownCoupons > 0) this.view.buttonUpgrade.appearance = new Appearance();
    this.shownCoupons = owned;
  }

  /** Shows the cooldown; call it every frame. */
  update(): void {
    const seconds = AdManager.getRemainCd(this.adEventId);
    this.view.bAdCding.selectedPage = seconds > 0;
    if (seconds > 0) this.view.labelAdTime.text = Tools.formatTime(seconds, '%M:%S');
  }

  watch(): void {
    // Within this class only `offer` sets the button's visibility, and not on every frame, so
    // cooldown and remaining count are checked again at the tap.
    if (AdManager.getRemainCd(this.adEventId) > 0 || AdManager.getRemainCount(this.adEventId) <= 0) {
      mgrTip.showMsgTip('冷却中');
      return;
    }
    watchAd(this.adEventId, () => grantWithTip(ITEM_ID.EQUIPMENT_PROTECTED_ITEM, COUPONS_FOR_AN_AD));
  }

  private refresh(): void {
    this.onChanged();
    this.offer();
  }

  private offer(): void {
    const isOffered = this.hasAd && AdManager.checkCanOpen(this.adEventId, true, true);
    this.view.buttonFreeAd.visible = isOffered;
    if (isOffered) this.view.onAdUiShow(this.adEventId);
  }
}
