import { UiRoot } from '@/toolkit/components/UiRoot';
import type { UiObject } from '@/toolkit/objects/UiObject';

/** Shows a bubble until something else is touched. The button that brought it may put it away itself. */
export function showBubble(bubble: UiObject, button: UiObject): void {
  const { inputProcessor } = UiRoot.inst;
  bubble.visible = true;
  inputProcessor.captureCallback = ({ initiator }) => {
    if ([bubble, button].some(own => initiator?.node.isChildOf(own.node))) return;
    bubble.visible = false;
    inputProcessor.captureCallback = undefined;
  };
}
