/*
 * Lets the player choose a stage from a virtual list and start it, with energy, drop level and the
 * ways to the leaderboard and other panels around it. mgrGameStage holds the selection; a tap
 * writes it there and the rows are drawn again from it. Energy follows the change of day and of
 * the bag. Stages count from 1 and list rows from 0, so the code shifts by one wherever it crosses
 * between them.
 */
import { CopManager } from '@/config/CopManager';
import { db } from '@/config/db';
import { Panels } from '@/config/Panels';
import { STAGE_RANK_ID } from '@/contract/rankings';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { followBag } from '@/screens/followBag';
import { MainPageBase } from '@/screens/growth/main/MainPageBase';
import { BoardEntrance } from '@/screens/modes/ranking/BoardEntrance';
import { CustomSecretRealm } from '@/screens/modes/realm/CustomSecretRealm';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrRank } from '@/systems/mgrRank';
import { isRankClosed } from '@/systems/rules/switches';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { showBubble } from '@/ui/touch/showBubble';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { CustomStageItem } from './CustomStageItem';
import { showEnergy } from './energy';

/** The three cards of the leaderboard and one row below them. */
const FEWEST_RANKED = 4;

/** The page on which the player picks a main stage and sets out. */
export class CustomMainStagePage extends defineView(MainPageBase, 'ui://stage/CustomMainStagePage', () => ({
  CC_listStages: UiList,
  CC_labelDropLvl: UiText,
  CC_labelEnergy: UiText,
  CC_progressBarEnergy: GProgressBar,
  CC_nodeEnergyInfo: UiComponent,
  CC_nodeSecret: CustomSecretRealm,
  CC_buttonEnter: UiButton,
  CC_buttonDropDetail: UiButton,
  CC_buttonEnergyDetail: UiButton,
  CC_buttonRank: UiButton,
  CC_buttonGame01: UiButton,
})) {
  /**
   * Takes the page's visibility as a function, so that the entrance can ask for it at the moment
   * it matters and not only now.
   */
  private readonly leaderboard = new BoardEntrance(() => this.isInSight, STAGE_RANK_ID);

  /**
   * Needed beside the setter below: a class that overrides only the setter hides the inherited
   * getter, and bFocus would read as undefined.
   */
  override get bFocus(): boolean {
    return super.bFocus;
  }

  /** Every switch of pages is a quiet moment to ask the host, once the player has come a little way. */
  override set bFocus(isShown: boolean) {
    super.bFocus = isShown;
    // At stage 1 neither request is made, at stage 2 only the first, and from stage 3 on both.
    // They don't look at isShown, so leaving the page counts too.
    if (mgrGameStage.curStage >= 2) mgrGame.tryRequestUserInfo();
    if (mgrGameStage.curStage >= 3) mgrGame.tryRequestChannelFeedSubscribe();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listStages.setVirtual();
    // Rows take the list's width each time they are rendered, which is why fillParent has to
    // render them again after a change of size. Row 0 is stage 1.
    this.listStages.setRenderer(CustomStageItem, (index, row) => {
      row.width = this.listStages.width;
      row.fillData(index + 1);
    });
    this.listStages.onClickItem(index => {
      // The selection has to be stored before the refresh, because the rows ask mgrGameStage
      // whether they are selected.
      mgrGameStage.selectStage(index + 1);
      this.listStages.refreshVirtualList();
    });
    this.buttonRank.visible = !isRankClosed();
    this.buttonGame01.visible = CopManager.getBooleanValue('b_open_game01');
    MsgHandler.registerListeners(this, { [MESSAGE.MSG_DAY_TURNED]: () => this.refreshEnergy() });
    // Coupons bring energy back.
    followBag(this, () => this.refreshEnergy());
    this.fillData();
  }

  override fillParent(): void {
    super.fillParent();
    // The layout may be set before the resources are there or before fillData has given the list
    // its rows; there is nothing to redraw then.
    if (this.isResourceLoaded() && this.listStages.numItems > 0) this.listStages.refreshVirtualList();
  }

  onClickButtonEnter(): void {
    log.log('PanelStage.onClickButtonEnter');
    // Comes before the energy check, so a full bag stops the player with a tip even when he has no
    // energy either, and no stage starts without room for its equipment.
    if (mgrEquipment.isBagFull()) {
      mgrTip.showMsgTip('装备背包已满，请先整理背包');
      return;
    }
    // Too little energy leads to the energy panel instead of a refusal.
    if (mgrGameStage.isHaveEnergy()) mgrGameStage.startStage();
    else ViewManager.openPanel(Panels.PanelEnergy);
  }

  onClickButtonRank(): void {
    log.log('PanelStage.onClickButtonRank');
    // Both the check and the opening are passed as functions, so the entrance decides when to run
    // them.
    this.leaderboard.enter(hasEnoughEntries, () => ViewManager.openPanel(Panels.PanelStageRank));
  }

  onClickButtonDropDetail(): void {
    log.log('PanelStage.onClickButtonDropDetail');
    ViewManager.openPanel(Panels.PanelStageDropDetail);
  }

  onClickButtonEnergyDetail(): void {
    log.log('PanelStage.onClickButtonEnergyDetail');
    // The same button opens and closes the bubble.
    if (this.nodeEnergyInfo.visible) this.nodeEnergyInfo.visible = false;
    else showBubble(this.nodeEnergyInfo, this.buttonEnergyDetail);
  }

  onClickButtonGame01(): void {
    log.log('CustomMainStagePage.onClickButtonGame01');
    ViewManager.openPanel(Panels.PanelPreSecondaryGame);
  }

  private fillData(): void {
    // Rows are mapped to ids by adding 1, so the stage table has to run from 1 to this count
    // without gaps.
    const stageCount = Object.keys(db.get_stage_db()).length;
    // As a row index. With stage 10 selected this is 9 and the list scrolls to row 7; with stage 1
    // it is 0, and the lower bound below keeps the target from becoming -2.
    const selected = mgrGameStage.getSelectStage() - 1;
    this.refreshEnergy();
    // Follows the stage the player has reached, not the one selected in the list, and stays empty
    // if the table has no such stage.
    this.labelDropLvl.text = `${db.get_from_stage_db(mgrGameStage.curStage)?.dropLvl ?? ''}`;
    // Set before scrolling, which needs the rows to exist.
    this.listStages.numItems = stageCount;
    // Two stops of the road behind stay in view, and so does what lies ahead.
    this.listStages.scrollToView(Math.max(0, selected - 2), false, true);
  }

  private refreshEnergy(): void {
    showEnergy(this.progressBarEnergy, this.labelEnergy);
  }
}

/** Says nothing for a host that didn't answer: a later tap asks it again. */
function hasEnoughEntries(): boolean {
  if (!mgrRank.isListed(STAGE_RANK_ID)) return false;
  // Three entries would fill the cards and leave the list below them empty, so they aren't enough;
  // four are.
  if (mgrRank.getRankInfos(STAGE_RANK_ID).length >= FEWEST_RANKED) return true;
  mgrTip.showMsgTip('上榜人数不足，请稍后再试');
  return false;
}
