/*
 * Lets the player follow the game's accounts and claim the reward for it. The follow module holds
 * the state, and the texts of both buttons are derived from it whenever it reports a change.
 * Without that module the panel still opens, and treats both accounts as not followed.
 */
import { CopManager } from '@/config/CopManager';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';
import { ACCOUNT_TYPE, ChannelModuleFollow } from '../modules/ChannelModuleFollow';
import { describeRewards } from './describeRewards';

/** Offers the reward for following the game's accounts. */
export class PanelFollow extends defineView(CustomPanelBase, 'ui://channel/PanelFollow', () => ({
  CC_buttonCancel: UiButton,
  CC_buttonFollow: UiButton,
  CC_buttonFollowKuaishou: UiButton,
  CC_labeContent: UiText,
  CC_labelTitle: UiText,
})) {
  override readonly PANEL_NAME = '关注界面';
  private readonly module = ChannelModuleFollow.withId('follow');

  override isTimeStop(): boolean {
    return true;
  }

  override isContentFullScreen(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    // Filled before the base class's own loading step, so that this step already finds the texts
    // in place.
    this.fill();
    super.onResourceLoaded();
    MsgHandler.registerListener(this, BaseMsg.FOLLOW_STATE_CHANGED, () => this.fill());
  }

  /**
   * One button with two tasks. It claims the reward if the official account is followed and the
   * reward still open, and otherwise asks to follow. Once the reward is taken, a tap ends in the
   * thank-you tip of follow().
   */
  onClickButtonFollow(): void {
    const { module } = this;
    if (module?.isFollowed(ACCOUNT_TYPE.OFFICIAL) && !module.isRewardReceived()) {
      module.recieveReward();
      // Redraws at once, so the title moves from the offer to the taken text as soon as the module
      // counts the reward as received.
      this.fill();
    } else {
      this.follow(ACCOUNT_TYPE.OFFICIAL);
    }
  }

  onClickButtonFollowKuaishou(): void {
    this.follow(ACCOUNT_TYPE.KUAISHOU);
  }

  onClickButtonCancel(): void {
    this.close();
  }

  private follow(type: ACCOUNT_TYPE): void {
    if (this.module?.isFollowed(type)) mgrTip.showMsgTip('已关注，谢谢');
    else SdkBridgeTavoSDKV7.followOfficialAccount(type);
  }

  private fill(): void {
    const { module } = this;
    // Used only when the official account is followed. Until then the button keeps its invitation
    // to follow.
    const onceFollowed = module?.isRewardReceived() ? '已领取' : '领取奖励';
    this.labeContent.text = `成功关注可获得以下奖励：\n${describeRewards('follow')}`;
    this.buttonFollow.title = module?.isFollowed(ACCOUNT_TYPE.OFFICIAL) ? onceFollowed : '关注领取';
    // A configuration switch decides whether the second account is offered at all.
    this.buttonFollowKuaishou.visible = CopManager.getBooleanValue('b_follow_kuaishou');
    this.buttonFollowKuaishou.title = module?.isFollowed(ACCOUNT_TYPE.KUAISHOU) ? '已关注快手' : '关注快手';
  }
}
