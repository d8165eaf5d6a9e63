/*
 * Runs the work between launch and the first playable screen and shows how far it has got. Once
 * its resources are in, the panel queues the steps from patching to announcements, listens for the
 * host's answers and only then starts the list. A task ends by calling its `done`; where the
 * answer comes as a message or must be polled, a field or `waitUntil` holds that call back.
 * `update` eases the bar towards the finished share, and the bar reaching exactly 100, not the
 * list itself, starts the game. The panel then stays until the screen or battle it opened has
 * loaded.
 */
import { _ActorClassRegister } from '@/battle/stage/_ActorClassRegister';
import { CopManager } from '@/config/CopManager';
import { DbManager } from '@/config/DbManager';
import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import { Font } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { world } from '@/engine/world';
import { BaseMsg } from '@/foundation/BaseMsg';
import { Global } from '@/foundation/Global';
import { log } from '@/foundation/log';
import type { Payload } from '@/foundation/MsgHandler';
import { GameManager } from '@/foundation/managers/GameManager';
import { Manager } from '@/foundation/managers/Manager';
import { Storage } from '@/foundation/Storage';
import { Timer } from '@/foundation/Timer';
import { TaskManager } from '@/foundation/tasks/TaskManager';
import { WebHost } from '@/platform/bridge/WebHost';
import { ChannelManager } from '@/platform/ChannelManager';
import { NativeBridge } from '@/platform/NativeBridge';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { mgrAnnouncement } from '@/systems/mgrAnnouncement';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { PACKAGE_FOLDER } from '@/toolkit/address';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { UiConfig } from '@/toolkit/UiConfig';
import { UiPackage } from '@/toolkit/UiPackage';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase, PanelStype } from '@/ui/view/PanelBase';
import { isStoryDue, openFirstScreen } from './openFirstScreen';
import { PreloadAllResource } from './PreloadAllResource';
import { runPatcher } from './runPatcher';
import { COMMON_PACKAGES, DEFAULT_FONT, requestStartFiles } from './startFiles';

const NO_TITLE = '无';
const CLOUD_FAILED_EVENT = 99998;
/**
 * In seconds, so a condition is checked about sixty times a second.
 */
const TICK = 1 / 60;
const RETRY_SECONDS = 1;
const BASE_INFO_PATIENCE_MS = 3000;

/** The first screen. Its task list brings the program to the point where play can begin. */
export class PanelLoading extends defineView(PanelBase, 'ui://load/PanelLoading', () => ({
  CC_buttonAge: UiImage,
  CC_labelAuthor: UiText,
  cc_labelProgress: UiText,
  cc_progressBar: GProgressBar,
})) {
  override readonly PANEL_NAME = '加载界面';
  readonly taskManager = new TaskManager('PanelLoading', true);
  /** While the patcher runs, it alone moves the bar. */
  private bUpdaterRunning = false;
  /**
   * Once true it stays true, so a later empty answer cannot bring back the wait in
   * `checkServerTime`.
   */
  private bServerTimeSycnSuccessful = false;
  /**
   * Holds the cloud task's `done` while an answer is awaited and is null otherwise.
   */
  private waitGetCloudStorageCallback: (() => void) | null = null;
  private isDatabaseMissing = false;
  /**
   * The eased value from 0 to 100. The patcher's percentages are not stored here, so when it ends
   * the bar goes on from this value and not from the patcher's last figure.
   */
  private _loadingProgress = 0;
  private bStarted = false;

  override _getPanelStyle(): PanelStype {
    return PanelStype.full;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.buttonAge.visible = false;
    this.labelAuthor.text = '';
    this.setPage('title', NO_TITLE);

    // The whole list is built before it starts, so `update` measures the share against the full
    // number of tasks.
    this.addTasks();
    Global.registerListeners(this, {
      [BaseMsg.SDK_BASE_CHANNEL_INFO_CHANGED]: this.onBaseChannelInfoChanged,
      [BaseMsg.SDK_CHECK_TIME_CHANGE_RESULT]: this.onServerTime,
      [BaseMsg.SDK_GET_USER_CLOUD_STORAGE_REAULT]: this.onCloudStorage,
    });
    // The host's first answer may have come before this panel listened.
    SdkBridgeTavoSDKV7.requestBaseChannelInfo();
    director.isLoading = true;
    requestStartFiles();
    this.taskManager.start(null, this.node);
  }

  /** The bar closes a tenth of its gap to the share of finished tasks each frame. */
  override update(): void {
    // Without `bStarted`, each frame spent waiting for the first screen would start the game
    // again.
    if (this.bUpdaterRunning || this.bStarted) return;

    const share = (100 * this.taskManager.completedTaskCount) / this.taskManager.taskCount;
    const shown = this._loadingProgress;
    // Shown 40 and share 60 give 42. Easing alone would only creep towards 100, so a gap below 1
    // is closed at once: 99.1 becomes exactly 100, which the comparison below needs.
    this._loadingProgress = share - shown < 1 ? share : 0.9 * shown + 0.1 * share;
    this.showProgress(this._loadingProgress, this.isDatabaseMissing ? '加载失败，正在重试：' : '加载中：');
    if (this._loadingProgress === 100) this.startGame();
  }

  onClickButtonAge(): void {
    mgrTip.alertPrompt('适龄提示', ChannelManager.baseChannelInfo.ageLevelInfo, '确定');
  }

  private addTasks(): void {
    const tasks = this.taskManager;
    // Wraps a step that is over when it returns. `done` comes after the step, so the task does not
    // count as finished while the step still runs.
    const addStep = (step: () => void, name?: string) =>
      tasks.addCall(done => {
        step();
        done();
      }, name);

    addStep(() => ViewManager.updateResulation());
    tasks.addCall(done => this.patch(done));
    tasks.addCall(done => this.loadDatabase(done));
    for (const name of COMMON_PACKAGES) tasks.addFguiPapckage(name);
    tasks.addJson('cfg/AttackShape', false);
    tasks.addCall(loadDefaultFont);
    // The cloud's copy is chosen first, so that every manager loads the record that was kept.
    tasks.addCall(done => this.awaitBaseChannelInfo(() => this.readCloudSave(done)));
    addStep(() => Manager.loadAllManagers(), 'Manager.loadAllManagers');
    tasks.addCall(null);
    addStep(() => GameManager.loadAllManagers(), 'GameManager.loadAllManagers');
    tasks.addCall(null);
    tasks.addCall(done => this.reportVersion(done));
    tasks.addCall(done => this.checkServerTime(done));
    PreloadAllResource.preLoadRes(tasks);
    // Comes after the managers because `isStoryDue` asks `mgrGameStage` about past fights. The
    // package, the loss notice and the announcement follow one another, each starting from the
    // callback of the one before.
    tasks.addCall(done => loadEverydayFiles(() => Storage.lossNotice.tell(() => this.announce(done))), 'announce');
  }

  private patch(done: () => void): void {
    // Set before the call, because `runPatcher` may call `onFinished` before it returns. Set
    // afterwards, the flag would stay true and the bar would never move on.
    this.bUpdaterRunning = true;
    runPatcher(this.node, {
      showProgress: (percent, prefix) => this.showProgress(percent, prefix),
      onFinished: () => {
        this.bUpdaterRunning = false;
        done();
      },
    });
  }

  /** Nothing works without the tables, so the list waits here until they have come. */
  private loadDatabase(done: () => void): void {
    const onLoaded = () => {
      this.isDatabaseMissing = false;
      done();
    };
    // A failure schedules another try with the same `done`, with no limit on the number of tries.
    // The flag changes only the label on the bar.
    DbManager.loadDb(onLoaded, error => {
      log.error(error);
      this.isDatabaseMissing = true;
      Timer.callLater(RETRY_SECONDS, () => this.loadDatabase(done), this.node);
    });
  }

  /** It tells whether there is a cloud save. A host that stays silent is taken to have none. */
  private awaitBaseChannelInfo(next: () => void): void {
    const deadline = world.clock.elapsed() + BASE_INFO_PATIENCE_MS;
    // The wait ends when the info is in, when there is no host to ask, or when time is up: begun
    // at 2000 ms, it is given up at 5000. The first test is made at once, so a known answer costs
    // no timer.
    const isOver = () =>
      ChannelManager.bBaseChannelInfoReceiced || !NativeBridge.hasHost() || world.clock.elapsed() >= deadline;
    if (isOver()) next();
    else this.waitUntil(isOver, next);
  }

  private readCloudSave(done: () => void): void {
    if (!ChannelManager.baseChannelInfo.isSupportUserCloudStorage) {
      done();
      return;
    }
    // Stored before the request, so that even an answer given during the call finds it.
    this.waitGetCloudStorageCallback = done;
    SdkBridgeTavoSDKV7.requestGetCloudStorage();
  }

  private onCloudStorage({ bSuccess, storage }: Payload<'SDK_GET_USER_CLOUD_STORAGE_REAULT'>): void {
    const done = this.waitGetCloudStorageCallback;
    if (!done) return;

    // Cleared before anything else happens, so a second answer stops at the check above and cannot
    // finish the task twice.
    this.waitGetCloudStorageCallback = null;
    if (bSuccess) {
      log.info('获取云存档成功!');
      Storage.receiveCloudRecord(storage, done);
      return;
    }
    // A failed fetch does not hold up the list: it is logged and reported, and loading goes on
    // without a cloud record.
    log.error('获取云存档失败!');
    StatisticalManager.commonEvent(CLOUD_FAILED_EVENT, '1');
    done();
  }

  private reportVersion(done: () => void): void {
    SdkBridgeTavoSDKV7.setVersion(String(Global.BUILD_VERSION), Global.BUILD_CHANNEL, Global.BUILD_HASH);
    this.waitUntil(() => true, done);
  }

  private checkServerTime(done: () => void): void {
    SdkBridgeTavoSDKV7.checkTimeChange();
    // The switch lets a single-player game go on without the host's time. Both conditions are read
    // anew at each check, so a late answer also ends the wait.
    this.waitUntil(() => this.bServerTimeSycnSuccessful || CopManager.getBooleanValue('b_single_player_game'), done);
  }

  private onServerTime(answer?: object): void {
    // An empty answer leads to a new request a second later, while the task keeps polling.
    if (answer) this.bServerTimeSycnSuccessful = true;
    else Timer.callLater(RETRY_SECONDS, () => SdkBridgeTavoSDKV7.checkTimeChange(), this.node);
  }

  private announce(done: () => void): void {
    // With no announcement to show there is no panel, and the first check passes. Otherwise the
    // list waits until the player has closed it.
    const panel = mgrAnnouncement.canPopAnnouncement() ? ViewManager.openPanel(Panels.PanelAnnounceMent) : null;
    this.waitUntil(() => !panel || panel.isDisposed, done);
  }

  /**
   * Polls on a timer tied to the panel's node. The timer stops before `done` is called, so `done`
   * runs once even if it sets off further waits.
   */
  private waitUntil(isMet: () => boolean, done: () => void): void {
    const check = (timer: Timer) => {
      if (!isMet()) return;
      timer.stop();
      done();
    };
    Timer.callLoop(TICK, check, this.node);
  }

  private onBaseChannelInfoChanged(): void {
    const { isShowAgeLevelInfo, gameName, licenceInfo } = ChannelManager.baseChannelInfo;
    this.buttonAge.visible = isShowAgeLevelInfo;
    // The layout has a title only for the names under which the game is published.
    this.setPage('title', this.getController('title')?.hasPage(gameName) ? gameName : NO_TITLE);
    this.labelAuthor.text = licenceInfo;
  }

  private showProgress(percent: number, prefix: string): void {
    // The percentage is cut, not rounded: 99.9 reads 99%, and 100% appears only when the value is
    // really 100.
    this.labelProgress.text = `${prefix}${Math.trunc(percent)}%`;
    this.progressBar.value = Math.max(0.001, percent);
  }

  /**
   * Reached once, from `update`. The panel removes itself only when no battle is loading and every
   * open panel has its resources, so the player does not see a half-loaded screen.
   */
  private startGame(): void {
    this.bStarted = true;
    director.isLoading = false;
    WebHost.settle();
    _ActorClassRegister.init();
    // On a slow line the first screen takes a while, and nothing else would show meanwhile.
    this.waitUntil(
      () => !BattleLoader.bLoading && ViewManager.getPanels().every(panel => panel.isResourceLoaded()),
      () => {
        this.dispose();
        // Behind the main screen, so that the first battle finds it there.
        if (!isStoryDue()) resources.preload(`${PACKAGE_FOLDER}game`);
      },
    );
    openFirstScreen();
  }
}

/** Every screen but the story shows characters and items that come with the main screen's package. */
function loadEverydayFiles(done: () => void): void {
  if (isStoryDue()) done();
  else UiPackage.load('mainPlayer', done);
}

/**
 * A missing font is logged but still finishes the task. The default font is then left as it was,
 * since it is set only after its family has been registered.
 */
function loadDefaultFont(done: () => void): void {
  resources.load(`font/${DEFAULT_FONT}`, Font, (error, font) => {
    if (font) {
      UiConfig.registerFont(DEFAULT_FONT, font.family);
      UiConfig.defaultFont = DEFAULT_FONT;
    } else {
      log.error(error);
    }
    done();
  });
}
