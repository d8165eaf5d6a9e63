/*
 * Guides the player to the host's side bar and offers the reward once the game was started from
 * there. The launch reward module holds the state, and the panel picks one of three pages from it,
 * on opening and again with each launch result. Going to the side bar leaves the panel open, so
 * that it can change its page when the player returns.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { ChannelManager } from '@/platform/ChannelManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UiButton } from '@/toolkit/components/UiButton';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UbbParser } from '@/toolkit/text/UbbParser';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { ChannelModuleLaunchReward } from '../modules/ChannelModuleLaunchReward';

/** Shows the way to the host's side bar, and hands out the reward after a start from there. */
export class PanelSideReward extends defineView(PopupBase, 'ui://channel/PanelSideReward', () => ({
  CC_buttonFinished: UiButton,
  CC_buttonGo: UiButton,
  CC_buttonReward: UiButton,
  CC_labelGameName: GRichTextField,
  CC_labelGameName2: GRichTextField,
  CC_labelRewardAmount: UiText,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // The name is put into marked-up text, where square brackets of its own could be read as tags.
    const gameName = UbbParser.escape(ChannelManager.baseChannelInfo.gameName);
    this.labelGameName.text = `3. 从侧边栏点击[color=#6e086f]【${gameName}】[/color]进入游戏`;
    this.labelGameName2.text = gameName;
    this.labelRewardAmount.text = '100';
    MsgHandler.registerListener(this, BaseMsg.SDK_LAUNCH_REWARD_RESULT, () => this.showState());
    this.showState();
  }

  onClickButtonGo(): void {
    SdkBridgeTavoSDKV7.navigateLaunchRewardScene();
  }

  onClickButtonReward(): void {
    // The module does the paying. Without a module, the tap merely closes the panel.
    ChannelModuleLaunchReward.inst?.recieveReward();
    this.close();
  }

  onClickButtonFinished(): void {
    this.close();
  }

  private showState(): void {
    const module = ChannelModuleLaunchReward.inst;
    // A reward ready to take wins over one marked as launched. With no module, the page asks the
    // player to finish the task.
    if (module?.canLaunchReward) this.setPage('page', 'canReward');
    else this.setPage('page', module?.isLaunchReward ? 'obtained' : 'needFinish');
  }
}
