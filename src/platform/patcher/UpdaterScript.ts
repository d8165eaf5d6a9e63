/*
 * Brings a native game from its packaged level to the newest patch its channel lists, and tells a
 * UI callback about each stage. The packaged description comes first, then PatchStore drops what
 * belongs to another package, then the signed list is fetched and the newer patches are downloaded
 * and applied one at a time. Success and failure both end in startGame, which acts once and either
 * restarts the director or sends ENTER_NEXT_SCENE. Fields such as patchs and bNeedRestart carry
 * the state between the asynchronous steps, so an instance serves a single run.
 */
import { strFromU8 } from 'fflate';
import { director } from '@/engine/director';
import { Node } from '@/engine/Node';
import { type FileSystem, type HttpResponse, world } from '@/engine/world';
import { buildSettings } from '@/foundation/buildSettings';
import { time } from '@/foundation/helpers/clock';
import { random } from '@/foundation/helpers/random';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';
import { TaskManager } from '@/foundation/tasks/TaskManager';
import { PatchStore } from './PatchStore';
import {
  archiveFolder,
  isSignedBy,
  listAddress,
  PACKAGED_DESCRIPTION,
  type Patch,
  type PatchInfo,
  readPatchInfo,
} from './patchInfo';
import { PATCH_FILE_NAME_KEY } from './patchSource';

/**
 * A run that finds nothing newer goes from GET_VERSION_SUCCESS straight to startGame, without any
 * DOWNLOAD message. ENTER_NEXT_SCENE is not sent when the run ends in a restart.
 */
export enum UPDATER_UI_MSG {
  /**
   * The text lacks the _START of its key, which matters to whoever compares the plain text.
   */
  GET_VERSION_START = 'UPDATER_UI_MSG_GET_VERSION',
  GET_VERSION_SUCCESS = 'UPDATER_UI_MSG_GET_VERSION_SUCCESS',
  GET_VERSION_ERROR = 'UPDATER_UI_MSG_GET_VERSION_ERROR',
  DOWNLOAD_START = 'UPDATER_UI_MSG_DOWNLOAD_START',
  DOWNLOAD_PROGRESS = 'UPDATER_UI_MSG_DOWNLOAD_PROGRESS',
  DOWNLOAD_SUCCESS = 'UPDATER_UI_MSG_DOWNLOAD_SUCCESS',
  DOWNLOAD_ERROR = 'UPDATER_UI_MSG_DOWNLOAD_ERROR',
  ENTER_NEXT_SCENE = 'UPDATER_UI_MSG_ENTER_NEXT_SCENE',
}

export interface DownloadProgress {
  /** Shares of the current patch, from 0 to 1. */
  bytePercent: number;
  /**
   * Carries the same value as bytePercent, since progress is known only per archive.
   */
  filePercent: number;
  patchCount: number;
  /**
   * Counts from 0, so the last patch has patchCount - 1.
   */
  patchIdx: number;
  totalSize: number;
  /** The share of all patches of this run, weighed by their sizes. */
  totalPercent: number;
}

export interface DownloadError {
  /**
   * The folder of the archives, not the address of the one that failed.
   */
  url: string;
  /**
   * ERROR_UPDATING means that no usable response came. ERROR_DECOMPRESS covers every failure to
   * apply an archive that did arrive, a wrong digest included.
   */
  code: 'ERROR_UPDATING' | 'ERROR_DECOMPRESS';
}

type UiData = Partial<DownloadProgress & DownloadError>;

/** Seconds for the patch list, and for one archive. */
const TIMEOUT = 5;
const ARCHIVE_TIMEOUT = 300;

/**
 * Null stands for a missing response as well as for a status outside 200 to 206, so callers have
 * one failure to check.
 */
const bodyOf = (response: HttpResponse | null) =>
  response && response.status >= 200 && response.status <= 206 ? response.bytes : null;
const sizeOf = (patches: Patch[]) => patches.reduce((sum, patch) => sum + patch.size, 0);

function logBanner(text: string): void {
  for (const line of ['-'.repeat(25), text, '-'.repeat(25)]) log.log(line);
}

/** Brings an installed game up to the newest patch of its channel. Whatever fails, the game starts with what it has. */
export class UpdaterScript {
  /** The description with which the last run ended. */
  static patchInfo?: PatchInfo;

  /**
   * Timers and simulated tasks are tied to this node.
   */
  protected readonly nodeRoot = new Node('UpdaterScript');
  /** The description in use: the packaged one, until the service's list is taken. */
  private patchInfo?: PatchInfo;
  /**
   * The patches still to apply, in the order of the list. Empty until a list is accepted, and it
   * stays empty in a simulated run.
   */
  private patchs: Patch[] = [];
  /**
   * Set after a reset that was recorded and after each applied patch. Only startGame reads it to
   * choose how the run ends.
   */
  private bNeedRestart = false;
  private bGameStarted = false;
  /**
   * Set again when the list is requested, so the measured time includes fetching the list.
   */
  private startDownloadTime = time();
  private usedDownloadTime?: number;
  /**
   * Aborts the latest request. Each new request replaces it.
   */
  private abortRequest?: () => void;

  constructor(
    parent: Node,
    private readonly onUiMsg: (message: UPDATER_UI_MSG, data?: UiData) => void,
    private readonly publicKey = buildSettings.patchPublicKey,
  ) {
    parent.addChild(this.nodeRoot);
  }

  startUpdate(): void {
    const files = world.fileSystem;
    if (world.platform.isNative && files?.exists(PACKAGED_DESCRIPTION)) {
      log.log('发现patch_info.json，准备更新');
      this.prepareUpdate(files);
    } else {
      log.log('patch_info.json未找到，直接进入游戏');
      this.startGame();
    }
  }

  /** Goes through the messages of a run without downloading anything. The times are milliseconds. */
  simulateUpdate(shortest = 500, longest = 1000): void {
    // Draws a new duration at each call: 500 to 1000 milliseconds become 0.5 to 1 second.
    const seconds = () => random(shortest, longest) / 1000;
    const count = random(3, 5);
    const tasks = new TaskManager('模拟Updater');
    this.sendUiMsg(UPDATER_UI_MSG.GET_VERSION_START);
    tasks.delayTime(seconds(), this.nodeRoot);
    for (let index = 0; index < count; index++)
      tasks.addCall(done => this.simulatePatch(index, count, seconds(), done));
    tasks.addCall(done => {
      this.sendUiMsg(UPDATER_UI_MSG.DOWNLOAD_SUCCESS);
      Timer.callLater(seconds(), done, this.nodeRoot);
    });
    tasks.start(() => this.sendUiMsg(UPDATER_UI_MSG.ENTER_NEXT_SCENE), this.nodeRoot);
  }

  getTotalSize(): number {
    return sizeOf(this.patchs);
  }

  getTotalFileCount(): number {
    return this.patchs.length;
  }

  /**
   * Runs on until endDownload fixes the value, and then stays the same.
   */
  getUsedTime(): number {
    return this.usedDownloadTime ?? time() - this.startDownloadTime;
  }

  /** For a patcher that shows itself. It runs before the list is asked for. */
  protected buildUi(): void {}

  private prepareUpdate(files: FileSystem): void {
    const packaged = readPatchInfo(files.read(PACKAGED_DESCRIPTION));
    if (!packaged) {
      log.log('[warn] [warn] patch_info.json 加载失败，直接进入游戏。');
      this.startGame();
      return;
    }
    this.patchInfo = packaged;
    const store = new PatchStore(files, packaged);
    try {
      // The reset removes the whole patch folder, so the folder has to be created after it, not
      // before.
      this.resetIfForeign(store);
      files.makeDirectory(store.folder);
    } catch (error) {
      log.log('patchPath create faild!', store.folder, error);
      this.startGame();
      return;
    }
    this.buildUi();
    this.checkNewVersion(store, packaged);
  }

  /**
   * After a successful reset the run goes on to look for patches, and the restart waits for
   * startGame. When the error is thrown, bNeedRestart is false, so the game goes on without a
   * restart.
   */
  private resetIfForeign(store: PatchStore): void {
    const reason = store.reasonToReset();
    if (!reason) return;
    logBanner('-----  resetPatch   -----');
    log.log('resetTip', reason);
    store.resetPatch();
    // Where the keys did not stick, every restart would ask for another.
    this.bNeedRestart = !store.reasonToReset();
    if (!this.bNeedRestart) throw new Error('The patch level could not be recorded');
  }

  private checkNewVersion(store: PatchStore, packaged: PatchInfo): void {
    const url = listAddress(packaged, world.storage.getItem(PATCH_FILE_NAME_KEY) || 'patch_info.json');
    // Every failure around the list ends here: log, tell the UI, then start with what is
    // installed.
    const fail = (...reason: [string, unknown?]) => {
      log.log(...reason);
      this.sendUiMsg(UPDATER_UI_MSG.GET_VERSION_ERROR);
      this.startGame();
    };
    const failNetwork = () => fail('[warn] vUpdateScene.checkNewVersion network faild.');
    this.startDownloadTime = time();
    this.sendUiMsg(UPDATER_UI_MSG.GET_VERSION_START);
    log.log('patchInfoUrl', url);

    // Runs beside the request's own timeout of the same length. If no callback has come after 5
    // seconds, startGame opens the game and aborts the request.
    const timeout = Timer.callLater(TIMEOUT, failNetwork, this.nodeRoot);
    this.abortRequest = world.http({ url, timeoutSeconds: TIMEOUT }, (_error, response) => {
      timeout.stop();
      const body = bodyOf(response);
      const list = readPatchInfo(body);
      // The list is used only after three checks in turn: a body arrived, it has the right shape,
      // and its signature matches the raw body. The parsed list can't serve for the last check,
      // because parsing changes fields.
      if (!body) failNetwork();
      else if (!list) fail('[warn] UpdaterScript.checkNewVersion remote patch_info parse faild!', strFromU8(body));
      else if (!isSignedBy(this.publicKey, body)) fail('[warn] UpdaterScript.checkNewVersion bad signature!', url);
      else this.onPatchInfoDownloadSuccess(store, list);
    });
  }

  private onPatchInfoDownloadSuccess(store: PatchStore, list: PatchInfo): void {
    this.sendUiMsg(UPDATER_UI_MSG.GET_VERSION_SUCCESS);
    // With local level 12 and a list at 10, the packaged description stays in use and patchs stays
    // empty, so the game starts below. Equal levels do take the list.
    if (store.localPid > list.P_ID) {
      log.log('[warn] local version is higher than remote version');
      log.log('[warn] stop update!');
    } else {
      this.patchInfo = list;
      // With local level 10, a list of 9, 10, 11 and 12 leaves 11 and 12.
      this.patchs = list.PATCH_LIST.filter(patch => patch.pid > store.localPid);
    }
    if (this.patchs.length === 0) {
      this.startGame();
      return;
    }
    for (const patch of this.patchs) log.log('ADD PATCH ->', patch.pid);
    this.sendUiMsg(UPDATER_UI_MSG.DOWNLOAD_START);
    this.downloadPatchByIndexed(store, archiveFolder(list), 0);
  }

  /**
   * Handles one patch. onPatchDownloadSuccess calls it again for the next index, so an archive is
   * requested only once the one before it is applied. PatchStore relies on that, as it numbers
   * folders by the count already applied.
   */
  private downloadPatchByIndexed(store: PatchStore, folder: string, patchIdx: number): void {
    const patch = this.patchs[patchIdx];
    const url = `${folder}${patch.pid}.zip`;
    const onProgress = (share: number) => this.sendProgress(share, patchIdx, this.patchs.length);
    log.log('packageUrl', url);

    this.abortRequest = world.http({ url, timeoutSeconds: ARCHIVE_TIMEOUT, onProgress }, (_error, response) => {
      const archive = bodyOf(response);
      const code = archive ? 'ERROR_DECOMPRESS' : 'ERROR_UPDATING';
      // A failure ends the run and skips the remaining patches, but keeps those already applied.
      // If the second of three fails, the first still counts and the game restarts with it.
      if (archive && this.tryApply(store, patch, archive)) this.onPatchDownloadSuccess(store, folder, patchIdx);
      else this.endDownload(UPDATER_UI_MSG.DOWNLOAD_ERROR, { url: folder, code });
    });
  }

  private onPatchDownloadSuccess(store: PatchStore, folder: string, patchIdx: number): void {
    // Set per patch rather than at the end, so that a later failure still leads to a restart.
    this.bNeedRestart = true;
    this.sendProgress(1, patchIdx, this.patchs.length);
    if (patchIdx + 1 < this.patchs.length) this.downloadPatchByIndexed(store, folder, patchIdx + 1);
    else this.endDownload(UPDATER_UI_MSG.DOWNLOAD_SUCCESS);
  }

  /**
   * Turns whatever apply throws into false, so the request's callback can still report the error
   * and start the game.
   */
  private tryApply(store: PatchStore, patch: Patch, archive: Uint8Array): boolean {
    try {
      store.apply(patch, archive);
      return true;
    } catch (error) {
      log.warn('UpdaterScript: patch %d was not applied', patch.pid, error);
      return false;
    }
  }

  private endDownload(message: UPDATER_UI_MSG, error?: DownloadError): void {
    // Fixed before the message goes out, so a listener that calls getUsedTime reads the final
    // value.
    this.usedDownloadTime = time() - this.startDownloadTime;
    this.sendUiMsg(message, error);
    this.startGame();
  }

  private simulatePatch(patchIdx: number, patchCount: number, duration: number, done: () => void): void {
    let elapsed = 0;
    const advance = (timer: Timer) => {
      elapsed += timer.deltaTime;
      // The last tick usually overshoots the duration, so the share is capped at 1. That tick
      // reports 1 before done lets the next task begin.
      this.sendProgress(Math.min(elapsed / duration, 1), patchIdx, patchCount);
      if (elapsed < duration) return;
      timer.stop();
      done();
    };
    Timer.callLoop(1 / 60, advance, this.nodeRoot);
  }

  private sendProgress(share: number, patchIdx: number, patchCount: number): void {
    this.sendUiMsg(UPDATER_UI_MSG.DOWNLOAD_PROGRESS, this.createProgressMsg(share, patchIdx, patchCount));
  }

  /**
   * Weighs progress by size. With sizes 100 and 300, half of the second patch gives (100 + 0.5 *
   * 300) / 400 = 0.625. When the list gives no sizes, or in a simulated run, the total is 0 and
   * totalPercent stays 0 instead of dividing by zero.
   */
  private createProgressMsg(share: number, patchIdx: number, patchCount: number): DownloadProgress {
    const totalSize = this.getTotalSize();
    const sizeDone = sizeOf(this.patchs.slice(0, patchIdx)) + share * (this.patchs[patchIdx]?.size ?? 0);
    const totalPercent = totalSize > 0 ? sizeDone / totalSize : 0;
    return { bytePercent: share, filePercent: share, patchCount, patchIdx, totalSize, totalPercent };
  }

  private startGame(): void {
    if (this.bGameStarted) {
      log.log('[warn] vUpdataerSceneBase.startGame already started!');
      return;
    }
    // Set before the abort, so that if aborting calls the request's callback, a second startGame
    // returns early.
    this.bGameStarted = true;
    UpdaterScript.patchInfo = this.patchInfo;
    // Matters when the timer gave up on the list while its request was still open.
    this.abortRequest?.();
    logBanner(this.bNeedRestart ? '-----  restarting   -----' : '-----   startGame   -----');
    if (this.bNeedRestart) director.restart();
    else this.sendUiMsg(UPDATER_UI_MSG.ENTER_NEXT_SCENE);
  }

  /**
   * A listener that throws is logged and otherwise ignored, since an exception here would keep the
   * run from reaching startGame.
   */
  private sendUiMsg(message: UPDATER_UI_MSG, data?: UiData): void {
    try {
      this.onUiMsg(message, data);
    } catch (error) {
      log.error(`sendUiMsg error:${message}`, error);
    }
  }
}
