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
  /** Where the screen has room for it. */
  top?: number;
}

/** Between the top's buttons and the head of the hero or pet. */
const TOP = 190;
/** Above the title of a dialog, which stands in the middle of the screen. */
const TOP_OVER_DIALOG = 100;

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
  /** What it tells of happened there, and is gone with it. */
  private readonly screen = ViewManager.getPanels().at(0);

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

  override update(dt: number): void {
    super.update(dt);
    if (ViewManager.getPanels().at(0) !== this.screen) this.dispose();
    else this.place();
  }

  protected override place(): void {
    const isOverDialog = ViewManager.getPanels().some(panel => !panel.bClosing && !panel.isScreenSized());
    this.placeAtTop(isOverDialog ? TOP_OVER_DIALOG : (this.context.top ?? TOP));
  }

  private showPower(power: number): void {
    if (!this.isDisposed) this.labelCur.text = CTools.formatSigal2Chinese(Math.round(power));
  }
}
