/*
 * Shows how much battle time is left today and trades coupons for more of it. A frame-by-frame
 * refresh copies the energy, the coupon count and the ad's cooldown from the managers to the
 * widgets, so the button handlers mostly change the managers' state and leave the drawing to it.
 * The ad offer is different: its checks run when the panel opens and when the day turns, and
 * bShowAd carries their result into the refresh.
 */
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { Tools } from '@/foundation/Tools';
import { AdManager } from '@/platform/AdManager';
import { watchAd } from '@/screens/watchAd';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { grantWithTip } from '@/systems/rules/costs';
import { isMaterialMode } from '@/systems/rules/switches';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { energyLeft, showEnergy } from './energy';

const AD_EVENT = 'reward_energy_coupen';
/** The seconds that a coupon gives back. */
const COUPON_ENERGY = 600;
/** The seconds that must have been used today before a coupon is accepted. */
const LEAST_USED = 900;

/** Turns coupons back into energy, and offers a coupon for an ad. */
export class PanelEnergy extends defineView(PopupBase, 'ui://stage/PanelEnergy', () => ({
  CC_progressBarEnergy: GProgressBar,
  CC_labelEnergy: UiText,
  CC_labelHaveAmount: UiText,
  CC_buttonUse: UiButton,
  CC_nodeAdCard: UiComponent,
  CC_buttonFreeAd: UiButton,
  CC_bAdCding: Controller,
  CC_labelAdTime: UiText,
  CC_buttonClose: UiButton,
})) {
  /** Whether the ad's checks passed when the panel opened, or the day turned. */
  private bShowAd = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    MsgHandler.registerListeners(this, { [MESSAGE.MSG_DAY_TURNED]: () => this.offerAd() });
    this.offerAd();
    this.refresh();
  }

  /**
   * Polling makes a coupon granted by an ad, or a cooldown running out, appear without a message
   * of its own.
   */
  override update(dt: number): void {
    super.update(dt);
    this.refresh();
  }

  /**
   * Refuses first for want of a coupon, then for too little energy used. Nothing is spent until
   * both checks have passed.
   */
  onClickButtonUse(): void {
    log.log('PanelEnergy.onClickButtonUse');
    if (mgrItems.getItemAmount(ITEM_ID.ENERGY_FILL_COUPEN) <= 0) {
      mgrTip.showMsgTip('【疲劳补充券】已用完');
      return;
    }
    // In material mode energy stands still, so the coupon would be wasted.
    if (mgrGameStage.getTodayUsedEnergy() < LEAST_USED || isMaterialMode()) {
      mgrTip.showMsgTip('无法使用更多的【疲劳补充券】');
      return;
    }

    mgrItems.addItemAmount(ITEM_ID.ENERGY_FILL_COUPEN, -1);
    // A negative use gives seconds back. With 1000 used, 400 remain on the count. As at least 900
    // must have been used, the count cannot fall below 300 here.
    mgrGameStage.addEnergyUse(-COUPON_ENERGY);
    this.progressBarEnergy.tweenValue(energyLeft(), 0.4);
    this.playTransition('refill');
    mgrSound.playSound('propLvUp');
  }

  onClickButtonFreeAd(): void {
    log.log('PanelEnergy.onClickButtonFreeAd');
    // The button stays visible during the cooldown, so a click then has to be answered with a tip.
    if (AdManager.getRemainCd(AD_EVENT) > 0) {
      mgrTip.showMsgTip('冷却中');
      return;
    }
    watchAd(AD_EVENT, () => grantWithTip(ITEM_ID.ENERGY_FILL_COUPEN, 1));
  }

  onClickButtonClose(): void {
    log.log('PanelEnergy.onClickButtonClose');
    this.close();
  }

  /**
   * Kept out of the refresh so that onAdUiShow is reported once per offer and not once per frame.
   */
  private offerAd(): void {
    this.bShowAd = AdManager.checkCanOpen(AD_EVENT, false, true);
    if (this.bShowAd) AdManager.onAdUiShow(AD_EVENT);
  }

  private refresh(): void {
    showEnergy(this.progressBarEnergy, this.labelEnergy);
    this.labelHaveAmount.text = `${mgrItems.getItemAmount(ITEM_ID.ENERGY_FILL_COUPEN)}`;

    // An ad row may name an item that counts the views left. Without a row or such an item,
    // bShowAd alone decides; with one, the button also goes once the item is used up.
    const counter = db.get_from_ad_event_db(AD_EVENT)?.remainCountItemId;
    this.buttonFreeAd.visible = this.bShowAd && (!counter || mgrItems.getItemAmount(counter) > 0);
    this.nodeAdCard.visible = this.buttonFreeAd.visible;

    const cooldown = AdManager.getRemainCd(AD_EVENT);
    this.bAdCding.selectedPage = cooldown > 0;
    if (cooldown > 0) this.labelAdTime.text = Tools.formatTime(cooldown, '%M:%S');
  }
}
