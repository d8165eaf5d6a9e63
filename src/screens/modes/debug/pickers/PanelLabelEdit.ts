/*
 * Lets the user edit a text and hands the result to the callback of whoever opened the panel. The
 * sure button, the input button, the Enter key and a typed line break all lead to `finish`, which
 * reports the text and closes. Closing in another way, as by a tap on the shadow, reports nothing.
 * Pasting takes two steps: the button asks the host, and the answer comes later as a message.
 */
import { Panels } from '@/config/Panels';
import { BaseMsg } from '@/foundation/BaseMsg';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UiButton } from '@/toolkit/components/UiButton';
import { GEvent } from '@/toolkit/input/GEvent';
import { GTextInput } from '@/toolkit/text/GTextInput';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

export interface PanelLabelEditContext {
  /** Gets the final text, unless the edit is given up. */
  callback: (text: string) => void;
  /**
   * Fills the field at the start, for the user to change.
   */
  pretext?: string;
}

/** Edits one line of text, with the host's clipboard at hand. */
export class PanelLabelEdit extends defineView(PanelBase<PanelLabelEditContext>, 'ui://base/PanelLabelEdit', () => ({
  CC_buttonCopy: UiButton,
  CC_buttonInput: [UiButton, 'onClickButtonSure'],
  CC_buttonPaste: UiButton,
  CC_buttonSure: UiButton,
  CC_inputText: GTextInput,
})) {
  override readonly PANEL_NAME = '编辑器-文本输入';

  static open(callback: (text: string) => void, pretext?: string): void {
    ViewManager.openPanel(Panels.PanelLabelEdit, { callback, pretext });
  }

  override getShadowAlpha(): number {
    return 0;
  }

  override isClickShadowClose(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { inputText } = this;
    inputText.text = this.context.pretext;
    inputText.requestFocus();
    // A line break counts as Enter: "ab" followed by a break is reported as "ab".
    inputText.on(GEvent.TEXT_CHANGE, text => {
      if (text.includes('\n')) this.finish(text.replace('\n', ''));
    });
    // In a field of one line the Enter key submits and leaves no line break.
    inputText.on(GEvent.Submit, () => this.finish(inputText.text));
    // The host's answer replaces the whole text, not just a selection.
    MsgHandler.registerListener(this, BaseMsg.SDK_GET_CLIPBOARD_DATA_RESULT, ({ clipboardData }) => {
      inputText.editBox.blur();
      inputText.text = clipboardData;
    });
  }

  @requireResourceLoaded
  override close(bImmediate = false): void {
    this.inputText.editBox.blur();
    this.inputText.text = '';
    super.close(bImmediate);
  }

  onClickButtonSure(): void {
    this.finish(this.inputText.text);
  }

  onClickButtonCopy(): void {
    log.log('PanelLabelEdit.onClickButtonCopy');
    SdkBridgeTavoSDKV7.setClipboardData(this.inputText.text);
  }

  onClickButtonPaste(): void {
    log.log('PanelLabelEdit.onClickButtonPaste');
    SdkBridgeTavoSDKV7.getClipboardData();
  }

  /**
   * The callback runs before `close`, which empties the field. An empty text is reported like any
   * other.
   */
  private finish(text: string): void {
    this.context.callback(text);
    this.close();
  }
}
