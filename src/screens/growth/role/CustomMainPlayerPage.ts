/*
 * Runs the hero's page: level and fight power, worn equipment, the figure, a bag that switches
 * between equipment and materials, and the buttons that lead to other panels. Game messages only
 * set a flag, which update turns into one fillData on its next run. State that changes without
 * such a message is polled instead, either in update or by the timer behind lookAround. The
 * figures and the list renderers must be in place before the first fillData, which uses both.
 */
import { EQUIPMENT_PART, ITEM_CATEGORY, ITEM_ID } from '@/config/Const';
import { CopManager } from '@/config/CopManager';
import { db } from '@/config/db';
import type { EquipmentData, ItemData } from '@/config/ItemData';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { GUIDE_ID } from '@/config/ids/guides';
import { PLAY_METHOD } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import { CTools } from '@/foundation/CTools';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Storage } from '@/foundation/Storage';
import { Timer } from '@/foundation/Timer';
import { Tools } from '@/foundation/Tools';
import { AdManager } from '@/platform/AdManager';
import { ChannelManager } from '@/platform/ChannelManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { EIGHT } from '@/screens/numbered';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItemRecover } from '@/systems/mgrItemRecover';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRole } from '@/systems/mgrRole';
import { mgrStartReward } from '@/systems/mgrStartReward';
import { isRankClosed } from '@/systems/rules/switches';
import { SCROLL_DISTANCE } from '@/toolkit/components/ScrollPane';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { CustomEquipmentItem } from '../equipment/CustomEquipmentItem';
import { CustomItem } from '../items/CustomItem';
import { startDueLesson } from '../main/lessons';
import { MainPageBase } from '../main/MainPageBase';
import { HeroFigures } from './HeroFigures';
import { hasLevelUpCoupon, isFreeLevelUpOpen, offerFreeLevelUp, offerPaidLevelUp } from './levelUp';
import { playerPageMembers } from './playerPageMembers';

type BagPage = 'equipment' | 'material';

/** How many battles the player must have fought. */
const BATTLES_BEFORE_GEMSTONES = 4;
const INVITE_EVENT = 91010;

/**
 * Each of these leads to a full redraw. Wearing a fashion isn't among them, since its own listener
 * only dresses the figure again.
 */
const REFRESHED_BY = [
  MESSAGE.MSG_CHANGE_EQUIPMENT_SUC,
  MESSAGE.MSG_ITEM_AMOUNT_CHANGED,
  MESSAGE.ROLE_LEVEL_UP,
  MESSAGE.MSG_UNLOCK_GEMSTONE,
  MESSAGE.MSG_CHANGE_FOLLOW_PET,
  MESSAGE.MSG_UNLOCK_PET,
];

/** The hero with what he wears, his level and his bag, and the ways to everything else that is his. */
export class CustomMainPlayerPage extends defineView(
  MainPageBase,
  'ui://mainPlayer/CustomMainPlayerPage',
  playerPageMembers,
) {
  figures: HeroFigures | undefined;
  /**
   * fillData hands this back to showBag, so a redraw keeps the bag the player has open.
   */
  private curPage: BagPage = 'equipment';
  private equipmentDatas: EquipmentData[] = [];
  private itemDatas: ItemData[] = [];
  /**
   * Set by the listeners, and cleared in update just before the redraw.
   */
  private bNeedRefresh = false;
  /**
   * Asked once per page, so the button's look and the offer behind it rest on the same answer for
   * as long as the page lives.
   */
  private readonly hasLevelUpAd = AdManager.passesRatio(AD_EVENT_DB_ID.reward_free_level_up);

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Whoever begins to scroll there means the list above.
    this.buttonBreakDown.tapDistance = SCROLL_DISTANCE;
    // Has to come before fillData, which reaches the figures through optional calls and would
    // leave the hero undressed without an error.
    this.figures = new HeroFigures(this.nodeSpine, this.loderPet);
    // The renderers must be set before fillData gives the lists their item counts.
    this.buildBags();
    this.showChannelEntries();
    this.fillData();
    this.updateFreeLevelUp();

    for (const message of REFRESHED_BY) {
      MsgHandler.registerListener(this, message, () => {
        // Only marks the page: ten item changes between two updates cost one redraw, not ten.
        this.bNeedRefresh = true;
      });
    }
    MsgHandler.registerListener(this, MESSAGE.MSG_WEAR_FASHION, () => this.figures?.dress());
    this.refreshRedPoint();
    Timer.callLoop(1, () => this.lookAround(), this.node);
  }

  override onFocus(): void {
    this.figures?.showWing();
    // Unlocking the wing raises the fight power and sends no message.
    this.fillLevel();
  }

  override update(dt: number): void {
    super.update(dt);
    if (this.bNeedRefresh) {
      // Cleared before the redraw, so a message sent while fillData runs sets it again and leads
      // to another redraw instead of being lost.
      this.bNeedRefresh = false;
      this.fillData();
    }
    // Polled on each update because the remaining time and the state of the ad go on changing
    // while the page stands still.
    this.updateFreeLevelUp();
    this.showBreakDown();
  }

  onClickButtonEquipment(): void {
    this.showBag('equipment');
  }

  onClickButtonMaterial(): void {
    this.showBag('material');
  }

  onClickButtonLevelUp(): void {
    offerPaidLevelUp();
  }

  onClickButtonFreeLevelUp(): void {
    offerFreeLevelUp(this.hasLevelUpAd);
  }

  /** Breaks down every piece that carries no arrow. */
  onClickButtonBreakDown(): void {
    // Takes the same spare pieces that mgrEquipment names, in reverse order.
    mgrEquipment.breadDownEquipment(mgrEquipment.getSpareEquipments().reverse());
  }

  onClickButtonDetail(): void {
    ViewManager.openPanel(Panels.PanelPlayerAttributeDetail);
  }

  onClickButtonSetting(): void {
    ViewManager.openPanel(Panels.PanelSetting);
  }

  onClickButtonManualUpload(): void {
    Storage.manualUpload();
  }

  onClickButtonInvite(): void {
    ViewManager.openPanel(Panels.PanelInviteReward);
    StatisticalManager.commonEvent(INVITE_EVENT);
  }

  onClickButtonGemstone(): void {
    ViewManager.openPanel(Panels.PanelGemstone);
  }

  onClickButtonLockGemstone(): void {
    mgrTip.showMsgTip(mgrPlayMethod.getPlayMethodDesc(PLAY_METHOD.GEMSTONE));
  }

  onClickButtonPet(): void {
    ViewManager.openPanel(Panels.PanelPet);
  }

  onClickButtonLockPet(): void {
    mgrTip.showMsgTip(mgrPlayMethod.getPlayMethodDesc(PLAY_METHOD.PET));
  }

  onClickButtonWeixinGameCircle(): void {
    if (ChannelManager.channelInfo.isSupportWXGameClub) SdkBridgeTavoSDKV7.wxOpenGameClub();
  }

  onClickButtonWeixinStartReward(): void {
    mgrStartReward.openStartRewardPanel();
  }

  onClickButtonWeixinShortcut(): void {
    ViewManager.openPanel(Panels.PanelShortcut);
  }

  onClickButtonDouYinMoreGame(): void {
    SdkBridgeTavoSDKV7.showChannelMoreGame('table');
  }

  onClickButtonSubscribe(): void {
    ViewManager.openPanel(Panels.PanelSubscribe);
  }

  onClickButtonGame01(): void {
    ViewManager.openPanel(Panels.PanelPreSecondaryGame);
  }

  private buildBags(): void {
    this.listEquips.setVirtual();
    // The renderers and tap handlers read the bag arrays when they are called, so they are set up
    // once and stay right after showBag replaces an array.
    this.listEquips.setRenderer(CustomEquipmentItem, (index, cell) => cell.fillData(this.equipmentDatas[index]));
    this.listEquips.onClickItem(index => {
      MsgHandler.sendMsg('DO_TOUCH_BEGIN');
      ViewManager.openPanel(Panels.PanelEquipmentDetail, { equipmentData: this.equipmentDatas[index] });
    });

    this.listItems.setVirtual();
    this.listItems.setRenderer(CustomItem, (index, cell) => {
      const { itemId, amount } = this.itemDatas[index];
      cell.fillData({ itemId, amount, type: 'item' });
    });
    this.listItems.onClickItem(index => {
      MsgHandler.sendMsg('DO_TOUCH_BEGIN');
      ViewManager.openPanel(Panels.PanelItemDetail, { itemId: this.itemDatas[index].itemId });
    });
  }

  /**
   * Runs only on load, so a switch that changes later doesn't reach these buttons while the page
   * lives. The invite button is different: fillData reads its switch on each redraw.
   */
  private showChannelEntries(): void {
    const { baseChannelInfo, channelInfo } = ChannelManager;
    this.buttonManualUpload.visible = baseChannelInfo.isSupportUserCloudStorage;
    this.buttonWeixinStartReward.visible = mgrStartReward.isStartRewardOpen();
    this.buttonWeixinGameCircle.visible = channelInfo.isSupportWXGameClub;
    this.buttonWeixinShortcut.visible = CopManager.getBooleanValue('b_show_shortcut_wx');
    this.buttonSubscribe.visible = channelInfo.isSupportChannelFeedSubscribe;
    // Needs both the remote switch and support by the channel; either one alone keeps the button
    // hidden.
    this.buttonDouYinMoreGame.visible =
      CopManager.getBooleanValue('b_show_douyin_more_game') && channelInfo.isSupportChannelMoreGame;
    this.buttonGame01.visible = CopManager.getBooleanValue('b_open_game01');
  }

  private fillData(): void {
    this.fillLevel();
    this.fillSlots();
    this.figures?.dress();
    this.showBag(this.curPage);
    this.buttonInvite.visible = CopManager.getBooleanValue('b_invaite_reward');

    const hasFoughtEnough = mgrGameStage.getRevengeCount() >= BATTLES_BEFORE_GEMSTONES;
    // Both conditions must hold: with a count of 3 the entry stays locked even if the play method
    // is already unlocked, and from 4 on the play method decides.
    const hasGemstones = hasFoughtEnough && mgrPlayMethod.isPlayMethodUnlocked(PLAY_METHOD.GEMSTONE);
    this.ctrlGemstoneState.selectedPage = hasGemstones ? 'unlock' : 'lock';
    this.ctrlPetState.selectedPage = mgrPlayMethod.isPlayMethodUnlocked(PLAY_METHOD.PET) ? 'unlock' : 'lock';
    this.figures?.showFollowPet();
  }

  private fillLevel(): void {
    const [exp, needExp] = mgrRole.getLevelProgress();
    this.labelLevel.text = String(mgrRole.getLevel());
    this.progressBarExp.max = needExp;
    this.progressBarExp.value = exp;
    this.labelExp.text = `${CTools.formatSigal2Chinese(exp)}/${CTools.formatSigal2Chinese(needExp)}`;
    this.setPage('bCanLevelUp', mgrRole.isCanLevelUp());
    // Worked out from the hero's current data on each call, which is why onFocus can bring it up
    // to date just by calling this method.
    this.labelFightPower.text = CTools.formatSigal2Chinese(mgrRole.calcFightPower(mgrRole.getBatchData()));
  }

  private fillSlots(): void {
    const parts = Object.values(EQUIPMENT_PART);
    for (const place of EIGHT) {
      // Places count from 1 and the array from 0: place 1 shows parts[0] and place 8 shows
      // parts[7]. The order in which EQUIPMENT_PART lists its values therefore decides which piece
      // appears where.
      const part = parts[place - 1];
      const unit = mgrEquipment.getEquipmentByPart(part);
      this[`nodePart${place}`].fillData(part, unit, mgrEquipment.equipmentSlotLevels, () => {
        // The unit is the one found during this fill, and an empty place ignores the tap. Changing
        // equipment triggers a redraw, which hands over a new callback.
        if (unit) ViewManager.openPanel(Panels.PanelEquipmentInfo, { part });
      });
    }
  }

  /**
   * Serves both the tab buttons and each redraw. The bag is read anew every time, and the array is
   * replaced before numItems is set because the renderer reads from it.
   */
  private showBag(page: BagPage): void {
    this.curPage = page;
    this.pageCtrl.selectedPage = page;
    if (page === 'material') {
      // Without its cells the hidden bag gives a guide nothing to point at.
      this.listEquips.numItems = 0;
      this.itemDatas = ownedMaterials();
      this.listItems.numItems = this.itemDatas.length;
      return;
    }

    this.equipmentDatas = mgrEquipment.getAllEquipments();
    const count = this.equipmentDatas.length;
    this.listEquips.numItems = count;
    this.labelLimit.text = `${count}/${mgrEquipment.getMaxGridAmount()}`;
    this.setPage('bHaveEquipment', count > 0);
    // Comes after the list has been given its items, since a lesson may point at one of them.
    startDueLesson();
    // Comes after the lesson: if that has just started the break-down guide, the button it needs
    // appears at once.
    this.showBreakDown();
  }

  private showBreakDown(): void {
    // Hidden until the break-down guide is running and kept once it is completed. update repeats
    // this check, so the button follows the guide's progress without a message.
    this.buttonBreakDown.visible =
      GuideManager.getRunnungGuideId() === GUIDE_ID.BREAK_DOWN || GuideManager.isGuideCompleted(GUIDE_ID.BREAK_DOWN);
  }

  /**
   * Picks one of three looks: canUse while there is a coupon, cding-novideo when no ad can be
   * offered, cding-video when one can. A coupon comes first, so the ad isn't even checked then.
   * While the offer is closed, the button is hidden and the rest is skipped.
   */
  private updateFreeLevelUp(): void {
    this.buttonFreeLevelUp.visible = isFreeLevelUpOpen();
    if (!this.buttonFreeLevelUp.visible) return;

    const ad = AD_EVENT_DB_ID.reward_free_level_up;
    if (hasLevelUpCoupon()) {
      this.videoLevelUp.selectedPage = 'canUse';
    } else if (!this.hasLevelUpAd || !AdManager.checkCanOpen(ad, true)) {
      this.videoLevelUp.selectedPage = 'cding-novideo';
    } else if (this.videoLevelUp.selectedPage !== 'cding-video') {
      // This method runs on each update, so the page name doubles as a memory: onAdUiShow is
      // called only on entering this state. Leaving the state and coming back calls it again.
      this.videoLevelUp.selectedPage = 'cding-video';
      AdManager.onAdUiShow(ad);
    }
    // No recovery time counts as 0 seconds.
    const seconds = mgrItemRecover.getRecoverRemainTime(ITEM_ID.FREE_LEVEL_UP) ?? 0;
    this.buttonFreeLevelUp.title = Tools.formatTime(seconds, '%M:%S');
  }

  /**
   * Driven by the timer as a second chance beside showBag. It starts a lesson only while the page
   * is in sight with the equipment bag open.
   */
  private lookAround(): void {
    this.refreshRedPoint();
    // A lesson that something else has kept from starting must not be lost. Some point into the gear.
    if (this.isInSight && this.curPage === 'equipment') startDueLesson();
  }

  private refreshRedPoint(): void {
    // Either reason is enough: a better gemstone, or a free box whose waiting time has run down to
    // 0.
    const hasNews = mgrGemstone.isHaveAnyBetterGemstone() || mgrGemstone.getRestFreeBoxCd() <= 0;
    mgrTip.addRedPoint(this.buttonGemstone, Number(hasNews), -30, 10, 0.8);
  }
}

/**
 * Goes through the item table and not the bag, so the cells follow the table's order. The coin is
 * let in whatever its category, and the challenge item is dropped while the ranking is closed.
 * flatMap joins the units found for each id: an empty result adds no cell, several units add
 * several.
 */
function ownedMaterials(): ItemData[] {
  return Object.values(db.get_item_db())
    .filter(({ id, category }) => category === ITEM_CATEGORY.MATERIALS || id === ITEM_ID.COIN)
    .filter(({ id }) => id !== ITEM_ID.PVP_CHALLENGE_ITEM || !isRankClosed())
    .flatMap(({ id }) => mgrItems.getItemsByItemId(id));
}
