/*
 * Lists what the bands of the arena's ranks earn, along with the player's rank and the time left.
 * The three parts change at different moments: the bands are read once on load, the rank follows
 * the message about a changed score, and the countdown is written on every update.
 */
import { db } from '@/config/db';
import { PVP_RANK_ID } from '@/contract/rankings';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrRank } from '@/systems/mgrRank';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomPvpSeasonRewardItem } from './CustomPvpSeasonRewardItem';
import { periodTimeLeft } from './countdowns';

/** What each band of the arena's ranks earns when the day ends. */
export class PanelPvpSeasonReward extends defineView(PopupBase, 'ui://pvp/PanelPvpSeasonReward', () => ({
  CC_labelMyRank: UiText,
  CC_labelSeasonTimer: UiText,
  CC_listRewardItems: UiList,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Without rows for this ranking the list stays empty. Whole-number keys give the bands in
    // ascending order.
    const bands = Object.values(db.getMap_from_rank_reward_db(PVP_RANK_ID) ?? {});
    this.listRewardItems.setVirtual();
    this.listRewardItems.setRenderer(CustomPvpSeasonRewardItem, (index, row) => row.fillData(bands[index]));
    this.listRewardItems.numItems = bands.length;
    this.refreshTime();
    this.refreshRank();
    MsgHandler.registerListeners(this, { [MESSAGE.MSG_CHANGE_MY_RANK_SCORE]: () => this.refreshRank() });
  }

  override update(dt: number): void {
    super.update(dt);
    this.refreshTime();
  }

  private refreshRank(): void {
    // With || an empty rank reads as unranked too, which ?? would let through as a blank label.
    this.labelMyRank.text = mgrRank.getCurSelfInfo(PVP_RANK_ID)?.rank || '暂未上榜';
  }

  private refreshTime(): void {
    this.labelSeasonTimer.text = `倒计时：${periodTimeLeft()}`;
  }
}
