/*
 * Once its resource is loaded, shows the ad's event id and the owner view's name from the context,
 * then plays the entry transition.
 */
import { Transition } from '@/toolkit/motion/Transition';
import { UiText } from '@/toolkit/text/UiText';
import { ScreenTip } from '@/ui/tips/ScreenTip';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';

/** Marks where a standing ad would lie, for testing a layout without a host. */
export class CustomDeamonAdDebugArea extends defineView(
  ScreenTip<{ adEventId: string; ownerViewName: string }>,
  'ui://base/CustomDeamonAdDebugArea',
  () => ({ CC_labelInfo: UiText, CC_transIn: Transition }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelInfo.text = `守护广告：[${this.context.adEventId}]\n所属面板：[${this.context.ownerViewName}]`;
    this.transIn.play();
  }

  /**
   * The middle of the design area's lower edge: with a width of 720, x is 360.
   */
  protected override place(): void {
    this.setPosition(ViewManager.width / 2, ViewManager.height);
  }
}
