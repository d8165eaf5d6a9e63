import { db } from '@/config/db';
import { Color } from '@/engine/math/Color';
import { FSMObject } from '@/foundation/FSMObject';
import { GlobalBase } from '@/foundation/GlobalBase';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';
import { ChannelManager } from '@/platform/ChannelManager';
import type { ChannelSlot } from '@/platform/channel/ChannelModule';
import type { GGraph } from '@/toolkit/objects/GGraph';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { ViewManager } from '@/ui/ViewManager';
import { CustomLabelBase } from '@/ui/view/CustomLabelBase';
import { PanelBase } from '@/ui/view/PanelBase';

export interface SlotContext {
  /** In place of the view that the module's row names. */
  slotUiViewName?: string;
}

/** What a slot tells the view that it makes. */
export interface SlotUiContext {
  slot?: ChannelSlot;
}

enum SlotState {
  Wait = 1,
  Load,
  Running,
  Unload,
}

const DEBUG_COLOR = {
  focused: new Color(0, 255, 0, 127),
  covered: new Color(0, 0, 0, 127),
  unloaded: new Color(255, 0, 0, 127),
};

/**
 * A place in a panel for the channel module that its title names. It keeps asking the module whether it may show,
 * and tells it whether the panel is on top. During development a refused slot stays, in red, and gives the reason.
 */
export abstract class CustomChannelSlotBase extends CustomLabelBase<SlotContext> implements ChannelSlot {
  declare graphBg: GGraph;
  /** The module's latest refusal. */
  disableReason?: string;
  private readonly fsm = new FSMObject();
  private ownerViewName = '';
  private moduleId = '';
  private bFocus = false;
  /** A slot counts as loaded from the start, so even one that never shows has its module clear the place. */
  private bEnabled = true;
  private slotUi: UiObject | null = null;

  getModuleId(): string {
    return this.moduleId;
  }

  getOwnerViewName(): string {
    return this.ownerViewName;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const part of this.children) part.visible = ChannelManager.isShowDebugSlotView();

    const { fsm } = this;
    fsm.registerState(SlotState.Wait, null, () => this.tryInitSlot());
    fsm.registerState(SlotState.Load, () => this.load());
    fsm.registerState(SlotState.Running, null, () => this.watch());
    fsm.registerState(
      SlotState.Unload,
      () => this.unload(),
      () => this.retry(),
    );
    fsm.setNextState(SlotState.Wait);
    Timer.callLoop(GlobalBase.CHANNEL_SLOT_UPDATE_GAP, timer => fsm.update(timer.deltaTime), this.node);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.release();
  }

  private tryInitSlot(): void {
    this.ownerViewName ||= panelAround(this)?.viewName ?? '';
    if (!this.ownerViewName) return;
    this.moduleId ||= this.title;
    if (!this.moduleId) return;

    const { moduleRow } = this;
    if (!moduleRow) log.warn('CustomChannelSlot.tryInitSlot moduleData not found!', this.moduleId);
    this.fsm.setNextState(moduleRow && this.isAllowed() ? SlotState.Load : SlotState.Unload);
  }

  private load(): void {
    this.bEnabled = true;
    ChannelManager.onSlotLoad(this);
    const viewName = this.moduleRow?.slotUiViewName;
    if (viewName) this.addSlotUi(this.context.slotUiViewName || viewName);
    this.title = this.moduleId;
    this.visible = true;
    this.fsm.setNextState(SlotState.Running);
  }

  private addSlotUi(viewName: string): void {
    const context: SlotUiContext = { slot: this };
    const view = ViewManager.createCustom(viewName, context);
    if (!view) return;
    this.slotUi = view;
    this.addChild(view);
    view.waitResourceLoaded(() => view.setSize(this.width, this.height));
  }

  private watch(): void {
    if (ChannelManager.isShowDebugSlotView()) this.graphBg.color = DEBUG_COLOR[this.bFocus ? 'focused' : 'covered'];
    this.setFocus(ViewManager.getTopPanelViewName() === this.ownerViewName);
    if (!this.isAllowed(true)) this.fsm.setNextState(SlotState.Unload);
  }

  private setFocus(bFocus: boolean): void {
    if (bFocus === this.bFocus) return;
    this.bFocus = bFocus;
    if (bFocus) ChannelManager.onSlotFocus(this);
    else ChannelManager.onSlotUnFocus(this);
  }

  private unload(): void {
    this.release();
    this.slotUi?.dispose();
    this.slotUi = null;
    if (ChannelManager.isShowDebugSlotView()) {
      this.showRefusal();
      return;
    }
    log.log('slot visible = false:', this.moduleId);
    this.visible = false;
  }

  /** Rolls afresh on every tick, so any ratio above 0 lets the slot show before long. */
  private retry(): void {
    if (this.isAllowed()) this.fsm.setNextState(SlotState.Load);
    else if (ChannelManager.isShowDebugSlotView()) this.showRefusal();
  }

  private showRefusal(): void {
    this.title = `${this.moduleRow ? this.disableReason : '无效'}: ${this.moduleId}`;
    this.graphBg.color = DEBUG_COLOR.unloaded;
  }

  private release(): void {
    if (this.bEnabled) ChannelManager.onSlotDestroy(this);
    this.bEnabled = false;
  }

  private isAllowed(bIgnoreRatio = false): boolean {
    this.disableReason = ChannelManager.checkSlotEnabled(this, bIgnoreRatio);
    return !this.disableReason;
  }

  private get moduleRow() {
    return db.get_from_channel_module_db(this.moduleId, true);
  }
}

function panelAround({ parent }: UiObject): PanelBase | undefined {
  if (!parent) return undefined;
  return parent instanceof PanelBase ? parent : panelAround(parent);
}
