import { Timer } from '@/foundation/Timer';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { ViewManager } from '@/ui/ViewManager';
import type { CustomMsgTip, MsgTipEntry } from './CustomMsgTip';

/** Shows message tips one after another. It holds them back until it is opened. */
export class MsgTipQueue {
  private waiting: CustomMsgTip['context'][] = [];
  private msgTipTimer: Timer | null = null;
  private isOpen = false;

  constructor(private readonly secondsApart: number) {}

  /** The first time shows what was asked for so far; every later time drops what waits. */
  open(): void {
    if (this.isOpen) this.waiting = [];
    this.isOpen = true;
    this.run();
  }

  /** A host may give no reason, and an empty tip would say as little. */
  add(entry: MsgTipEntry): void {
    if (!entry.text || this.waiting.some(({ text }) => text === entry.text)) return;
    this.waiting.push({ ...entry, panels: ViewManager.getPanels() });
    this.run();
  }

  private run(): void {
    if (!this.isOpen || this.msgTipTimer || this.waiting.length === 0) return;
    this.msgTipTimer = Timer.callLoop(this.secondsApart, () => this.showNext(), true);
    this.showNext();
  }

  private showNext(): void {
    const entry = this.waiting.shift();
    if (!entry) {
      this.msgTipTimer?.stop();
      this.msgTipTimer = null;
      return;
    }

    const tip = ViewManager.createCustom('CustomMsgTip', entry);
    if (!tip) return;
    ViewManager.getLayerRoot(FguiViewLayer.tip)?.addChild(tip);
    tip.play();
  }
}
