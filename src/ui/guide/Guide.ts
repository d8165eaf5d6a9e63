import { db } from '@/config/db';
import { Panels } from '@/config/Panels';
import type { GuideRow } from '@/config/tables/progress';
import { Camera } from '@/engine/Camera';
import type { Node } from '@/engine/Node';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FSMObject } from '@/foundation/FSMObject';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { ViewManager } from '@/ui/ViewManager';
import { FguiViewBase } from '@/ui/view/FguiViewBase';
import { EventWatch } from './EventWatch';
import { GuideManager } from './GuideManager';
import { type GuideOverlayContext, GuideState, GuideType, MaskType } from './guideTypes';
import type { PanelGuide } from './PanelGuide';
import { isWithinReach, keepAboveTarget } from './placeOverlay';

const BLOCKING_OVERLAY = { maskType: MaskType.white_blockAll, guideType: GuideType.talk, ndoeUrls: [], tipContent: '' };
const MASKS_WITH_HOLE = [MaskType.black_holeCanClick, MaskType.white_holeCanClick];
/** A target may take a moment to fly in. */
const OUT_OF_REACH_SECONDS = 1.5;
/** No more of a hitch counts, since the target stood still as well. */
const LONGEST_TICK = 0.1;

/** One tutorial guide: a row of steps, each of which waits for its event and its target, runs, and is completed. */
export class Guide extends FSMObject {
  readonly steps: readonly GuideRow[];
  stepIndex = 0;
  private panelGuide: PanelGuide | null = null;
  private strictTimer: Timer | null = null;
  private secondsOutOfReach = 0;
  private secondsShown = 0;
  private readonly startEvents = new EventWatch(() => this.onStartEvent());
  private readonly completeEvents = new EventWatch(() => this.onCompleteEvent());
  private readonly cancelEvents = new EventWatch(() => this.onCancelEvent());

  constructor(readonly id: number) {
    super();
    this.steps = db.getArr_from_guide_db(id) ?? [];
    for (const [name, state] of Object.entries(GuideState)) {
      if (typeof state === 'number') this.registerStateByName(state, name);
    }
    this.setNextState(GuideState.idle);
  }

  private get step(): GuideRow {
    return this.steps[this.stepIndex];
  }

  /** The first step runs without waiting for its target. */
  start(): void {
    // Were the package released with each overlay, the screen would lie open while the next one loads.
    FguiViewBase.letPackageNotAutoRelease('fgui/guide');
    this.stepIndex = 0;
    this.listenToStepEnd();
    this.setNextState(GuideState.stepRunning);
  }

  cancel(): void {
    GuideManager.statisticsStart = false;
    this.setNextState(GuideState.idle);
  }

  complete(): void {
    this.setNextState(GuideState.completed);
  }

  isCompleted(): boolean {
    return this.getState() === GuideState.completed || this.getNextState() === GuideState.completed;
  }

  /** Whether the step has no target, or one of its targets is there. */
  checkNodes(): boolean {
    return this.step.nodeUrls.length === 0 || this.findNodes().length > 0;
  }

  findNodes(): Node[] {
    return ViewManager.findNodes(this.step.nodeUrls);
  }

  findCamera(): Camera | null {
    return ViewManager.findComponent(this.step.cameraUrl, Camera);
  }

  onEnterIdle(): void {
    this.rewind();
    this.startEvents.listen(this.step.startEvents);
  }

  onLeaveIdle(): void {
    this.startEvents.stop();
  }

  onEnterStepWaitStart(): void {
    this.startEvents.listen(this.step.startEvents);
    this.listenToStepEnd();
    if (this.step.startEvents.length === 0) this.setNextState(GuideState.stepWaitNode);
    else this.blockWhileWaiting();
  }

  onLeaveStepWaitStart(): void {
    this.startEvents.stop();
    this.tryClosePanelGuide();
  }

  onEnterStepWaitNode(): void {
    if (this.checkNodes()) this.setNextState(GuideState.stepRunning);
    else this.blockWhileWaiting();
  }

  onExecuteStepWaitNode(): void {
    if (this.checkNodes()) this.setNextState(GuideState.stepRunning);
  }

  onLeaveStepWaitNode(): void {
    this.tryClosePanelGuide();
  }

  onEnterStepRunning(): void {
    const { step } = this;
    this.secondsOutOfReach = 0;
    this.secondsShown = 0;
    openStatistics(step.statistics);
    sendStepMessage(step.startMsg);
    MsgHandler.sendMsg(BaseMsg.GUIDE_STEP_START, step);
    // A listener may have ended the step already.
    if (this.isIn(GuideState.stepRunning) && this.step === step) this.openPanelGuide();
  }

  onExecuteStepRunning(dt: number): void {
    // Under a dialog all counting rests: a tap into an empty hole may open one, again and again.
    if (this.panelGuide?.isAside === false) {
      this.secondsShown += dt;
      this.secondsOutOfReach = this.isTrap() ? this.secondsOutOfReach + Math.min(dt, LONGEST_TICK) : 0;
    }
    const { duration = Infinity } = this.step;
    if (!this.checkNodes() || this.secondsOutOfReach > OUT_OF_REACH_SECONDS) GuideManager.cancelGuide(this.id);
    else if (this.secondsShown > duration) this.setNextState(GuideState.stepCompleted);
  }

  onLeaveStepRunning(): void {
    this.tryClosePanelGuide();
    MsgHandler.sendMsg(BaseMsg.GUIDE_STEP_END, this.step);
  }

  onEnterStepCompleted(): void {
    const { step } = this;
    closeStatistics(step.statistics);
    openStatistics(step.statisticsNext);
    if (Array.isArray(step.endMsg)) sendStepMessage(step.endMsg);
    if (step.bManualMarkComplete) GuideManager.manualMarkComplete(this.id);
    this.completeEvents.stop();
    this.cancelEvents.stop();
    // A listener of the end message may have cancelled the guide.
    if (!this.isIn(GuideState.stepCompleted)) return;

    if (this.stepIndex + 1 < this.steps.length) {
      this.stepIndex += 1;
      this.setNextState(GuideState.stepWaitStart);
    } else {
      GuideManager.completeGuide(this.id);
    }
  }

  onEnterCompleted(): void {
    this.rewind();
    if (this.step.bRepeat) this.setNextState(GuideState.idle);
  }

  openPanelGuide(overrides: Partial<GuideOverlayContext> = {}): void {
    this.tryClosePanelGuide();
    const { id, stepIndex, step } = this;
    const [x, y] = step.tipOffset;
    const tipOffset = step.tipOffset.length >= 2 ? { x, y } : null;
    const context = { ...step, id, stepIndex, tipOffset, ndoeUrls: step.nodeUrls, guideData: step, ...overrides };
    const overlay = ViewManager.createPanel(Panels.PanelGuide, context);
    if (!overlay) return;

    this.panelGuide = overlay;
    ViewManager.getLayerRoot(step.guideLayer || FguiViewLayer.panel)?.addChild(overlay);
    if (!step.guideLayer && GuideManager.findTargetLayerRootChild(id, stepIndex))
      keepAboveTarget(overlay, step.nodeUrls);
    overlay.open();
  }

  tryClosePanelGuide(): void {
    const overlay = this.panelGuide;
    this.strictTimer?.stop();
    this.strictTimer = null;
    this.panelGuide = null;
    overlay?.close();
  }

  private onStartEvent(): void {
    if (this.isIn(GuideState.idle) && this.checkNodes()) GuideManager.tryStartGuide(this.id);
    else if (this.isIn(GuideState.stepWaitStart)) this.setNextState(GuideState.stepWaitNode);
  }

  /** The step ends inside the event, so before the handler of the button that was tapped. */
  private onCompleteEvent(): void {
    if (this.isIn(GuideState.stepRunning)) this.setNextStateImmediate(GuideState.stepCompleted);
  }

  private onCancelEvent(): void {
    if (this.getState() !== GuideState.idle) GuideManager.cancelGuide(this.id);
  }

  /** In the state and not about to leave it: an event must not revive a guide that has just been cancelled. */
  private isIn(state: GuideState): boolean {
    return this.getState() === state && (this.getNextState() ?? state) === state;
  }

  /** The mask lets only the target be touched, and that is hidden or covered: the player could do nothing at all. */
  private isTrap(): boolean {
    const { maskType, nodeUrls } = this.step;
    if (nodeUrls.length === 0 || !MASKS_WITH_HOLE.includes(maskType)) return false;
    return !this.findNodes().some(isWithinReach);
  }

  private listenToStepEnd(): void {
    this.completeEvents.listen(this.step.completeEvents);
    this.cancelEvents.listen(this.step.cancelEvents);
  }

  private rewind(): void {
    for (const events of [this.startEvents, this.completeEvents, this.cancelEvents]) events.stop();
    this.stepIndex = 0;
  }

  private blockWhileWaiting(): void {
    if (!GuideManager.isStrictMode()) return;
    this.openPanelGuide(BLOCKING_OVERLAY);
    const timeout = GuideManager.getStrictTimeout();
    if (timeout > 0) this.strictTimer = Timer.callLater(timeout, () => this.tryClosePanelGuide());
  }
}

function sendStepMessage(message: readonly string[] | string): void {
  const [key, payload] = [message].flat();
  if (key) MsgHandler.sendConfiguredMsg(key, payload);
}

function openStatistics(stageId?: number): void {
  if (!stageId || GuideManager.statisticsStart) return;
  GuideManager.statisticsStart = true;
  StatisticalManager.onStageStart(stageId);
}

function closeStatistics(stageId?: number): void {
  if (!stageId || !GuideManager.statisticsStart) return;
  GuideManager.statisticsStart = false;
  StatisticalManager.onStageEnd(stageId);
}

declare module '@/foundation/MsgHandler' {
  interface Messages {
    GUIDE_STEP_START: GuideRow;
    GUIDE_STEP_END: GuideRow;
  }
}

declare module '@/foundation/FrameworkAdapter' {
  interface Products {
    guide: Guide;
  }
}
