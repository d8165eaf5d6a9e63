/*
 * Counts the days with a reward launch and hands out the rewards that this count has reached. The
 * launch message leads to `countLaunch`, which waits for the host's time and then adds at most one
 * day per calendar day. A reward's id doubles as the number of days it needs, so the panels can
 * test it directly against the count.
 */
import { CopManager } from '@/config/CopManager';
import { db } from '@/config/db';
import { Panels } from '@/config/Panels';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Timer } from '@/foundation/Timer';
import { Tools } from '@/foundation/Tools';
import { REASON } from '@/systems/data/REASON';
import { grantWithTip } from '@/systems/rules/costs';
import { ViewManager } from '@/ui/ViewManager';
import { mgrGameTimer } from './mgrGameTimer';

const RETRY_SECONDS = 0.2;

interface StartRewardRecord {
  startRewardDay: number;
  receivedRewardIds: number[];
  lastStartRewardTime: number;
}

/**
 * A function and not a constant, so that no two records share the array of received ids.
 */
const newRecord = (): StartRewardRecord => ({ startRewardDay: 0, receivedRewardIds: [], lastStartRewardTime: 0 });

/** One reward for each day on which the game was launched from the channel's reward entry. */
export class mgrStartReward extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrStartReward';

  private static saved = newRecord();

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    // Registered after loading, so a launch is counted on the stored record and not on one that
    // loading would then replace.
    MsgHandler.registerListeners(this, { [BaseMsg.SDK_LAUNCH_REWARD_RESULT]: () => this.countLaunch() });
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  static isStartRewardOpen(): boolean {
    return CopManager.getBooleanValue('b_show_start_reward');
  }

  static openStartRewardPanel(): void {
    ViewManager.openPanel(this.saved.startRewardDay > 0 ? Panels.PanelWeiXinStartLogin : Panels.PanelWeiXinStartReward);
  }

  static isCanReceiveReward(rewardId: number): boolean {
    // With 3 days counted, rewards 1 to 3 are due. This stays true after a reward was received.
    return this.saved.startRewardDay >= rewardId;
  }

  static isStartRewardReceived(rewardId: number): boolean {
    return this.saved.receivedRewardIds.includes(rewardId);
  }

  /** Hands out a day's reward, once. Whether it is due is the caller's test. */
  static receivedStartReward(rewardId: number): void {
    const row = db.get_from_weixin_login_reward_db(rewardId);
    if (!row || this.isStartRewardReceived(rewardId)) return;
    // Marked before the grant, so a repeated call finds it received already.
    this.saved.receivedRewardIds.push(rewardId);
    grantWithTip(...row.reward, REASON.LAUNCH_REWARD);
    this.saveRecord();
    // Sent last, so that listeners find the reward marked and saved.
    MsgHandler.sendMsg(MESSAGE.MSG_RECEIVE_START_REWARD);
  }

  private static countLaunch(): void {
    // The host tells of a launch only once, and may do so before it has told the day.
    if (mgrGameTimer.isAwaitingHost()) {
      Timer.callLater(RETRY_SECONDS, () => this.countLaunch());
      return;
    }
    const now = mgrGameTimer.getRealWorldTime();
    // While the feature is off a launch is not counted, nor made up for later. Days need not
    // follow one another: launches on Monday, twice on Wednesday and on Friday make 3.
    if (!this.isStartRewardOpen() || Tools.isOneDay(this.saved.lastStartRewardTime, now)) return;
    this.saved.lastStartRewardTime = now;
    this.saved.startRewardDay += 1;
    this.saveRecord();
  }
}
