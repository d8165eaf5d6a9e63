/*
 * Shows how a battle ended and what it dropped, and leads back to the main screen on closing.
 * Opening fills the list from the context, decides whether doubling is on offer and how it is
 * paid, and sets the way out. A doubling grants the second set first and only then extends the
 * list, so the reward doesn't depend on the dialog still being open. The drops in the context are
 * the single source for the list, and cells look them up afresh by index.
 */
import type { DropItemEntry } from '@/battle/stage/loot/dropEntries';
import { GAME_MODE, ITEM_ID } from '@/config/Const';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { GUIDE_ID } from '@/config/ids/guides';
import { Panels } from '@/config/Panels';
import { resources } from '@/engine/resources/resources';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { Timer } from '@/foundation/Timer';
import { AdManager } from '@/platform/AdManager';
import { CustomEquipmentItem } from '@/screens/growth/equipment/CustomEquipmentItem';
import { CustomRemainItems } from '@/screens/growth/relics/CustomRemainItems';
import { watchAd } from '@/screens/watchAd';
import { REASON } from '@/systems/data/REASON';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRelic } from '@/systems/mgrRelic';
import { grantDrops } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiGroup } from '@/toolkit/components/UiGroup';
import { UiList } from '@/toolkit/components/UiList';
import { Controller } from '@/toolkit/motion/Controller';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { doubleDrops } from './doubleDrops';
import { fillLootCell, popCellsIn } from './lootCells';

export interface PanelGameSettlementContext {
  /** Already granted. */
  accumulateDropItems: DropItemEntry[];
  bWin: boolean;
  gameMode: GAME_MODE;
  /** A stage has beaten him again, so he hears that he can walk an earlier one. */
  bTellOfWayBack?: boolean;
}

const RETURN_DELAY = 0.016;
/** What the main screen opens with. After a player's first battle it has yet to come, and the screen would be empty. */
const NEXT_PACKAGES = ['fgui/main', 'fgui/mainPlayer'];

/** The result of a main stage or a secret realm, with its drops. Those of a realm, if any, can be doubled once. */
export class PanelGameSettlement extends defineView(
  PanelBase<PanelGameSettlementContext>,
  'ui://gameSettlement/PanelGameSettlement',
  () => ({
    CC_winCtrl: Controller,
    CC_bHaveRewardCtrl: Controller,
    CC_controllerBtnState: Controller,
    CC_nodeWin: UiImage,
    CC_nodeLose: UiImage,
    CC_nodeNoneReward: UiGroup,
    CC_nodeClickShadow: UiGroup,
    CC_listItems: UiList,
    CC_btns: UiGroup,
    CC_buttonDouble: UiButton,
    CC_labelAmount: UiText,
    CC_buttonOk: UiButton,
  }),
) {
  override readonly PANEL_NAME = '结算';
  /** What pays for the doubling: a ticket, nothing or an ad. */
  private doubleBtnState: 'normal' | 'free' | 'ad' = 'normal';
  /**
   * Set by the first doubling and never cleared, so a panel grants at most one second set.
   */
  private bUsed = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.winCtrl.selectedPage = this.context.bWin;
    this.setPage('bTellOfWayBack', this.context.bTellOfWayBack ?? false);
    this.listItems.setVirtual();
    // The provider picks the kind of cell and the renderer fills it. Both go in before showDrops
    // sets the number of items, and both read the context at call time, so they also serve the
    // longer list after a doubling.
    this.listItems.itemProvider = index => cellUrlOf(this.context.accumulateDropItems[index]);
    this.listItems.itemRenderer = (index, cell) => fillLootCell(cell, this.context.accumulateDropItems[index]);
    this.showDrops();
    popCellsIn(this.listItems.children, 0.25);

    // Every mode other than the main stage counts as a realm here.
    const bRealm = this.context.gameMode !== GAME_MODE.MAIN;
    const bCanDouble = bRealm && this.context.accumulateDropItems.length > 0;
    this.nodeClickShadow.visible = false;
    this.buttonDouble.visible = bCanDouble;
    this.btns.ensureLayout();
    if (!bRealm) GuideManager.tryStartUnlessCompleted(GUIDE_ID.FIRST_VICTORY);
    if (bCanDouble) this.offerDouble();

    for (const path of NEXT_PACKAGES) resources.preload(path);
    // Put off for a moment after closing, while a failed load returns at once. Entering a secret
    // realm replaces this handler with null, since returnToMain would close the new battle screen.
    this.onClose(() => Timer.callLater(RETURN_DELAY, returnToMain));
    // A realm that is entered from here brings a new battle screen, which must stay.
    MsgHandler.registerListeners(this, { [MESSAGE.MSG_ENTER_SECRET]: () => this.onClose(null) });
  }

  /** The drops are paid already, and an ended battle has no other way out. */
  override onResourceFailed(): void {
    super.onResourceFailed();
    this.onClose(returnToMain);
  }

  onClickButtonOk(): void {
    this.close();
  }

  onClickButtonDouble(): void {
    if (this.doubleBtnState === 'free') {
      this.double();
    } else if (this.doubleBtnState === 'ad') {
      // The doubling waits for the ad's callback, which can come after the panel has closed.
      watchAd(AD_EVENT_DB_ID.reward_secret_double, () => this.double());
    } else if (mgrItems.getItemAmount(ITEM_ID.SECRET_DOUBLE_TICKET) < 1) {
      // The normal state is also what remains when there are neither tickets nor an ad, so the
      // amount is checked at the click.
      mgrTip.showMsgTip('双倍券不足！');
    } else {
      mgrItems.addItemAmount(ITEM_ID.SECRET_DOUBLE_TICKET, -1);
      this.double();
    }
  }

  private showDrops(): void {
    this.listItems.numItems = this.context.accumulateDropItems.length;
    this.bHaveRewardCtrl.selectedPage = this.listItems.numItems > 0;
  }

  private offerDouble(): void {
    // Must run before the running guide is read below: if it starts the guide, this doubling is
    // free.
    GuideManager.tryStartUnlessCompleted(GUIDE_ID.DOUBLE_LOOT);
    const tickets = mgrItems.getItemAmount(ITEM_ID.SECRET_DOUBLE_TICKET);
    this.labelAmount.text = String(tickets);
    if (GuideManager.getRunnungGuideId() === GUIDE_ID.DOUBLE_LOOT) {
      this.doubleBtnState = 'free';
    } else if (tickets < 1 && AdManager.checkCanOpen(AD_EVENT_DB_ID.reward_secret_double)) {
      this.doubleBtnState = 'ad';
      this.onAdUiShow(AD_EVENT_DB_ID.reward_secret_double);
    }
    this.controllerBtnState.selectedPage = this.doubleBtnState;
  }

  private double(): void {
    if (this.bUsed) return;
    // Set before anything is granted, so a second call returns without effect.
    this.bUsed = true;
    const first = this.context.accumulateDropItems;
    // May be shorter than the first set, as doubleDrops leaves out some rune stones, and its
    // relics are drawn anew. The same array is granted and shown, so the two agree.
    const second = doubleDrops(first);
    grantDrops(second, REASON.DOUBLE_REWARD);
    // An ad may end after the dialog has gone.
    if (this.isDisposed || this.bClosing) {
      // With no list left to show them in, the gains are announced as tips.
      for (const { itemId, amount } of second) mgrTip.addGotItemTip(itemId, amount);
      return;
    }

    const { listItems } = this;
    // Builds a new array and leaves the one that the battle passed in unchanged. After 3 drops,
    // the second set starts at index 3, which the filter below relies on.
    this.context.accumulateDropItems = [...first, ...second];
    this.buttonDouble.visible = false;
    this.showDrops();
    // Scrolls to the end first, so that the children read next include cells of the second set.
    listItems.scrollToView(listItems.numItems - 1);
    // A cell's place among the children need not be its item's index, so the list is asked for it.
    const added = listItems.children.filter(cell => listItems.indexOfCell(cell) >= first.length);
    popCellsIn(added, 0);
    mgrSound.playSound('reward');
  }
}

/**
 * Relics get their own kind of cell; everything else is shown as equipment.
 */
function cellUrlOf({ itemId }: DropItemEntry): string {
  return (mgrRelic.isItemRelic(itemId) ? CustomRemainItems : CustomEquipmentItem).getResourceName();
}

/**
 * Closes the battle screen before the main one opens.
 */
function returnToMain(): void {
  ViewManager.closePanel(Panels.PanelGame);
  ViewManager.openPanel(Panels.PanelMain);
}
