/*
 * Shows one promoted game and keeps asking the host for the next one. A request goes out when more
 * than 30 seconds have passed since the last, or when a jump to another game is reported as
 * successful. Both ways stamp the time, so a successful jump also puts off the timed refresh. The
 * answer arrives through the listener, which fills the icon.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Tools } from '@/foundation/Tools';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { defineView } from '@/ui/view/defineView';
import { CustomJumpGameIcon } from '../promotions/CustomJumpGameIcon';
import { listenToPromotions } from '../promotions/Promotion';
import { SlotUiBase } from './SlotUiBase';

const REFRESH_SECONDS = 30;

/** One promoted game that shakes. Another takes its place after a while, or once it was tried. */
export class CustomChannelSlotUiJumpGameSingle extends defineView(
  SlotUiBase,
  'ui://channel/CustomChannelSlotUiJumpGameSingle',
  () => ({
    CC_jumpGameIcon: CustomJumpGameIcon,
  }),
) {
  /**
   * Minus infinity makes the first update send a request without waiting.
   */
  private lastRequestTime = Number.NEGATIVE_INFINITY;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    listenToPromotions(this, 'single', ([{ index, url }]) => this.jumpGameIcon.fillData(index, 'single', url));
    MsgHandler.registerListener(this, BaseMsg.SDK_JUMP_OTHER_GAME_RESULT, ({ bSuccessful }) => {
      if (bSuccessful) this.request();
    });
    this.jumpGameIcon.playShake();
  }

  override update(dt: number): void {
    super.update(dt);
    if (Tools.time() - this.lastRequestTime > REFRESH_SECONDS) this.request();
  }

  private request(): void {
    this.lastRequestTime = Tools.time();
    SdkBridgeTavoSDKV7.openJump(null, 'single', 1);
  }
}
