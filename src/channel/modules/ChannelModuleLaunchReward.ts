/*
 * Tracks whether the launch reward is out of reach, waiting or taken, and keeps that state across
 * sessions. The constructor restores the state, a host message makes the reward obtainable, and
 * taking it pays and closes the cycle. In the daily mode, the first load on a new day starts the
 * cycle over.
 */
import { DEBUG_BUILD } from '@/config/Const';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Tools } from '@/foundation/Tools';
import { isToday, UNSUPPORTED } from './ChannelModuleBase';
import { FlaggedModule } from './gatedModules';

/**
 * These numbers are stored in the record, so changing one would misread existing saves.
 */
export enum LAUNCH_REWARD_STATE {
  CANNOT_OBTAIN = 1,
  CAN_OBTAIN = 2,
  OBTAINED = 3,
}

export enum LAUNCH_REWARD_TYPE {
  ONCE = 0,
  EVERY_DAY = 1,
}

const STATE_KEY = 'ChannelModuleLaunchRewardState';
const TIME_KEY = 'ChannelModuleLaunchRewardTime';
/** Older records only tell, under this key, that the reward was taken. */
const TAKEN_KEY = 'ChannelModuleLaunchReward';

/** Pays for starting the game from the host's side bar. Such a start counts until its reward is taken. */
export class ChannelModuleLaunchReward extends FlaggedModule {
  static LaunchRewardType = LAUNCH_REWARD_TYPE.ONCE;

  protected readonly flag = 'isSupportLaunchReward';
  private state = LAUNCH_REWARD_STATE.CANNOT_OBTAIN;
  /**
   * In the daily mode this is also the time of the last reset, not only that of a taking.
   */
  private rewardTime = FrameworkAdapter.RecordManager_getData<number>(TIME_KEY) ?? 0;

  constructor(moduleId: string) {
    super(moduleId);
    this.loadState();
    MsgHandler.registerListener(this, BaseMsg.SDK_LAUNCH_REWARD_RESULT, () => {
      // A further launch from the side bar must not reopen a reward that was already taken.
      if (!this.isLaunchReward) this.setState(LAUNCH_REWARD_STATE.CAN_OBTAIN);
    });
  }

  static get inst(): ChannelModuleLaunchReward | undefined {
    return ChannelModuleLaunchReward.withId('launch_reward');
  }

  /**
   * The type is read only while a module is constructed, so set it before then; a later change
   * leaves the current state alone.
   */
  static changeRewardType(type: LAUNCH_REWARD_TYPE): void {
    ChannelModuleLaunchReward.LaunchRewardType = type;
  }

  /** Whether the reward was taken. */
  get isLaunchReward(): boolean {
    return this.state === LAUNCH_REWARD_STATE.OBTAINED;
  }

  get canLaunchReward(): boolean {
    return this.state === LAUNCH_REWARD_STATE.CAN_OBTAIN;
  }

  installSideBar(): void {
    if (this.isLaunchReward) FrameworkAdapter.TipManager_showMsgTip('已领取奖励!');
    else this.openPanel('侧边栏进入引导面板未配置！');
  }

  recieveReward(): boolean {
    if (!this.canLaunchReward && !DEBUG_BUILD) {
      FrameworkAdapter.TipManager_showMsgTip('请从侧边栏进入!');
      return false;
    }
    // The state moves on before the grant, so a second call is turned away, except in a debug
    // build.
    this.setStateAsOfNow(LAUNCH_REWARD_STATE.OBTAINED);
    this.grantRewards(FrameworkAdapter.ITEM_CHANGE_REASON_LAUNCH_REWARD);
    return true;
  }

  protected override slotRefusal(): string | undefined {
    if (!this.isSupported && !DEBUG_BUILD) return UNSUPPORTED;
    return this.isLaunchReward ? '已添领取奖励' : undefined;
  }

  private loadState(): void {
    const isDaily = ChannelModuleLaunchReward.LaunchRewardType === LAUNCH_REWARD_TYPE.EVERY_DAY;
    // Taken yesterday, the reward is reset and stamped with today. A restart later today skips
    // this branch and reads the stored state, so a reward waiting since this morning is still
    // there.
    if (isDaily && !isToday(this.rewardTime)) {
      this.setStateAsOfNow(LAUNCH_REWARD_STATE.CANNOT_OBTAIN);
      return;
    }
    const wasTaken = FrameworkAdapter.RecordManager_getData(TAKEN_KEY);
    const olderState = wasTaken ? LAUNCH_REWARD_STATE.OBTAINED : LAUNCH_REWARD_STATE.CANNOT_OBTAIN;
    // The older key counts only when no state is stored.
    this.setState(FrameworkAdapter.RecordManager_getData<LAUNCH_REWARD_STATE>(STATE_KEY) ?? olderState);
  }

  private setState(state: LAUNCH_REWARD_STATE): void {
    this.state = state;
    FrameworkAdapter.RecordManager_setData(STATE_KEY, state);
  }

  private setStateAsOfNow(state: LAUNCH_REWARD_STATE): void {
    this.setState(state);
    this.rewardTime = Tools.time();
    FrameworkAdapter.RecordManager_setData(TIME_KEY, this.rewardTime);
  }
}
