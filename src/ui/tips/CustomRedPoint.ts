/*
 * Shows a count on a badge, which pulses without end if its context asks for that.
 */
import { tween } from '@/engine/tween/Tween';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

export interface CustomRedPointContext {
  bTween?: boolean;
}

/** The red badge on something that waits for the player. */
export class CustomRedPoint extends defineView(
  CustomComponentBase<CustomRedPointContext>,
  'ui://base/CustomRedPoint',
  () => ({ cc_labelAmount: UiText }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Scaling works about the centre, so the pulse swells evenly instead of out of one corner.
    this.setPivot(0.5, 0.5);
    if (!this.context.bTween) return;

    const pulse = tween<UiObject>(this);
    // Four steps of 0.3 s and a pause of 0.5 s make a round of 1.7 s. The badge rests at 0.9
    // during the pause.
    for (const scale of [1.1, 0.9, 1.1, 0.9]) pulse.to(0.3, { scaleX: scale, scaleY: scale });
    pulse.delay(0.5).repeatForever().start();
  }

  @requireResourceLoaded
  fillData(count: number): void {
    this.labelAmount.text = String(count);
  }
}
