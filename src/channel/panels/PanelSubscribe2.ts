import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { ChannelModuleSubscribe } from '../modules/ChannelModuleSubscribe';
import { describeRewards } from './describeRewards';

const MODULE_ID = 'subscribe2';

/** Offers the reward for subscribing to the host's messages. The module pays it. */
export class PanelSubscribe2 extends defineView(PanelBase, 'ui://channel/PanelSubscribe2', () => ({
  CC_buttonCancel: UiButton,
  CC_buttonSubscribe: UiButton,
  CC_labeContent: UiText,
  CC_labelTitle: UiText,
})) {
  override onResourceLoaded(): void {
    // The text decides the height, by which the panel is centred.
    this.labeContent.text = `成功订阅可获得以下奖励：\n${describeRewards(MODULE_ID)}`;
    super.onResourceLoaded();
    MsgHandler.registerListener(this, BaseMsg.SDK_SUBSCRIBE_SUCCESS, () => this.close());
  }

  onClickButtonSubscribe(): void {
    ChannelModuleSubscribe.withId(MODULE_ID)?.subscribe();
  }

  onClickButtonCancel(): void {
    this.close();
  }
}
