/*
 * Shows what is worn on one part and lets the player strengthen that part. The level is looked up
 * by part, not by piece. On load the two helpers are built, and then fillData reads piece, level,
 * attributes and price from the managers; an upgrade and the coupon offer's callback both lead
 * back to it, so no copy of these values is kept here.
 */
import type { EQUIPMENT_PART } from '@/config/Const';
import { db } from '@/config/db';
import { showCost } from '@/screens/cost';
import { ResultEffect } from '@/screens/growth/effects/ResultEffect';
import { formatPowerChange } from '@/screens/growth/formatPowerChange';
import { showMoreGamesWhileOpen } from '@/screens/moreGames';
import { percentTo } from '@/screens/percent';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRole } from '@/systems/mgrRole';
import { canPay } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CouponOffer } from '../CouponOffer';
import { fillSheet, formatBoost, sheetMembers } from './equipmentSheet';

export interface PanelEquipmentInfoContext {
  /** A part on which something is worn. */
  part: EQUIPMENT_PART;
}

/** A worn piece, and the strengthening of its part. */
export class PanelEquipmentInfo extends defineView(
  PopupBase<PanelEquipmentInfoContext>,
  'ui://mainPlayer/PanelEquipmentInfo',
  () => ({
    ...sheetMembers(),
    CC_labelFightPower: UiText,
    CC_labelUpgrade: UiText,
    CC_labelUpgradeNext: UiText,
    CC_labelSuccessRate: UiText,
    CC_labelHave: UiText,
    CC_labelNeed: UiText,
    CC_labelHaveQuan: UiText,
    CC_labelAdTime: UiText,
    CC_buttonUpgrade: UiButton,
    CC_buttonFreeAd: UiButton,
    CC_bAdCding: Controller,
  }),
) {
  /**
   * Both helpers are undefined until onResourceLoaded has run, hence the optional calls on them.
   */
  private resultEffect: ResultEffect | undefined;
  private couponOffer: CouponOffer | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.resultEffect = new ResultEffect(this);
    // Built before the first fillData, which calls show on the offer through fillPrice; in the
    // other order that first call would be skipped.
    this.couponOffer = new CouponOffer(this, () => this.fillData());
    this.fillData();
    showMoreGamesWhileOpen(this, 0);
  }

  override update(dt: number): void {
    super.update(dt);
    this.couponOffer?.update();
  }

  onClickButtonUpgrade(): void {
    const result = mgrEquipment.upgradeEquipmentSlotLevel(this.context.part);
    this.resultEffect?.play(result);
    // Refilled whatever the result, so that level, price and amount held are read anew.
    this.fillData();
  }

  onClickButtonFreeAd(): void {
    this.couponOffer?.watch();
  }

  private fillData(): void {
    const { part } = this.context;
    const unit = mgrEquipment.getEquipmentByPart(part);
    if (!unit) return;

    const level = mgrEquipment.getEquipmentSlotLevel(part);
    const attributes = mgrEquipment.getEquipmentAttr(unit);
    fillSheet(this, unit, attributes, level);
    // The sign is flipped before formatting: a result of -500 becomes 500 and is written with a
    // plus.
    this.labelFightPower.text = formatPowerChange(-mgrRole.calcPowerChange({}, attributes));

    const bMax = mgrEquipment.isEquipmentSlotLevelMax(part);
    this.setPage('bMax', bMax);
    // Below the maximum the first label carries the present boost and the second the next one, so
    // level 4 shows the boosts of 4 and 5. At the maximum the first label drops its figure and the
    // second shows the boost already reached.
    this.labelUpgrade.text = bMax ? '属性增幅' : `属性增幅${formatBoost(part, level)}`;
    this.labelUpgradeNext.text = formatBoost(part, bMax ? level : level + 1);
    if (!bMax) this.fillPrice(level);
  }

  private fillPrice(level: number): void {
    // Price and success ratio come from the row of the present level, not of the one aimed at.
    const row = db.get_from_equipment_slot_level_db(this.context.part, level);
    if (!row) return;
    const [price] = row.costs;
    showCost(price, this.labelHave, this.labelNeed);
    // The dialog and its button each have a bMaterialEnough page of their own, so both must be
    // set.
    for (const owner of [this, this.buttonUpgrade]) owner.setPage('bMaterialEnough', canPay([price]));
    this.labelSuccessRate.text = `成功率:${percentTo(0, Math.round, row.successRatio)}%`;
    this.couponOffer?.show(level, row.successRatio);
  }
}
