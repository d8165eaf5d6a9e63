/*
 * Runs the arena's main screen. One ranked array feeds both the podium, which takes the first
 * entries, and the list, which takes the rest. A loop of one second looks for an outdated period;
 * once a new one begins, a message about the changed score makes the panel fill itself again. The
 * countdowns don't wait for that and are written anew on every update.
 */
import { ITEM_ID, SHOP_CATEGORY } from '@/config/Const';
import { Panels } from '@/config/Panels';
import { PVP_RANK_ID, RANK_LIST_LENGTH } from '@/contract/rankings';
import { CTools } from '@/foundation/CTools';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import { CoverBase } from '@/screens/CoverBase';
import { BoardEntrance } from '@/screens/modes/ranking/BoardEntrance';
import { numbered, THREE } from '@/screens/numbered';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRank } from '@/systems/mgrRank';
import { mgrRole } from '@/systems/mgrRole';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiGroup } from '@/toolkit/components/UiGroup';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { CustomPvpRankItem } from './CustomPvpRankItem';
import { periodTimeLeft, showTickets } from './countdowns';
import { fillWithGuards, preview } from './entries';
import { PodiumSlot } from './PodiumSlot';

/** Seconds until a host is asked again that has no new period yet, or no answer. */
const LOOK_AGAIN_AFTER = 30;

/** The arena: its three leaders on the podium, the ladder below them, and the way to a duel. */
export class PanelPvp extends defineView(CoverBase, 'ui://pvp/PanelPvp', () => ({
  CC_buttonBack: UiButton,
  CC_buttonChallenge: UiButton,
  CC_buttonRankReward: UiButton,
  CC_buttonShop: UiButton,
  CC_buttonAdd: UiButton,
  CC_buttonRank1Preview: UiButton,
  CC_buttonRank2Preview: UiButton,
  CC_buttonRank3Preview: UiButton,
  ...numbered('CC_labelName', THREE, UiText),
  ...numbered('CC_labelPower', THREE, UiText),
  CC_labelRank1Score: UiText,
  CC_labelRank2Score: UiText,
  CC_labelRank3Score: UiText,
  ...numbered('CC_nodeSpineRank', THREE, UiComponent),
  CC_listRank: UiList,
  CC_labelMyRank: UiText,
  CC_labelMyScore: UiText,
  CC_labelPower: UiText,
  CC_labelCount: UiText,
  CC_nodeCountdown: UiGroup,
  CC_labelCountRecoverTime: UiText,
  CC_labelLeftTime: UiText,
})) {
  /**
   * Replaced as a whole by refreshRankInfo. The rows and the preview buttons read it by index, so
   * its order must be that of the places.
   */
  private rankUserItems: RankUserItem[] = [];
  /**
   * Empty until the resource is loaded. Its length is the index of the first entry that goes to
   * the list.
   */
  private podium: PodiumSlot[] = [];
  /**
   * A time as getRealWorldTime returns it; everySecond measures the pause between two looks from
   * here.
   */
  private lastLookTime = 0;
  /**
   * The check turns false once the panel is disposed.
   */
  private readonly board = new BoardEntrance(() => !this.isDisposed, PVP_RANK_ID);

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrGame.tryRequestUserInfo();
    mgrRank.tryObtainReward(PVP_RANK_ID);
    mgrGameTimer.syncRealWorldTime();

    // Built before the list gets its renderer and its count, because both subtract or add the
    // podium's length.
    this.podium = THREE.map(place => this.createPodiumSlot(place));
    this.listRank.setVirtual();
    // Row 0 shows entry 3, the fourth place, as entries 0 to 2 stand on the podium.
    this.listRank.setRenderer(CustomPvpRankItem, (index, row) =>
      row.fillData(this.rankUserItems[this.podium.length + index]),
    );
    this.fillData();
    this.refreshChallengeCountInfo();
    this.refreshRedPoint();
    Timer.callLoop(1, () => this.everySecond(), this.node);
    // beginPeriod sends this message too, so a new period and a changed score refill the panel in
    // the same way.
    MsgHandler.registerListeners(this, { [MESSAGE.MSG_CHANGE_MY_RANK_SCORE]: () => this.fillData() });
  }

  override update(dt: number): void {
    super.update(dt);
    this.refreshChallengeCountInfo();
  }

  onClickButtonBack(): void {
    this.close();
  }

  onClickButtonChallenge(): void {
    ViewManager.openPanel(Panels.PanelPvpOpponentList);
  }

  onClickButtonRankReward(): void {
    ViewManager.openPanel(Panels.PanelPvpSeasonReward);
  }

  onClickButtonShop(): void {
    ViewManager.openPanel(Panels.PanelShop, { shopCategory: SHOP_CATEGORY.PVP });
  }

  onClickButtonAdd(): void {
    // This way to the shop leaves the arena, while onClickButtonShop keeps the panel open and asks
    // for the PVP category.
    this.close();
    ViewManager.openPanel(Panels.PanelShop);
  }

  onClickButtonRank1Preview(): void {
    preview(this.rankUserItems[0]);
  }

  onClickButtonRank2Preview(): void {
    preview(this.rankUserItems[1]);
  }

  onClickButtonRank3Preview(): void {
    preview(this.rankUserItems[2]);
  }

  private everySecond(): void {
    this.refreshRedPoint();
    // Goes on only if the ranking is outdated and the last look is at least 30 seconds old. After
    // a look at second 100, the check at 129 still returns here and the one at 130 looks again.
    if (!mgrRank.isOutdated(PVP_RANK_ID) || mgrGameTimer.secondsFrom(this.lastLookTime) < LOOK_AGAIN_AFTER) return;
    // Noted before asking, so that a slow or missing answer doesn't lead to a new request every
    // second.
    this.lastLookTime = mgrGameTimer.getRealWorldTime();
    this.lookForPeriod();
  }

  private lookForPeriod(): void {
    this.board.enter(fillWithGuards, () => this.beginPeriod());
  }

  /** At midnight the ladder begins anew, and the last one pays. */
  private beginPeriod(): void {
    mgrRank.tryObtainReward(PVP_RANK_ID);
    MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_MY_RANK_SCORE);
  }

  private createPodiumSlot(place: (typeof THREE)[number]): PodiumSlot {
    // Place 1 picks nodeSpineRank1, labelName1, labelPower1 and labelRank1Score. The score labels
    // have their number in the middle of the name, unlike the others.
    return new PodiumSlot(this[`nodeSpineRank${place}`], {
      labelName: this[`labelName${place}`],
      labelPower: this[`labelPower${place}`],
      labelScore: this[`labelRank${place}Score`],
    });
  }

  private fillData(): void {
    this.refreshMyRankInfo();
    this.refreshRankInfo();
  }

  private refreshMyRankInfo(): void {
    const own = mgrRank.getCurSelfInfo(PVP_RANK_ID);
    // The || also catches an empty rank, which then reads as unranked just like a missing entry.
    this.labelMyRank.text = `我的排名: ${(own && shownRank(own)) || '未上榜'}`;
    this.labelMyScore.text = own?.score ?? `${mgrPVP.baseConfig.rankBaseScore}`;
    this.labelPower.text = CTools.formatSigal2Chinese(mgrRole.calcFightPower(mgrRole.getBatchData()));
  }

  private refreshRankInfo(): void {
    // The ladder must have at least as many entries as the podium has slots: show takes its entry
    // without a check, and the count of rows below would become negative. With 20 entries, 3 go to
    // the podium and 17 to the list.
    this.rankUserItems = mgrPVP.getRankList();
    for (const [index, slot] of this.podium.entries()) slot.show(this.rankUserItems[index]);
    this.listRank.numItems = this.rankUserItems.length - this.podium.length;
    this.playTransition('podium');
  }

  private refreshChallengeCountInfo(): void {
    showTickets(this, this.nodeCountdown, '后恢复');
    this.labelLeftTime.text = `剩余：${periodTimeLeft()}`;
  }

  private refreshRedPoint(): void {
    const hasTicket = mgrItems.getItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM) > 0;
    // Called without a ticket too, with a count of 0, so that spending the last one is passed on
    // within a second.
    mgrTip.addRedPoint(this.buttonChallenge, hasTicket ? 1 : 0, -20, 10);
  }
}

/** While guards fill up a short ladder, the place among them counts and not the host's rank. */
function shownRank(own: RankUserItem): string {
  // Once the host knows enough users to fill the ladder, its own rank stands.
  if (mgrRank.getRankUserNum(PVP_RANK_ID) >= RANK_LIST_LENGTH) return own.rank;
  // If the host ranks the player 2nd but he is 5th in the list with guards, 5 is shown. A player
  // who isn't in that list keeps the host's rank.
  return mgrPVP.getRankList().find(({ uid }) => uid === own.uid)?.rank ?? own.rank;
}
