/*
 * Shows the hero with his wings, their level and bonuses, and the price of the next step. The
 * buttons unlock or upgrade through mgrWing, and fill() then redraws everything from the manager's
 * current level, so the screen keeps no level of its own. The same fill() is handed to followBag
 * and runs when the appearance dialog closes. Three states are kept apart throughout: wings still
 * locked, wings with a next level, and wings at the top.
 */
import type { RoleAvatar } from '@/battle/fight/avatars/RoleAvatar';
import { SHOP_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { Panels } from '@/config/Panels';
import type { WingLevelRow } from '@/config/tables/hero';
import { showCost } from '@/screens/cost';
import { standHero } from '@/screens/figures';
import { followBag } from '@/screens/followBag';
import { UpgradeEffect } from '@/screens/growth/effects/UpgradeEffect';
import { percentTo } from '@/screens/percent';
import { mgrItems } from '@/systems/mgrItems';
import { mgrWing } from '@/systems/mgrWing';
import { canPay } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { Controller } from '@/toolkit/motion/Controller';
import { Transition } from '@/toolkit/motion/Transition';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';

/**
 * The two feathers whose amounts are always on show, apart from the cost of the next step.
 */
const FEATHER_ID = '32';
const SERAPH_FEATHER_ID = '33';

/** Rounded down to one decimal, as in "5.2%". */
const formatTenths = (ratio: number) => `${percentTo(1, Math.floor, ratio)}%`;

/** Unlocks the hero's wings and raises their level. */
export class PanelWing extends defineView(PanelBase, 'ui://wing/PanelWing', () => ({
  CC_loaderRole: UiLoader,
  CC_loaderUpgradeEff: UiLoader,
  CC_labelName: UiText,
  CC_labelLevel: UiText,
  CC_labelIncreaseFactor: UiText,
  CC_labelIncreaseNextValue: UiText,
  CC_labelIncreaseValue: UiText,
  CC_labelReduceFactor: UiText,
  CC_labelReduceNextValue: UiText,
  CC_labelReduceValue: UiText,
  CC_loaderCostIcon: UiLoader,
  CC_labelHaveAmount: UiText,
  CC_labelNeedAmount: UiText,
  CC_labelFeatherAmount1: UiText,
  CC_labelFeatherAmount2: UiText,
  CC_nodeMaxLevel: UiComponent,
  CC_buttonUnlock: UiButton,
  CC_buttonUpgrade: UiButton,
  CC_buttonUpgradeBig: UiButton,
  CC_buttonAppearance: UiButton,
  CC_buttonAdd1: UiButton,
  CC_buttonAdd2: UiButton,
  CC_buttonBack: UiButton,
  CC_controllerState: Controller,
  CC_controllerEnough: Controller,
  CC_transitionBeat: Transition,
  CC_transitionSoar: Transition,
})) {
  private hero: RoleAvatar | undefined;
  private upgradeEffect: UpgradeEffect | undefined;

  override isScreenSized(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.upgradeEffect = new UpgradeEffect(this.loaderUpgradeEff);
    this.hero = standHero(this.loaderRole);
    followBag(this, () => this.fill());
    this.fill();
  }

  onClickButtonUnlock(): void {
    mgrWing.unlock();
    // The look just unlocked is marked as seen before fill() asks whether there is a new wing for
    // the badge.
    mgrWing.checkWing(mgrWing.getShowWingId());
    this.fill();
    this.transitionSoar.play();
  }

  onClickButtonUpgrade(): void {
    // The effects play only after a real upgrade, when tryUpgrade() has already redrawn the
    // numbers.
    if (!this.tryUpgrade()) return;
    this.upgradeEffect?.play();
    this.transitionBeat.play();
  }

  onClickButtonUpgradeBig(): void {
    // Makes the same upgrade as the other button and differs only in the effect that follows.
    if (this.tryUpgrade()) this.transitionSoar.play();
  }

  onClickButtonAppearance(): void {
    // The dialog can change the wing in use and mark looks as seen, so name, hero and badge are
    // redrawn when it closes.
    ViewManager.openPanel(Panels.PanelWingApprearance)?.onClose(() => this.fill());
  }

  onClickButtonAdd1(): void {
    ViewManager.openPanel(Panels.PanelShop);
  }

  onClickButtonAdd2(): void {
    ViewManager.openPanel(Panels.PanelShop, { shopCategory: SHOP_CATEGORY.PVP });
  }

  onClickButtonBack(): void {
    this.close();
  }

  private tryUpgrade(): boolean {
    const code = mgrWing.tryUpgrade();
    // Only a shortage is reported to the player. Other failures just return false, without a
    // redraw or an effect.
    if (code === ERROR_CODE.AMOUNT_NOT_ENOUGH) mgrTip.showMsgTip('材料不足！');
    if (code === ERROR_CODE.SUCCESS) this.fill();
    return code === ERROR_CODE.SUCCESS;
  }

  private fill(): void {
    const level = mgrWing.getLevel();
    const row = db.get_from_wing_level_db(level);
    // A dialog that calls back may outlast the screen.
    if (!row || this.isDisposed) return;

    const next = db.get_from_wing_level_db(level + 1, true);
    this.showLook();
    this.showLevel(row, next);
    this.showNextStep(row, next);
    this.labelFeatherAmount1.text = `${mgrItems.getItemAmount(FEATHER_ID)}`;
    this.labelFeatherAmount2.text = `${mgrItems.getItemAmount(SERAPH_FEATHER_ID)}`;
  }

  private showLook(): void {
    const wingId = mgrWing.getShowWingId();
    this.hero?.updateWing(wingId);
    this.labelName.text = db.get_from_wing_db(wingId, true)?.name ?? '';
    mgrTip.addRedPoint(this.buttonAppearance, Number(mgrWing.isHaveNewWing()), -30, 10);
  }

  /** While the wings are locked, their first level is the next one. */
  private showLevel(row: WingLevelRow, next: WingLevelRow | undefined): void {
    // Unlocked wings at level 5 compare row 5 with row 6. Locked wings show 0 for both current
    // factors, and their own row as the coming one. At the top level nothing is coming, and the
    // next-value labels are left as they are.
    const [current, coming] = mgrWing.isUnlcoked() ? [row, next] : [undefined, row];
    this.labelIncreaseFactor.text = `${current?.increaseFactor ?? 0}`;
    this.labelReduceFactor.text = `${current?.reduceFactor ?? 0}`;
    if (coming) {
      this.labelIncreaseNextValue.text = `${coming.increaseFactor}`;
      this.labelReduceNextValue.text = `${coming.reduceFactor}`;
    }
    // The increase is a multiplier, so 1 is taken off to show the gain alone: 1.25 reads "25%".
    // The reduction is a plain share and goes in unchanged.
    this.labelIncreaseValue.text = formatTenths(mgrWing.calcIncreaseValue(row.level) - 1);
    this.labelReduceValue.text = formatTenths(mgrWing.calcReduceValue(row.level));
    this.labelLevel.text = `${row.grade}阶${mgrWing.getGradeLevel(row.level)}级`;
    // In the first grade there is no way into the appearance dialog.
    this.buttonAppearance.visible = row.grade > 1;
  }

  private showNextStep(row: WingLevelRow, next: WingLevelRow | undefined): void {
    if (!mgrWing.isUnlcoked()) {
      this.controllerState.selectedPage = 'lock';
    } else if (next) {
      // A next row of the same grade is an ordinary step, and one of another grade is a rise: from
      // grade 2 to 2 gives "levelUp", from 2 to 3 "upgrade".
      this.controllerState.selectedPage = next.grade === row.grade ? 'levelUp' : 'upgrade';
      // The price of the step stands in the row being left, not in the next one.
      this.controllerEnough.selectedPage = canPay([row.upgradeCost]);
      showCost(row.upgradeCost, this.labelHaveAmount, this.labelNeedAmount, this.loaderCostIcon);
    } else {
      this.controllerState.selectedPage = 'maxLevel';
    }
  }
}
