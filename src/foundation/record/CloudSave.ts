import * as v from 'valibot';
import { GROWTH_LIMIT } from '@/contract/limits';
import { isSaveRecord, type SaveRecord } from '@/contract/saveRecord';
import { ordinal } from '@/contract/shapes';
import { buildSettings } from '@/foundation/buildSettings';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { formatTime } from '@/foundation/helpers/calendar';
import { secondsSince, time } from '@/foundation/helpers/clock';
import { isMap, isPresent, parseJson } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler, type Payload } from '@/foundation/MsgHandler';
import { GameManager } from '@/foundation/managers/GameManager';
import { upperLayers } from '@/foundation/upperLayers';
import { emptySaveRecord, peekField } from './SaveRecord';
import { TimeVersion } from './TimeVersion';

export enum UPLOAD_STATE {
  none = 0,
  success = 1,
  fail = 2,
}

/** The side of the exchange that is on the device. */
interface LocalSave {
  readonly record: SaveRecord;
  replaceRecord(record: SaveRecord): void;
  write(): boolean;
}

/**
 * What becomes of a copy from the cloud:
 * - `taken`: it has the higher level, and is the record now.
 * - `poorer`: it has no higher level.
 * - `forsaken`: it has the higher level, but is from before a reset.
 * - `void`: it holds no record.
 * - `newer`: a later version wrote it.
 */
type Fate = 'taken' | 'poorer' | 'forsaken' | 'void' | 'newer';

const RESET_KEY = 'resetTime';
/** Later than any copy. */
const UNKNOWN_TIME = Number.MAX_SAFE_INTEGER;
/** By how much the host's word may lag behind a right clock: it was on its way, perhaps while the player reset the game. */
const LONGEST_LAG_MS = 60_000;
/** A host may never answer. Whoever logs in later than this, in seconds, does so for another reason than the upload. */
const LONGEST_LOGIN = 300;
/** The device may have slept since the question, and another have saved meanwhile. */
const LONGEST_QUESTION = 60;
const CLOUD_FAILURE_EVENT = 99998;
const UNREADABLE_COPY = '2';
const UPLOAD_THREW = '3';
const OLD_BUILD_TEXT = '当前您的【游戏版本】低于【云存档游戏版本】,【云存档功能】无法正常使用，请更新至最新版本！';
const FORSAKEN_TEXT = '云存档中的角色等级更高，\n覆盖后将无法恢复！';

/** Uploads the save record when the player asks, and chooses between it and a copy from the cloud. */
export class CloudSave {
  /** Seconds from a sent upload, or a push by the host, to the next upload. */
  readonly manualUploadSuccessCd = 300;
  /** Seconds from a failed upload to the next. */
  readonly manualUploadFailCd = 10;
  bUserIsLogin = false;
  lastUploadState = UPLOAD_STATE.none;
  lastUploadCloudTime = 0;
  /** Since when a login that is to end in an upload has been under way. */
  private loginForUploadTime = -Infinity;
  /** The same for the question for the cloud's copy, which it also names. */
  private questionTime = -Infinity;
  /** The copy that the player lets go, although its level is higher. */
  private abandonedCopy = '';

  constructor(private readonly local: LocalSave) {}

  /**
   * The player starts over, so no copy from before may bring the old game back. The note lies in the record itself:
   * both are stored at once, or neither.
   */
  forsakeCopies(): void {
    this.local.record.MAIN[RESET_KEY] = Math.max(this.resetTime, timeOf(this.local.record) ?? UNKNOWN_TIME);
  }

  /** A reset while only the device's date was known counts from the moment at which the host next tells the time. */
  settleReset(now: number): void {
    if (this.resetTime > now + LONGEST_LAG_MS) this.local.record.MAIN[RESET_KEY] = now;
  }

  manualUpload(): void {
    if (upperLayers().supportsCloudSave() && !this.bUserIsLogin) {
      const text = '检测到您还没有登录,登录后可使用云存档手动上传';
      this.loginForUploadTime = -Infinity;
      FrameworkAdapter.TipManager_alertPrompt2('提示', text, '暂不登录', '登录', undefined, () => {
        this.loginForUploadTime = time();
        upperLayers().userLogin();
      });
      return;
    }
    const wait = this.secondsUntilNextUpload();
    if (wait >= 0) {
      FrameworkAdapter.TipManager_showMsgTip(`请${formatTime(wait, '%M分%S秒')}后再尝试`);
      return;
    }
    this.askForCopy();
  }

  /** Hosts answer late and twice, so only what repeats the latest question counts. Some repeat nothing at all. */
  onCloudCopy({ bSuccess, storage, userData }: Payload<'SDK_GET_USER_CLOUD_STORAGE_REAULT'>): void {
    const question = this.questionTime;
    if (question === -Infinity || `${userData || question}` !== `${question}`) return;

    this.questionTime = -Infinity;
    if (!bSuccess || secondsSince(question) > LONGEST_QUESTION) {
      this.failUpload();
      return;
    }
    this.setUploadState(UPLOAD_STATE.none);
    this.choose(storage, fate => {
      if (fate === 'taken') this.loadRecord(true);
      else if (fate === 'forsaken' && storage !== this.abandonedCopy) this.askToAbandon(storage);
      else if (fate !== 'newer') this.upload();
    });
  }

  setUserCloudStorageResult({ bSuccess, userData }: Payload<'SDK_SET_USER_CLOUD_STORAGE_REAULT'>): void {
    const request = parseJson(userData ?? '');
    if (!isMap(request) || !request.bManual) return;
    if (bSuccess) FrameworkAdapter.TipManager_showMsgTip('上传云存档成功，云存档将为您保存30天。');
    else this.failUpload();
  }

  onMsgSdkUserLoginResult({ bSuccessful }: Payload<'SDK_USER_LOGIN_RESULT'>): void {
    // Whoever logs in during the question may have another copy.
    const isForUpload =
      secondsSince(this.loginForUploadTime) <= LONGEST_LOGIN || secondsSince(this.questionTime) <= LONGEST_QUESTION;
    this.loginForUploadTime = -Infinity;
    this.bUserIsLogin = bSuccessful;
    FrameworkAdapter.TipManager_showMsgTip(bSuccessful ? '登录成功' : '登录失败');
    if (bSuccessful && isForUpload) this.askForCopy();
  }

  /** The host pushed a copy. Managers that have yet to load will find the record that was kept. */
  onSdkCoverLocalStorage(push: Payload<'SDK_COVER_LOCAL_STORAGE_RESULT'>): void {
    try {
      this.choose(push.data, fate => {
        if ((fate === 'taken' || fate === 'poorer') && GameManager.bLoaded) this.loadRecord(fate === 'taken');
      });
    } catch (error) {
      log.error('---》》》覆盖本地存档失败 ', error);
    }
  }

  /** Keeps the record with the higher hero level. */
  choose(text: string | undefined, next: (fate: Fate) => void): void {
    const copy = parseJson(text ?? '');
    if (!checkCloudRecordVersionId(copy)) {
      FrameworkAdapter.TipManager_alertPrompt('提示', OLD_BUILD_TEXT, '继续游戏', () => next('newer'));
      return;
    }
    const record = asSaveRecord(copy);
    if (record) {
      next(this.keepHigherLevel(record));
      return;
    }
    if (text) {
      upperLayers().reportEvent(CLOUD_FAILURE_EVENT, UNREADABLE_COPY);
      log.error('云存档解析失败！');
    } else {
      log.info('云存档为空！');
    }
    next('void');
  }

  /** The cloud may hold the account's progress from another device, so each upload begins with a look at it. */
  private askForCopy(): void {
    this.setUploadState(UPLOAD_STATE.success);
    this.questionTime = time();
    upperLayers().requestCloudSave(`${this.questionTime}`);
  }

  private askToAbandon(copy: string): void {
    FrameworkAdapter.TipManager_alertPrompt2('提示', FORSAKEN_TEXT, '暂不上传', '覆盖', undefined, () => {
      this.abandonedCopy = copy;
      // By now he may have logged in elsewhere.
      this.askForCopy();
    });
  }

  private upload(): void {
    this.setUploadState(UPLOAD_STATE.success);
    this.local.write();
    try {
      upperLayers().uploadCloudSave(JSON.stringify(this.local.record), { bManual: true });
    } catch {
      upperLayers().reportEvent(CLOUD_FAILURE_EVENT, UPLOAD_THREW);
      this.failUpload();
    }
  }

  /** Before any reset, less than the time of any copy. */
  private get resetTime(): number {
    const time = this.local.record.MAIN[RESET_KEY];
    return typeof time === 'number' ? time : -1;
  }

  private isForsaken(copy: SaveRecord): boolean {
    return (timeOf(copy) ?? 0) <= this.resetTime;
  }

  private keepHigherLevel(copy: SaveRecord): Fate {
    const localLevel = heroLevelOf(this.local.record);
    const cloudLevel = heroLevelOf(copy);
    log.info('游戏版本验证通过！');
    if (localLevel >= cloudLevel) {
      log.info(`使用本地存档：${localLevel}-${cloudLevel}`);
      return 'poorer';
    }
    if (this.isForsaken(copy)) {
      log.info('云存档早于存档重置，使用本地存档！');
      return 'forsaken';
    }
    log.log(`使用云存档：${localLevel}-${cloudLevel}`);
    this.local.replaceRecord(copy);
    return 'taken';
  }

  private loadRecord(isReplaced: boolean): void {
    // Or the next guide to end would write this device's tutorial over the copy's.
    if (isReplaced) upperLayers().reloadGuide();
    GameManager.loadAllManagers();
    FrameworkAdapter.TipManager_showMsgTip('存档加载成功！');
    this.setUploadState(UPLOAD_STATE.success);
    MsgHandler.sendMsg(MESSAGE.MSG_UPDATE_SELFDATA);
    if (isReplaced) upperLayers().renewMainScreen();
  }

  private failUpload(): void {
    FrameworkAdapter.TipManager_showMsgTip('上传云存档失败!');
    this.setUploadState(UPLOAD_STATE.fail);
  }

  private setUploadState(state: UPLOAD_STATE): void {
    this.lastUploadState = state;
    this.lastUploadCloudTime = time();
  }

  /** Below 0 when an upload is allowed. */
  private secondsUntilNextUpload(): number {
    if (this.lastUploadState === UPLOAD_STATE.none) return -1;
    const spacing = this.lastUploadState === UPLOAD_STATE.fail ? this.manualUploadFailCd : this.manualUploadSuccessCd;
    return spacing - secondsSince(this.lastUploadCloudTime);
  }
}

/** A map without entries, such as `{}`, stands for a record in which nothing was saved yet. */
function asSaveRecord(copy: unknown): SaveRecord | undefined {
  if (isMap(copy) && !isPresent(copy.MAIN)) return emptySaveRecord();
  return isSaveRecord(copy) ? copy : undefined;
}

/**
 * When a record was last played, by the host's clock. Nothing where the host went by the device's date, which may be
 * wrong. Builds that didn't note it are older than any reset.
 */
function timeOf(record: SaveRecord): number | undefined {
  if (peekField(record, 'mgrGameTimer', 'bDeviceTime') === true) return undefined;
  const time = peekField(record, 'mgrGameTimer', 'lastTime');
  return typeof time === 'number' ? time : 0;
}

/** 0 without a level that a hero can have. */
function heroLevelOf(record: SaveRecord): number {
  const level = peekField(record, 'mgrRole', 'level');
  return v.is(ordinal, level) && level <= GROWTH_LIMIT.roleLevel ? level : 0;
}

/**
 * False for a copy that a later version wrote, as far as both commits are known. Its `gameVersion` can't tell: it may be
 * the time of a mere build or file.
 */
function checkCloudRecordVersionId(copy: unknown): boolean {
  const commitTime = peekField(copy, 'mgrAnnouncement', 'commitTime');
  if (!commitTime || !buildSettings.isCommitKnown) return true;
  return typeof commitTime === 'string' && compareVersionId(commitTime, TimeVersion.time);
}

/** Whether this version is at least as late as the cloud's. False when either text is no time. */
function compareVersionId(cloudTime: string, buildTime: string): boolean {
  const instantOf = (text: string) => {
    return Date.parse(
      text
        .replace(/[年月]/g, '/')
        .replace(/[日秒]/g, '')
        .replace('-', ' ')
        .replace(/[时分]/g, ':'),
    );
  };
  return instantOf(buildTime) >= instantOf(cloudTime);
}
