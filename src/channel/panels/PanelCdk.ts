/*
 * Sends the typed gift code to the host and closes once that code has been accepted. The success
 * message arrives later through MsgHandler, so the panel remembers the code it sent and compares
 * it with the input.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { ChannelManager } from '@/platform/ChannelManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UiButton } from '@/toolkit/components/UiButton';
import { GTextInput } from '@/toolkit/text/GTextInput';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

/** Takes a gift code. The host checks it, and the bridge grants what it is worth. */
export class PanelCdk extends defineView(PopupBase, 'ui://setting/PanelCdk', () => ({
  CC_buttonClose: UiButton,
  CC_buttonSure: UiButton,
  CC_inputText: GTextInput,
})) {
  /**
   * The last code that the bridge agreed to send. A refused one does not replace it.
   */
  private sentCode?: string;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_USE_CDK_SUCCESSFUL]: () => {
        mgrTip.showMsgTip('兑换成功!');
        // Meanwhile the player may have typed another.
        if (this.inputText.text === this.sentCode) this.close();
      },
    });
  }

  /**
   * After "A" was sent, a refused second tap on "A" stays silent, while a refused "B" brings the
   * tip that the earlier code is still being checked. An empty input never reaches the bridge.
   */
  onClickButtonSure(): void {
    const code = this.inputText.text;
    if (!code) mgrTip.showMsgTip('请输入兑换码');
    else if (SdkBridgeTavoSDKV7.useCdk(ChannelManager.channelInfo.uuid, code)) this.sentCode = code;
    else if (code !== this.sentCode) mgrTip.showMsgTip('上一个兑换码还在核对，请稍候');
  }

  onClickButtonClose(): void {
    this.close();
  }
}
