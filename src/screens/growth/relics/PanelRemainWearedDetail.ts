/*
 * Shows the relic worn in one slot and carries out attempts to strengthen it. An attempt goes
 * through mgrRelic.upgradeLevel, whose result picks the effect, and then fill draws the slot anew.
 * fill also runs on load and is handed to the coupon helper as its callback. That helper is driven
 * from update and learns the current level and odds from fillAttempt.
 */
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import type { RelicLevelRow } from '@/config/tables/stones';
import { CTools } from '@/foundation/CTools';
import { showCost } from '@/screens/cost';
import { CouponOffer } from '@/screens/growth/CouponOffer';
import { ResultEffect } from '@/screens/growth/effects/ResultEffect';
import { percentTo } from '@/screens/percent';
import { mgrRelic } from '@/systems/mgrRelic';
import { canPay } from '@/systems/rules/costs';
import { qualityOf } from '@/systems/rules/quality';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { fillRelicCard, relicCardMembers } from './relicCard';
import { shareOfWorn } from './relicPower';

export interface PanelRemainWearedDetailContext {
  slotId: number;
}

/** A worn relic: what it gives, and the next attempt to strengthen it. */
export class PanelRemainWearedDetail extends defineView(
  PopupBase<PanelRemainWearedDetailContext>,
  'ui://remains/PanelRemainWearedDetail',
  () => ({
    ...relicCardMembers(),
    CC_labelFightPower: UiText,
    CC_loaderItem: UiLoader,
    CC_labelHave: UiText,
    CC_labelNeed: UiText,
    CC_labelSuccessRate: UiText,
    CC_labelHaveQuan: UiText,
    CC_labelAdTime: UiText,
    CC_bHaveEntryCtrl: Controller,
    CC_bMaxCtrl: Controller,
    CC_bMaterialEnoughCtrl: Controller,
    CC_bAdCding: Controller,
    CC_buttonUpgrade: UiButton,
    CC_buttonFreeAd: UiButton,
  }),
) {
  private resultEffect: ResultEffect | undefined;
  /**
   * Both helpers stay undefined until the resources are loaded, while update may be asked earlier,
   * hence the optional calls.
   */
  private coupons: CouponOffer | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.resultEffect = new ResultEffect(this);
    // Must be created before the first fill: fillAttempt reaches it through an optional call and
    // would silently skip showing the offer.
    this.coupons = new CouponOffer(this, () => this.fill());
    this.fill();
  }

  override update(dt: number): void {
    super.update(dt);
    this.coupons?.update();
  }

  onClickButtonUpgrade(): void {
    const result = mgrRelic.upgradeLevel(this.context.slotId);
    if (result === ERROR_CODE.MATERIAL_NOT_ENOUGH) mgrTip.showMsgTip('材料不足！');
    // FAILED is an attempt that took place and went wrong, so it has an effect too. Other codes,
    // such as missing material, play nothing.
    if (result === ERROR_CODE.SUCCESS || result === ERROR_CODE.FAILED) {
      this.playTransition('blow');
      this.resultEffect?.play(result);
    }
    // Redraws after any result, as level and owned material may both have moved.
    this.fill();
  }

  onClickButtonFreeAd(): void {
    this.coupons?.watch();
  }

  private fill(): void {
    const { slotId } = this.context;
    // Read from the slot each time and not kept, so the dialog follows a level change. With an
    // empty slot it stays as it was drawn before.
    const relic = mgrRelic.getRelicDataBySlot(slotId);
    if (!relic) return;
    const isMax = mgrRelic.isRelicMax(slotId);
    // The row of the current level holds the price and the odds of the step to the next one.
    const row = db.get_from_relic_level_db(qualityOf(relic), relic.param.level);

    fillRelicCard(this, relic);
    this.labelFightPower.text = `+${CTools.formatSigal2Chinese(shareOfWorn(slotId))}`;
    this.bHaveEntryCtrl.selectedPage = Boolean(relic.param.charactId);
    this.bMaxCtrl.selectedPage = isMax;
    // At the highest level there is no further attempt, so the price, odds and coupon parts are
    // left untouched.
    if (row && !isMax) this.fillAttempt(relic.param.level, row);
  }

  /**
   * Only the first cost of the row is taken; the amounts shown and the check for enough material
   * both rest on it.
   */
  private fillAttempt(level: number, { upgradeCosts: [price], upgradeSuccessRate }: RelicLevelRow): void {
    showCost(price, this.labelHave, this.labelNeed, this.loaderItem);
    this.bMaterialEnoughCtrl.selectedPage = canPay([price]);
    this.labelSuccessRate.text = `成功率:${percentTo(2, Math.ceil, upgradeSuccessRate)}%`;
    this.coupons?.show(level, upgradeSuccessRate);
  }
}
