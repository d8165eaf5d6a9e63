/*
 * Puts message tips into a timed queue and opens the prompt and picker panels, unless the manager
 * is disabled. `init` makes the queue, and `onLoad` opens it and starts to listen for tip
 * messages, so `init` has to come first. The prompt methods bring their arguments into one
 * context, with texts and callbacks in lists that match by index, and leave the opening to
 * `openPrompt`.
 */
import { Panels } from '@/config/Panels';
import type { Color } from '@/engine/math/Color';
import type { Point } from '@/engine/math/Vec2';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Manager } from '@/foundation/managers/Manager';
import { ViewManager } from '@/ui/ViewManager';
import { MsgTipQueue } from './MsgTipQueue';
import type { PanelPrompt, PromptCallback, PromptContext } from './PanelPrompt';

/** A choice among names, as the picker panel takes it from the framework. */
export interface PickerRequest {
  title: string;
  conf: readonly string[];
  callback?: (index: number, name: string) => void;
  bKeepDialogOpen: boolean;
}

/** The framework's own tips, prompts and picker. The game switches it off and uses `mgrTip` in its place. */
export class TipManager extends Manager {
  private static msgTipQueue: MsgTipQueue;

  static override init(): void {
    super.init();
    this.msgTipQueue = new MsgTipQueue(0.3);
  }

  static override onLoad(): void {
    super.onLoad();
    // Tips asked for between `init` and this point have been waiting in the queue and start to
    // show now.
    this.msgTipQueue.open();
    // The message carries only a text, so such a tip takes the default place and colours.
    MsgHandler.registerListeners(this, { [BaseMsg.SHOW_MSG_TIP]: text => this.showMsgTip(text) });
  }

  static showMsgTip(text: string, startPosition?: Point, color?: Color, strokeColor?: Color): void {
    // While the manager is disabled the tip is dropped, not kept for later.
    if (!this.warnIfDisabled()) this.msgTipQueue.add({ text, startPosition, color, strokeColor });
  }

  static alertPrompt0(title: string, content: string, extra?: object): PanelPrompt | null {
    // Without texts the panel hides both of its buttons, so the returned panel is the caller's
    // hold on it.
    return this.openPrompt({ ...extra, title, content, btnTexts: [], callbacks: [] });
  }

  static alertPrompt(
    title: string,
    content: string,
    text: string,
    callback?: PromptCallback,
    extra?: object,
  ): PanelPrompt | null {
    // `extra` is spread first, so a key of the same name in it cannot replace the title, the
    // content, the texts or the callbacks.
    return this.openPrompt({ ...extra, title, content, btnTexts: [text], callbacks: [callback] });
  }

  static alertPrompt2(
    title: string,
    content: string,
    text1: string,
    text2: string,
    callback1?: PromptCallback,
    callback2?: PromptCallback,
    extra?: object,
  ): PanelPrompt | null {
    // Index 0 belongs to the first button and index 1 to the second. A callback left out keeps its
    // slot as undefined, so the second never slips to the first button.
    return this.openPrompt({ ...extra, title, content, btnTexts: [text1, text2], callbacks: [callback1, callback2] });
  }

  static alertPrompt3(
    title: string,
    content: string,
    text1: string,
    text2: string,
    text3: string,
    callback1?: PromptCallback,
    callback2?: PromptCallback,
    callback3?: PromptCallback,
    extra?: object,
  ): PanelPrompt | null {
    const callbacks = [callback1, callback2, callback3];
    return this.openPrompt({ ...extra, title, content, btnTexts: [text1, text2, text3], callbacks });
  }

  static showPicker(
    title: string,
    conf: PickerRequest['conf'],
    callback?: PickerRequest['callback'],
    bKeepDialogOpen = false,
  ): void {
    if (this.warnIfDisabled()) return;
    ViewManager.openPanel(Panels.PanelPicker, { title, conf, callback, bKeepDialogOpen }, null, true);
  }

  static override _runInspection(): boolean {
    const { LOG_LEVEL_ERROR, LOG_LEVEL_WARN } = this;
    return this._inspectionView({
      CustomMsgTip: LOG_LEVEL_ERROR,
      PanelPrompt: LOG_LEVEL_ERROR,
      PanelPicker: LOG_LEVEL_WARN,
    });
  }

  private static openPrompt(context: PromptContext): PanelPrompt | null {
    // Callers get null while the manager is disabled and have to allow for it.
    return this.warnIfDisabled() ? null : ViewManager.openPanel(Panels.PanelPrompt, context);
  }
}
