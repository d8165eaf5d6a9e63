/*
 * Sends start, stop and share requests to the host, and moves its own status only when the answers
 * arrive as messages. A successful start begins the count of seconds, and a stop weighs that count
 * against the minimum for the kind of recording to decide whether it can be shared. A start during
 * a recording becomes a stop followed by a new start. A successful share returns the status to the
 * beginning and may pay the daily reward.
 */
import { CopManager } from '@/config/CopManager';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { log } from '@/foundation/log';
import { MsgHandler, type Payload } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import { ChannelManager } from '@/platform/ChannelManager';
import { textOf } from '@/platform/results/fields';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { ChannelModuleBase } from './ChannelModuleBase';
import { countOfToday, NO_REWARDS } from './dailyCount';

/**
 * A recording runs through these in order and falls back to PRE_RECORD when it fails, is too short
 * or has been shared.
 */
export enum RECORD_STATUS {
  PRE_RECORD = 1,
  RECORDING = 2,
  RECORD_FINISH = 3,
}

const RECORD_KEY = 'ChannelModuleVideoRecorder';
const MAX_DAILY_RECEIVED_COUNT = 1;

/** The kinds of recording, each with the seconds between which it can be shared. */
const MANUAL = { recordType: '1', minRecordTime: 3, maxRecordTime: 300 };
/**
 * Ten recorded seconds are enough to share a manual recording, but not an automatic one.
 */
const AUTOMATIC = { recordType: '2', minRecordTime: 15, maxRecordTime: 300 };

/** Drives the host's screen recorder, and pays for one shared recording a day. */
export class ChannelModuleVideoRecorder extends ChannelModuleBase {
  /** The player's switch in the settings. */
  bEnabledFromSetting = this.readRecord(RECORD_KEY, { bEnabledFromSetting: true }).bEnabledFromSetting;
  /** Off, a recording whose sharing failed can be shared again. */
  resetRecordingStatusAfterSharingFailure = true;
  /**
   * Lives in the same record as the player's switch, which is why saveRecord writes both together.
   */
  private readonly today = countOfToday(this.readRecord(RECORD_KEY, NO_REWARDS));
  private recordStatus = RECORD_STATUS.PRE_RECORD;
  private kind = MANUAL;
  /** The host records, and has not paused. */
  private bRecordVideo = false;
  /** Whole seconds recorded. */
  private lastRecordVideoTime = 0;
  /** A start came while recording, so the answer to the stop starts again. */
  private bRestartFlag = false;
  /**
   * Holds back the tip of finish. Each start sets it, and a stop sets it to its own bQuiet.
   */
  private bNotTip = true;
  private autoStopTimer?: Timer;

  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_RECORD_GAME_VIDEO_RESULT]: result => this.onMsgRecordResult(result),
      [BaseMsg.SDK_SHARE_VIDEO_RESULT]: ({ bSuccessful }) => this.onMsgShareVideoResult(bSuccessful),
    });
    // Runs on whether or not anything is recorded; countSecond itself ignores the idle seconds.
    Timer.callLoop(1, () => this.countSecond(), true);
  }

  static get inst(): ChannelModuleVideoRecorder | undefined {
    return ChannelModuleVideoRecorder.withId('video_recorder');
  }

  isCopOpenVideoRecord(): boolean {
    return ChannelManager.channelInfo.isSupportRecordShare && CopManager.getBooleanValue('b_video_recorder_enabled');
  }

  /** Whether the settings offer the switch. */
  isOpenVideoRecord(): boolean {
    return this.isCopOpenVideoRecord();
  }

  /**
   * Adds the player's switch to the host's support and the configured one. Starting, stopping and
   * sharing all depend on it.
   */
  isSupportRecord(): boolean {
    return this.isCopOpenVideoRecord() && this.bEnabledFromSetting;
  }

  getRecordStatus(): RECORD_STATUS {
    return this.recordStatus;
  }

  canShare(): boolean {
    return this.isSupportRecord() && this.recordStatus === RECORD_STATUS.RECORD_FINISH && this.isLongEnough();
  }

  saveRecord(): void {
    this.writeRecord(RECORD_KEY, { bEnabledFromSetting: this.bEnabledFromSetting, ...this.today });
  }

  startRecordGameVideo(durationTime = 120, bAutomatic = false): void {
    if (!this.isSupportRecord()) return;
    this.bNotTip = true;
    // The timer of an earlier recording would otherwise cut the new one short.
    this.autoStopTimer?.stop();
    this.kind = bAutomatic ? AUTOMATIC : MANUAL;
    // Only manual recordings get this timer. It runs from the request, while countSecond counts
    // just the seconds really recorded.
    if (!bAutomatic) this.autoStopTimer = Timer.callLater(MANUAL.maxRecordTime, () => this.stopRecordGameVideo());

    if (this.recordStatus === RECORD_STATUS.RECORDING) {
      // The status stays RECORDING until the host answers the stop; onStopped then sends the
      // start, using the kind already set above.
      this.bRestartFlag = true;
      SdkBridgeTavoSDKV7.recordGameVideo('stop');
    } else {
      SdkBridgeTavoSDKV7.recordGameVideo('start', true, durationTime, this.kind.recordType);
    }
  }

  stopRecordGameVideo(bQuiet = true): void {
    // With the player's switch off this does nothing, so a running recording has to be stopped
    // before the switch is turned off.
    if (!this.isSupportRecord()) return;
    this.autoStopTimer?.stop();
    this.bNotTip = bQuiet;
    SdkBridgeTavoSDKV7.recordGameVideo('stop');
  }

  shareGameVideo(): void {
    if (this.isSupportRecord()) SdkBridgeTavoSDKV7.shareGameVideo();
  }

  protected override slotRefusal(): string | undefined {
    // Checked first, so the player's own choice is the reason given even where the host has no
    // support either.
    if (!this.bEnabledFromSetting) return '用户关闭';
    return this.isCopOpenVideoRecord() ? undefined : '渠道不支持/COP关闭';
  }

  private isLongEnough(): boolean {
    return this.lastRecordVideoTime >= this.kind.minRecordTime;
  }

  private countSecond(): void {
    // A pause clears bRecordVideo but leaves the status at RECORDING, so the count stands still
    // and goes on after a resume.
    if (!this.bRecordVideo || this.recordStatus !== RECORD_STATUS.RECORDING) return;
    this.lastRecordVideoTime += 1;
    if (this.lastRecordVideoTime >= this.kind.maxRecordTime) this.stopRecordGameVideo();
  }

  private setRecordStatus(status: RECORD_STATUS): void {
    const originStatus = this.recordStatus;
    this.recordStatus = status;
    // Setting the same status again sends no message.
    if (status !== originStatus) MsgHandler.sendMsg(BaseMsg.VIDEO_RECORDER_STATUS_CHANGED, { status, originStatus });
  }

  private onMsgRecordResult({ bSuccessful, action, msg }: Payload<'SDK_RECORD_GAME_VIDEO_RESULT'>): void {
    // A successful pause or stop clears the flag, and so does any failure.
    this.bRecordVideo = bSuccessful && (action === 'start' || action === 'resume');
    if (!bSuccessful) {
      // Without this, a later stop would start a recording that nobody asked for.
      this.bRestartFlag = false;
      // Only a failed stop passes on the host's message; other failures end without a tip.
      this.finish(RECORD_STATUS.PRE_RECORD, action === 'stop' ? textOf(msg) : '');
    } else if (action === 'start') {
      // Reset on start but not on resume, so the parts around a pause add up.
      this.lastRecordVideoTime = 0;
      this.setRecordStatus(RECORD_STATUS.RECORDING);
    } else if (action === 'stop') {
      this.onStopped();
    }
  }

  private onStopped(): void {
    if (this.bRestartFlag) {
      this.bRestartFlag = false;
      // Skips finish, which would stop the timer that startRecordGameVideo has just set for the
      // new recording. The length of the old one no longer matters.
      this.setRecordStatus(RECORD_STATUS.PRE_RECORD);
      SdkBridgeTavoSDKV7.recordGameVideo('start', true, null, this.kind.recordType);
    } else if (this.isLongEnough()) {
      this.finish(RECORD_STATUS.RECORD_FINISH);
    } else {
      this.finish(RECORD_STATUS.PRE_RECORD, `录屏时间不足${this.kind.minRecordTime}秒，请重新录制！`);
    }
  }

  /** The host may end a recording by itself. A later stop of ours would then fail, and take the recording with it. */
  private finish(status: RECORD_STATUS, tip = ''): void {
    this.autoStopTimer?.stop();
    if (tip && !this.bNotTip) FrameworkAdapter.TipManager_showMsgTip(tip);
    this.setRecordStatus(status);
  }

  private onMsgShareVideoResult(bSuccessful: boolean): void {
    FrameworkAdapter.TipManager_showMsgTip(bSuccessful ? '录屏分享成功' : '录屏分享失败');
    // With the reset switched off, a failed share stays at RECORD_FINISH, so canShare can still
    // hold.
    if (bSuccessful || this.resetRecordingStatusAfterSharingFailure) this.setRecordStatus(RECORD_STATUS.PRE_RECORD);
    if (!bSuccessful) return;
    // The first success of the day finds a count of 0 and pays; the next finds 1 and is only
    // logged.
    if (this.today.dailyReceivedCount >= MAX_DAILY_RECEIVED_COUNT) {
      log.log('ChannelModuleVideoRecorder.onMsgShareVideoResult successful, 今日已领取奖励，跳过');
      return;
    }
    this.grantRewards(FrameworkAdapter.ITEM_CHANGE_REASON_VIDEO_RECORDER);
    this.today.dailyReceivedCount += 1;
    this.saveRecord();
  }
}
