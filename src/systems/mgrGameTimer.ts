import { world } from '@/engine/world';
import { BaseMsg } from '@/foundation/BaseMsg';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { peekField } from '@/foundation/record/SaveRecord';
import { Storage } from '@/foundation/Storage';
import { Timer } from '@/foundation/Timer';
import { NativeBridge } from '@/platform/NativeBridge';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;
const FIRST_MORNING_MS = 8 * HOUR_MS;
const LONGEST_OFFSET_MS = 50 * 365 * DAY_MS;
/** When the device's date gains this much on its running time, it has slept or its clock was set. */
const SUSPICIOUS_LEAP_MS = 5000;
/** How long a host may take to tell the time. */
const PATIENCE_SECONDS = 10;
/** A host that seems to tell an earlier time counts in seconds, or sends a date as a text. */
const EARLIEST_MS = Date.UTC(2020, 0);
/** No date lies beyond it. */
const END_OF_TIME_MS = 8.64e15;

const newRecord = () => ({ gameUsedTime: FIRST_MORNING_MS, offsetTime: 0, lastTime: 0, bDeviceTime: false });
const isMoment = (time: number) => time > EARLIEST_MS && time < END_OF_TIME_MS;

/** The corrected clock behind every daily rule and cooldown, and the in-game calendar. */
export class mgrGameTimer extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrGameTimer';

  private static readonly gameStartTime = new Date(2023, 0, 1).getTime();
  private static saved = newRecord();
  private static serverTime = 0;
  /** The device's date and running time when `serverTime` was last right. */
  private static deviceTime = 0;
  private static runningTime = 0;
  /** Whose word the clock goes by. A launch goes on from the record, until a host answers or is given up. */
  private static source: 'record' | 'host' | 'device' = 'record';
  /** Whether the host itself had only the device's date to go by. */
  private static bDeviceTime = false;
  /** The running time at which the first answer is given up. */
  private static patienceEnd = 0;
  /** Asks again for as long as a leap is unanswered. */
  private static reminder?: Timer;
  private static readonly timeStopTags = new Set<unknown>();
  private static readonly fullScreenTags = new Set<unknown>();

  static override init(): void {
    super.init();
    this.saved = newRecord();
    this.bDeviceTime = false;
    this.setServerTime(world.clock.now());
    this.source = 'record';
    this.patienceEnd = Infinity;
    this.reminder = undefined;
    this.timeStopTags.clear();
    this.fullScreenTags.clear();
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    if (this.source === 'record' && isMoment(this.saved.lastTime)) {
      this.bDeviceTime = this.saved.bDeviceTime;
      this.setServerTime(this.saved.lastTime);
    }
    this.patienceEnd = world.clock.elapsed() + 1000 * PATIENCE_SECONDS;
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_CHECK_TIME_CHANGE_RESULT]: answer =>
        this.takeHostTime(1000 * Math.trunc(answer?.serverTime ?? 0), answer?.bDeviceTime ?? false),
    });
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    this.saved.gameUsedTime ||= FIRST_MORNING_MS;
    // The one stored number that may be negative.
    const offset = peekField(Storage.record, this.RECORD_KEY, 'offsetTime');
    this.saved.offsetTime = typeof offset === 'number' && Math.abs(offset) < LONGEST_OFFSET_MS ? offset : 0;
    this.saveRecord();
  }

  /** Asks for no write: the record goes out with the next change of another manager. */
  static override saveRecord(): void {
    Storage.setData(this.RECORD_KEY, this.saved);
  }

  /** The corrected clock, in seconds. */
  static getRealWorldTime(): number {
    this.catchUp();
    return (this.serverTime + this.saved.offsetTime) / 1000;
  }

  /** For cooldowns. A stamp far ahead was made on a wrong date, and must not hold until that date has come. */
  static secondsFrom(stamp: number): number {
    return Math.abs(this.getRealWorldTime() - stamp);
  }

  /** True just after the launch, while the clock may still be days behind. */
  static isAwaitingHost(): boolean {
    return this.source === 'record' && NativeBridge.hasHost() && world.clock.elapsed() < this.patienceEnd;
  }

  static syncRealWorldTime(): void {
    SdkBridgeTavoSDKV7.checkTimeChange();
  }

  /** Moves the corrected clock for testing. The offset is saved and outlives the host's answers. */
  static addServerTime(seconds: number): void {
    this.saved.offsetTime += seconds * 1000;
    this.saveRecord();
  }

  /** The moment on the in-game calendar, in seconds. Only `trySkipTime` moves it. */
  static now(): number {
    return (this.gameStartTime + this.saved.gameUsedTime) / 1000;
  }

  static trySkipTime(seconds: number): void {
    this.saved.gameUsedTime += seconds * 1000;
    this.saveRecord();
    MsgHandler.sendMsg(MESSAGE.MSG_GAME_TIME_UPDATE);
  }

  static getCurDayIndex(): number {
    return Math.floor(this.getCurDayIndexFloat());
  }

  static getCurDayIndexFloat(): number {
    return this.saved.gameUsedTime / DAY_MS + 1;
  }

  static getCurHour(): number {
    return (this.saved.gameUsedTime % DAY_MS) / HOUR_MS;
  }

  static setTimeStop(tag: unknown): void {
    if (this.timeStopTags.has(tag)) log.error('setTimeStop includes');
    this.timeStopTags.add(tag);
  }

  static unsetTimeStop(tag: unknown): void {
    if (!this.timeStopTags.delete(tag)) log.error('unsetTimeStop error');
  }

  static isTimeStop(): boolean {
    return this.timeStopTags.size > 0;
  }

  static setContentFullScreen(tag: unknown): void {
    if (this.fullScreenTags.has(tag)) log.error('setContentFullScreen includes');
    this.fullScreenTags.add(tag);
  }

  static unsetContentFullScreen(tag: unknown): void {
    if (!this.fullScreenTags.delete(tag)) log.error('unsetContentFullScreen error');
  }

  static isFullScreen(): boolean {
    return this.fullScreenTags.size > 0;
  }

  private static takeHostTime(time: number, bDeviceTime: boolean): void {
    if (!isMoment(time)) return;
    this.source = 'host';
    this.reminder?.stop();
    // An answer that was on its way while the device slept is stale: this notices the leap and asks anew.
    this.catchUp();
    this.bDeviceTime = bDeviceTime;
    this.setServerTime(time);
    if (!bDeviceTime) Storage.cloud.settleReset(time);
  }

  private static setServerTime(time: number): void {
    this.serverTime = time;
    this.saved.lastTime = time;
    this.saved.bDeviceTime = this.bDeviceTime;
    this.deviceTime = world.clock.now();
    this.runningTime = world.clock.elapsed();
  }

  /**
   * Adds the time that passed on the device, not that of frames: a hidden page draws none. The running time can't be
   * set back, but stands still while the device sleeps. A leap of the date may be that or a cheat, so the host decides.
   * Only where no host tells the time does it count at once.
   */
  private static catchUp(): void {
    if (this.source === 'record' && !this.isAwaitingHost()) {
      this.source = 'device';
      this.setServerTime(world.clock.now());
    }
    const ran = world.clock.elapsed() - this.runningTime;
    const leap = world.clock.now() - this.deviceTime - ran;
    const bLeapt = leap > SUSPICIOUS_LEAP_MS;
    this.setServerTime(this.serverTime + ran + (bLeapt && this.source === 'device' ? leap : 0));
    if (!bLeapt) return;
    this.syncRealWorldTime();
    this.reminder?.stop();
    if (this.source === 'host') this.reminder = Timer.callLoop(PATIENCE_SECONDS, () => this.syncRealWorldTime(), true);
  }
}
