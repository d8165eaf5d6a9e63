/*
 * Lists the games that carry a trial reward and keeps the list current. The panel requests them on
 * loading, and again after each reward the host reports as successful, so that the received marks
 * follow.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UiList } from '@/toolkit/components/UiList';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomJumpGameRewardItem } from './CustomJumpGameRewardItem';
import { ALL, listenToPromotions } from './Promotion';

/** The games that the host pays for trying. */
export class PanelJumpGameReward extends defineView(PopupBase, 'ui://channel/PanelJumpGameReward', () => ({
  CC_list: UiList,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    listenToPromotions(this, 'reward', promotions => {
      // The renderer is set again for each answer, since it reads from the array it was created
      // with. It comes before the count, so that cells are drawn from the new games.
      this.list.setRenderer(CustomJumpGameRewardItem, (index, cell) => cell.fillData(promotions[index]));
      this.list.numItems = promotions.length;
    });

    const request = () => SdkBridgeTavoSDKV7.openJump(null, 'reward', ALL);
    MsgHandler.registerListener(this, BaseMsg.SDK_JUMP_OTHER_GAME_REWARD_RESULT, ({ bSuccessful }) => {
      if (bSuccessful) request();
    });
    // Sent last, when both listeners are in place to take the answer.
    request();
  }
}
