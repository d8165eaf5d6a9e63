import { Tween, tween } from '@/engine/tween/Tween';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { Timer } from '@/foundation/Timer';
import { AdManager } from '@/platform/AdManager';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { Appearance } from '@/toolkit/input/Appearance';
import { GGraph } from '@/toolkit/objects/GGraph';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { ViewManager } from '@/ui/ViewManager';
import { FguiViewBase } from './FguiViewBase';
import { reportLoadFailure } from './reportLoadFailure';
import { requireResourceLoaded } from './requireResourceLoaded';

export enum PanelStype {
  /** Fills the safe area. */
  full = 1,
  dialog,
  special,
}

export type PanelCallback<Panel = PanelBase> = ((panel: Panel) => void) | null;

const OPEN_SECONDS = 0.3;
const SHADOW_OUT_SECONDS = 0.2;

/** A screen or a dialog that the view manager opens by name on a layer. */
export class PanelBase<Context extends object = object> extends FguiViewBase<Context> {
  static readonly PanelStype = PanelStype;
  static shadowAlpha = 0.62;

  override readonly viewType = 'PanelBase';
  /** The panel's display name. */
  readonly PANEL_NAME: string = '';
  graphShadow: GGraph | null = null;
  bOpening = false;
  bClosing = false;
  override appearance = new Appearance(false);
  private fOnClose: (() => void) | null = null;
  private readonly adEventId_2_bTriggerOnAdUiShow = new Set<string>();

  static setShadowAlpha(alpha: number): void {
    PanelBase.shadowAlpha = alpha;
  }

  get style(): PanelStype {
    return this._getPanelStyle();
  }

  _getPanelStyle(): PanelStype {
    return PanelStype.dialog;
  }

  getFguiViewLayer(): FguiViewLayer {
    return FguiViewLayer.panel;
  }

  /** Whether a fight runs on it at this moment, so that no dialog may come over it unasked. */
  isFighting(): boolean {
    return false;
  }

  isPanelBase(): boolean {
    return true;
  }

  isShadowEnabled(): boolean {
    return FrameworkAdapter.PanelBase_isShadowEnabled(this);
  }

  getShadowAlpha(): number {
    return PanelBase.shadowAlpha;
  }

  isClickShadowClose(): boolean {
    return false;
  }

  isHideAllBottomPanel(): boolean {
    return false;
  }

  /** Whether the panel stretches with the screen. A dialog that is drawn as a whole screen says so here. */
  isScreenSized(): boolean {
    return this.style === PanelStype.full;
  }

  isIgnoreSafeArea(): boolean {
    return false;
  }

  /** Seconds that the panel's standing ad waits. */
  getDeamonAdDealy(): number {
    return 0;
  }

  /** Whether a panel without the transition "in" pops open. Every shipped panel that says yes has one, which wins. */
  useOpenTween(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    if (this.isShadowEnabled()) this.addShadow();
    this.adapterResolution();
  }

  /** An empty panel would block the screen for good. The delay lets the opener set its close callback. */
  override onResourceFailed(): void {
    this.bClosing = true;
    Timer.callLater(0, () => this.finishClosing(), this.node);
    reportLoadFailure();
  }

  /** Lays the panel out, when it has loaded and whenever the screen changes. */
  adapterResolution(): void {
    if (this.isScreenSized()) this.fillSafeArea();
    else this.centre();
    this.fitShadow();
  }

  @requireResourceLoaded
  open(bImmediate = false, onOpened?: PanelCallback, onBeforeOpen?: PanelCallback): void {
    this.bOpening = true;
    this.appearance = new Appearance(false);
    onBeforeOpen?.(this);
    if (this.isDisposed) return;

    const finish = () => {
      this.bOpening = false;
      this.appearance.isComplete = true;
      ViewManager.refreshPanelVisible();
      onOpened?.(this);
    };
    if (!bImmediate && this.hasOpenTransition()) {
      this.fadeShadow(this.getShadowAlpha(), OPEN_SECONDS);
      this.playOpenTransition(finish);
      return;
    }

    if (!bImmediate && this.useOpenTween()) this.popOpen();
    else if (this.graphShadow) this.graphShadow.alpha = this.getShadowAlpha();
    this.playIdleTransition();
    finish();
  }

  @requireResourceLoaded
  close(bImmediate = false): void {
    if (this.bClosing) return;
    this.bClosing = true;
    this.touchable = false;
    ViewManager.refreshPanelVisible();

    if (bImmediate || !this.hasCloseTransition()) {
      this.finishClosing();
      return;
    }
    this.fadeShadow(0, SHADOW_OUT_SECONDS);
    this.playCloseTransition(() => this.finishClosing());
  }

  /** Sets what runs when the panel has closed, in place of what was set before. */
  onClose(callback: (() => void) | null): this {
    this.fOnClose = callback;
    return this;
  }

  show(): void {
    this.visible = true;
  }

  hide(): void {
    this.visible = false;
  }

  hasOpenTransition(): boolean {
    return Boolean(this.getTransition('in'));
  }

  /** The callback is timed apart from the transition, which rests while another panel hides this one. */
  playOpenTransition(callback: () => void): void {
    const transition = this.getTransition('in');
    transition?.play(() => this.playIdleTransition());
    tween(this)
      .delay(transition?.totalDuration ?? 0)
      .call(callback)
      .start();
  }

  playIdleTransition(): void {
    this.getTransition('idle')?.play();
  }

  hasCloseTransition(): boolean {
    return Boolean(this.getTransition('out'));
  }

  playCloseTransition(callback: () => void): void {
    this.getTransition('in')?.stop();
    this.playTransition('out', callback);
  }

  /** Reports, once for each ad event, that the panel shows a button for it. */
  onAdUiShow(adEventId: string): void {
    if (this.adEventId_2_bTriggerOnAdUiShow.has(adEventId)) return;
    this.adEventId_2_bTriggerOnAdUiShow.add(adEventId);
    AdManager.onAdUiShow(adEventId);
  }

  /** A panel that is still loading takes every touch, or on a slow line a second tap would open it twice. */
  protected override _hitTest(x: number, y: number): UiObject | undefined {
    return this.isResourceLoaded() ? super._hitTest(x, y) : this;
  }

  /** Covers the screen from the layer's origin, wherever the panel stands. */
  protected fitShadow(): void {
    this.graphShadow?.setSize(UiRoot.inst.width, UiRoot.inst.height);
    this.graphShadow?.setPosition(this.anchorX * this.width - this.x, this.anchorY * this.height - this.y);
  }

  private addShadow(): void {
    const shadow = new GGraph();
    shadow.drawRect(0, '#00000000', '#000000');
    shadow.alpha = 0;
    shadow.touchable = true;
    shadow.onClick(() => {
      if (this.isClickShadowClose()) this.close();
    });
    this.addChildAt(shadow, 0);
    this.graphShadow = shadow;
  }

  private fillSafeArea(): void {
    const { width, height } = ViewManager;
    const area = this.isIgnoreSafeArea()
      ? { x: 0, y: 0, xMax: width, yMax: height }
      : FrameworkAdapter.getSafeAreaRect();
    const left = Math.max(area.x, 0);
    const top = Math.max(area.y, 0);
    this.setPivot(0, 0, true);
    this.setPosition(left, top);
    this.setSize(Math.min(area.xMax, width) - left, Math.min(area.yMax, height) - top);
  }

  private centre(): void {
    this.setCorner((ViewManager.width - this.width) / 2, (ViewManager.height - this.height) / 2);
  }

  private popOpen(): void {
    this.setPivot(0.5, 0.5, this.pivotAsAnchor);
    this.setScale(0.5, 0.5);
    // The shadow shrinks with the panel, so it starts twice as large.
    this.graphShadow?.setPivot(0.5, 0.5);
    this.graphShadow?.setScale(2, 2);
    tween<PanelBase>(this).to(OPEN_SECONDS, { scaleX: 1, scaleY: 1 }, { easing: 'backOut' }).start();
    this.fadeShadow(this.getShadowAlpha(), OPEN_SECONDS);
  }

  private fadeShadow(alpha: number, seconds: number): void {
    if (!this.graphShadow) return;
    Tween.stopAllByTarget(this.graphShadow);
    tween(this.graphShadow).to(seconds, { alpha }).start();
  }

  private finishClosing(): void {
    try {
      this.fOnClose?.();
    } finally {
      this.dispose();
    }
  }
}
