import { type EQUIPMENT_PART, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { Tools } from '@/foundation/Tools';
import { AdManager } from '@/platform/AdManager';
import { showMoreGamesWhileOpen } from '@/screens/moreGames';
import { PopupBase } from '@/screens/PopupBase';
import { toPercent } from '@/screens/percent';
import { ResultEffect } from '@/screens/ResultEffect';
import { watchAd } from '@/screens/watchAd';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRole } from '@/systems/mgrRole';
import { grantWithTip } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { fillSheet, formatBoost, formatPowerChange, sheetMembers } from './equipmentSheet';

export interface PanelEquipmentInfoContext {
  /** A part on which something is worn. */
  part: EQUIPMENT_PART;
}

const COUPON_AD = AD_EVENT_DB_ID.reward_free_pretend_coupen;
const COUPONS_FOR_AN_AD = 2;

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
  private resultEffect: ResultEffect | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.resultEffect = new ResultEffect(this);
    this.fillData();
    this.fillAdButton();
    this.updateAdCooldown();
    showMoreGamesWhileOpen(this, 0);
  }

  override update(dt: number): void {
    super.update(dt);
    this.updateAdCooldown();
  }

  onClickButtonUpgrade(): void {
    const result = mgrEquipment.upgradeEquipmentSlotLevel(this.context.part);
    this.resultEffect?.play(result);
    this.fillData();
  }

  onClickButtonFreeAd(): void {
    if (AdManager.getRemainCd(COUPON_AD) > 0 || !hasAdsLeft()) {
      mgrTip.showMsgTip('冷却中');
      return;
    }
    watchAd(COUPON_AD, () => {
      grantWithTip(ITEM_ID.EQUIPMENT_PROTECTED_ITEM, COUPONS_FOR_AN_AD);
      this.fillData();
      this.fillAdButton();
    });
  }

  @requireResourceLoaded
  private fillData(): void {
    const { part } = this.context;
    const unit = mgrEquipment.getEquipmentByPart(part);
    if (!unit) return;

    const level = mgrEquipment.getEquipmentSlotLevel(part);
    const attributes = mgrEquipment.getEquipmentAttr(unit);
    const batch = mgrRole.getBatchData();
    const contribution = mgrRole.calcFightPower(batch) - mgrRole.calcFightPower(batch, null, attributes);
    fillSheet(this, unit, attributes, level);
    this.labelFightPower.text = formatPowerChange(contribution, contribution > 0);

    const bMax = mgrEquipment.isEquipmentSlotLevelMax(part);
    this.setPage('bMax', bMax);
    this.labelUpgrade.text = bMax ? '属性增幅' : `属性增幅${formatBoost(part, level)}`;
    this.labelUpgradeNext.text = formatBoost(part, bMax ? level : level + 1);
    if (!bMax) this.fillPrice(level);
  }

  private fillPrice(level: number): void {
    const row = db.get_from_equipment_slot_level_db(this.context.part, level);
    if (!row) return;
    const [[itemId, needed]] = row.costs;
    const owned = mgrItems.getItemAmount(itemId);
    this.labelSuccessRate.text = `成功率:${Math.round(toPercent(row.successRatio))}%`;
    this.labelHave.text = String(owned);
    this.labelNeed.text = `/${needed}`;
    this.labelHaveQuan.text = `（拥有:${mgrItems.getItemAmount(ITEM_ID.EQUIPMENT_PROTECTED_ITEM)}）`;
    for (const part of [this, this.buttonUpgrade]) part.setPage('bMaterialEnough', owned >= needed);
  }

  @requireResourceLoaded
  private fillAdButton(): void {
    this.buttonFreeAd.visible = AdManager.checkCanOpen(COUPON_AD, false, true) && hasAdsLeft();
    if (this.buttonFreeAd.visible) AdManager.onAdUiShow(COUPON_AD);
  }

  private updateAdCooldown(): void {
    const seconds = AdManager.getRemainCd(COUPON_AD);
    this.bAdCding.selectedPage = seconds > 0;
    if (seconds > 0) this.labelAdTime.text = Tools.formatTime(seconds, '%M:%S');
  }
}

function hasAdsLeft(): boolean {
  return mgrItems.getItemAmount(db.get_from_ad_event_db(COUPON_AD)?.remainCountItemId ?? '') > 0;
}
