import { lerp } from '@/engine/math/scalar';
import { tween } from '@/engine/tween/Tween';
import { CTools } from '@/foundation/CTools';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { ScreenTip } from './ScreenTip';

export interface CustomFightPowerChangeContext {
  cur: number;
  next: number;
}

/** The band that counts from the old fight power to the new. */
export class CustomFightPowerChange extends defineView(
  ScreenTip<CustomFightPowerChangeContext>,
  'ui://base/CustomFightPowerChange',
  () => ({
    cc_imageAdd: UiImage,
    cc_imageMinus: UiImage,
    cc_labelAdd: UiText,
    cc_labelCur: UiText,
    cc_labelMinus: UiText,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { cur, next } = this.context;
    const difference = CTools.formatSigal2Chinese(Math.abs(next - cur));
    this.touchable = false;
    this.setPage('state', next > cur ? 'add' : 'minus');
    if (next > cur) this.labelAdd.text = `+${difference}`;
    else this.labelMinus.text = `-${difference}`;

    this.showPower(cur);
    this.playTransition('in-out', () => this.dispose());
    const count = { share: 0 };
    tween(count)
      .delay(0.333)
      .to(0.667, { share: 1 }, { easing: 'sineIn', onUpdate: () => this.showPower(lerp(cur, next, count.share)) })
      .call(() => this.showPower(next))
      .start();
  }

  protected override place(): void {
    this.setPosition((ViewManager.width - this.width) / 2, ViewManager.height * 0.35 - this.height / 2);
  }

  private showPower(power: number): void {
    if (!this.isDisposed) this.labelCur.text = CTools.formatSigal2Chinese(Math.round(power));
  }
}
