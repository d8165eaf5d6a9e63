/*
 * Offers to install a desktop shortcut and shows the amount of its reward. The install button only
 * starts the request. The result comes back as a message, which closes the panel on success.
 */
import { db } from '@/config/db';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

/** Offers the reward for putting the game on the desktop. The module pays it. */
export class PanelShortcut extends defineView(PopupBase, 'ui://channel/PanelShortcut', () => ({
  CC_buttonCancel: UiButton,
  CC_buttonInstall: UiButton,
  CC_labeContent: UiText,
  CC_labelRewardAmount: UiText,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Only the first reward is shown, so a list starting with the pair 5, 200 gives "200". A
    // missing row or an empty list gives "0".
    const amount = db.get_from_channel_module_db('shortcut')?.rewards.at(0)?.[1];
    this.labelRewardAmount.text = String(amount ?? 0);
    MsgHandler.registerListener(this, BaseMsg.SDK_INSTALL_SHORTCUT_RESULT, ({ bSuccessful }) => {
      // After a failure the panel stays open, so the player can try again.
      if (bSuccessful) this.close();
    });
  }

  onClickButtonInstall(): void {
    SdkBridgeTavoSDKV7.installShortcut();
  }

  onClickButtonCancel(): void {
    this.close();
  }
}
