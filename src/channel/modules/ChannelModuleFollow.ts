/*
 * Opens the follow panel from triggers and pays once when the host reports a follow. The reward
 * flag and the time of the last asking sit in the saved record, while the follow states live only
 * in memory and are filled by host messages. Each state that arrives is passed on as a message of
 * the game's own.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Tools } from '@/foundation/Tools';
import { ChannelModuleBase, isToday } from './ChannelModuleBase';

export enum ACCOUNT_TYPE {
  OFFICIAL = 1,
  KUAISHOU = 2,
}

const RECORD_KEY = 'ChannelModuleFollow';
const FOLLOWED = 1;

/** Asks the player, once a day, to follow the game's accounts. Following either pays the one reward. */
export class ChannelModuleFollow extends ChannelModuleBase {
  private readonly saved = this.readRecord(RECORD_KEY, { lastPopTime: 0, bRewardReceived: false });
  private readonly states = new Map<number, number>();

  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_FOLLOW_OFFICIAL_ACCOUNT_SUCCESS]: ({ type }) => {
        // The reward comes first, so whoever hears of the new state already finds it received.
        this.recieveReward();
        this.setFollowState(type, FOLLOWED);
      },
      [BaseMsg.SDK_FOLLOW_OFFICIAL_ACCOUNT_STATE_CHANGED]: ({ type, state }) => this.setFollowState(type, state),
    });
  }

  isFollowed(type: ACCOUNT_TYPE): boolean {
    // A type that the host has not reported yet counts as not followed.
    return this.states.get(type) === FOLLOWED;
  }

  isRewardReceived(): boolean {
    return this.saved.bRewardReceived;
  }

  recieveReward(): void {
    // Both account types share this flag, so following the second one pays nothing.
    if (this.saved.bRewardReceived) return;
    this.saved.bRewardReceived = true;
    this.writeRecord(RECORD_KEY, this.saved);
    this.grantRewards(FrameworkAdapter.ITEM_CHANGE_REASON_FOLLOW);
  }

  setFollowState(type: number, state: number): void {
    this.states.set(type, state);
    MsgHandler.sendMsg(BaseMsg.FOLLOW_STATE_CHANGED, { type, state });
  }

  canPop(): boolean {
    return !this.saved.bRewardReceived && !isToday(this.saved.lastPopTime);
  }

  override isTriggerEnabled(index: number): boolean {
    // Once the reward is received, no trigger opens the panel again.
    return this.canPop() && super.isTriggerEnabled(index);
  }

  override onTrigger(): void {
    this.saved.lastPopTime = Tools.time();
    this.openPanel('关注面板未配置！');
  }
}
