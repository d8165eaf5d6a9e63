/*
 * Keeps one Guide per id of guide_db, ticks them from one timer and holds the one that runs in
 * runningGuide. Start requests pass through tryStartGuide, and a run ends in cancelGuide or
 * completeGuide, which free that slot before they change the guide's state. Completion lives in
 * the guides and in a table of manual marks, and both go into one saved record. init empties the
 * map, so loadRecord, called by onLoad, has to fill it before a guide can start.
 */
import { AluManager } from '@/config/conditions/AluManager';
import { db } from '@/config/db';
import { Panels } from '@/config/Panels';
import type { GuideRow } from '@/config/tables/progress';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { withDefaults } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Manager } from '@/foundation/managers/Manager';
import { Timer } from '@/foundation/Timer';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import type { Guide } from './Guide';
import { findTopLevelView } from './placeOverlay';

const RECORD_KEY = 'guide';

interface GuideRecord {
  completedGuideIds: number[];
  manualMarkCompleteGuideIds: Record<number, boolean>;
}

const FIELD_TYPES = {
  I: ['id', 'step', 'maskType', 'guideType'],
  S: ['desc', 'cameraUrl', 'tipContent', 'tipDir'],
  B: ['bRepeat'],
  SA: ['startEvents', 'completeEvents', 'cancelEvents', 'nodeUrls', 'startMsg', 'endMsg'],
  IA: ['nodeAreaExt', 'nodeAreaOffset', 'tipOffset'],
};

/** Owns the tutorial guides, lets one run at a time and remembers which are completed. */
export class GuideManager extends Manager {
  /** In ascending order of id. */
  static readonly guides = new Map<number, Guide>();
  /** True while an analytics stage that a guide opened is open. */
  static statisticsStart = false;
  private static runningGuide: Guide | null = null;
  /**
   * Guides that one of their steps has marked as completed. They are kept apart because such a
   * guide may still be running, while its own isCompleted() is false.
   */
  private static manualMarkCompleteGuideIds: Record<number, boolean> = {};
  private static bDisableGuide = false;
  private static bStrict = false;
  private static strictModeTimeout = 3;

  static override init(): void {
    super.init();
    this.guides.clear();
    this.runningGuide = null;
    this.statisticsStart = false;
    this.bDisableGuide = false;
    this.setStrictMode(false);
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    Timer.callLoop(1 / 60, timer => this.updateGuides(timer.deltaTime), true);
    MsgHandler.registerListeners(this, { [BaseMsg.GUIDE_DISABLE]: this.onMsgGuideDisable });
  }

  /**
   * Serves the first load and a reset alike. A known guide is cancelled instead of replaced, so
   * references to it stay good. The recorded guides are completed after that, or the cancel would
   * undo it.
   */
  static override loadRecord(): void {
    db.foreachArr_from_guide_db(key => {
      const id = Number(key);
      if (this.guides.has(id)) this.guides.get(id)?.cancel();
      else this.guides.set(id, FrameworkAdapter.Guide_new(id));
    });
    this.runningGuide = null;

    const empty: GuideRecord = { completedGuideIds: [], manualMarkCompleteGuideIds: {} };
    const record = withDefaults(FrameworkAdapter.RecordManager_getData(RECORD_KEY), empty);
    this.manualMarkCompleteGuideIds = record.manualMarkCompleteGuideIds;
    // The keys of the marks are texts, so `'12'` must become 12 before the map finds the guide.
    for (const id of [...record.completedGuideIds, ...Object.keys(record.manualMarkCompleteGuideIds)]) {
      this.guides.get(Number(id))?.complete();
    }
    // A tick of zero seconds gives the requested states a turn at once and adds nothing to the
    // guides' own counters.
    this.updateGuides(0);
  }

  static override saveRecord(): void {
    // A repeating guide goes back to idle after each run, so it is left out of this list. The
    // first step's bRepeat speaks for the whole guide.
    const completed = [...this.guides.values()].filter(guide => guide.isCompleted() && !guide.steps[0].bRepeat);
    const record: GuideRecord = {
      completedGuideIds: completed.map(guide => guide.id),
      manualMarkCompleteGuideIds: this.manualMarkCompleteGuideIds,
    };
    FrameworkAdapter.RecordManager_setData(RECORD_KEY, record);
  }

  static resetGuide(): void {
    FrameworkAdapter.RecordManager_setData(RECORD_KEY, null);
    this.loadRecord();
  }

  static updateGuides(dt: number): void {
    for (const guide of this.guides.values()) guide.update(dt);
  }

  static isGuideCompleted(id: number): boolean {
    const guide = this.guides.get(id);
    if (!guide) return false;
    return this.manualMarkCompleteGuideIds[id] === true || guide.isCompleted();
  }

  static hasGuideRunning(): boolean {
    return !this.warnIfDisabled() && this.runningGuide !== null;
  }

  static getRunnungGuideId(): number | null {
    return this.runningGuide?.id ?? null;
  }

  static getRunningStepIndex(): number | null {
    return this.runningGuide?.stepIndex ?? null;
  }

  /** A request that comes while another guide runs is dropped. Whether the guide is completed is the caller's to ask. */
  static tryStartGuide(id: number): void {
    if (this.warnIfDisabled() || this.bDisableGuide || this.runningGuide) return;
    const guide = this.guides.get(id);
    if (!guide || !mayStart(guide.steps[0])) return;

    log.log('开始引导：', id, guide.steps[0].desc);
    // start() requests its state for a coming tick, so runningGuide is set by the time the first
    // step opens its overlay.
    guide.start();
    this.runningGuide = guide;
  }

  static tryStartUnlessCompleted(id: number): void {
    if (!this.isGuideCompleted(id)) this.tryStartGuide(id);
  }

  static cancelGuide(id: number): void {
    this.takeRunningGuide(id, '取消引导：')?.cancel();
  }

  /**
   * isCompleted() also counts a requested state, so the save at the end includes this guide and
   * the one named by endOf, even before they have entered the completed state.
   */
  static completeGuide(id: number): void {
    const guide = this.takeRunningGuide(id, '完成引导');
    if (!guide) return;
    guide.complete();
    const { endOf } = guide.steps[0];
    if (endOf) this.guides.get(endOf)?.complete();
    this.saveRecord();
  }

  /** Switches all guides off until the next launch. */
  static disableGuide(): void {
    if (this.warnIfDisabled()) return;
    // Set before the cancel, so that nothing the cancel sets off can start another guide.
    this.bDisableGuide = true;
    if (this.runningGuide) this.cancelGuide(this.runningGuide.id);
  }

  /** The guide counts as completed at once, and may still run to its end. */
  static manualMarkComplete(id: number): void {
    this.manualMarkCompleteGuideIds[id] = true;
    this.saveRecord();
  }

  /** In strict mode the screen is blocked between two steps, for at most `timeout` seconds when that is above 0. */
  static setStrictMode(bStrict: boolean, timeout = 3): void {
    this.bStrict = bStrict;
    this.strictModeTimeout = timeout;
  }

  static isStrictMode(): boolean {
    return this.bStrict;
  }

  static getStrictTimeout(): number {
    return this.strictModeTimeout;
  }

  /** The view, directly on a layer, that holds the step's target. */
  static findTargetLayerRootChild(id: number, stepIndex: number): UiComponent | null {
    return findTopLevelView(this.guides.get(id)?.steps[stepIndex]?.nodeUrls ?? []);
  }

  static override _runInspection(): boolean {
    // Turns the table around, from types with fields to fields with types: `I: ['id', 'step']`
    // gives `{ id: 'I', step: 'I' }`.
    const types = Object.entries(FIELD_TYPES).flatMap(([type, fields]) => fields.map(field => [field, type]));
    if (!this._inspectionDb('guide_db', 'ma', Object.fromEntries(types))) {
      log.warn('guide_db的startMsg与endMsg由引导自身发送，格式为字符串数组：[消息名, 参数]。');
      return false;
    }
    return this._inspectionView({ [Panels.PanelGuide]: this.LOG_LEVEL_ERROR });
  }

  private static onMsgGuideDisable(): void {
    this.disableGuide();
  }

  /** Ends the run of this guide, when it is the one that runs. */
  private static takeRunningGuide(id: number, logText: string): Guide | null {
    const guide = this.runningGuide;
    if (this.warnIfDisabled() || guide?.id !== id) return null;
    log.log(logText, id, guide.steps[0].desc);
    // Cleared before the caller changes the guide, so a second cancel or completion of the same
    // run finds nothing to do.
    this.runningGuide = null;
    return guide;
  }
}

/**
 * startAlus wins over condition, which is then not read. An empty list passes, since `every` holds
 * for no ids, and so does a step with neither field.
 */
function mayStart({ startAlus, condition }: GuideRow): boolean {
  if (startAlus) return startAlus.every(id => AluManager.check(id));
  return !condition || AluManager.parseLogicExpressions(condition);
}
