import type { Color } from '@/engine/math/Color';
import type { Point } from '@/engine/math/Vec2';
import { Transition } from '@/toolkit/motion/Transition';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { ScreenTip } from './ScreenTip';

export interface MsgTipEntry {
  text: string;
  /** Where the tip's centre lies. */
  startPosition?: Point | null;
  color?: Color | string | null;
  strokeColor?: Color | string | null;
}

/** A line of text that floats over everything for a moment. */
export class CustomMsgTip extends defineView(ScreenTip<MsgTipEntry>, 'ui://base/CustomMsgTip', () => ({
  cc_richTextMsg: UiText,
  cc_spriteBg: UiImage,
  cc_transIn: Transition,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { text, color, strokeColor } = this.context;
    this.touchable = false;
    this.richTextMsg.text = text;
    if (color) this.richTextMsg.color = color;
    if (strokeColor) this.richTextMsg.strokeColor = strokeColor;
  }

  /** Without its package there is nothing to show. */
  override onResourceFailed(): void {
    this.dispose();
  }

  @requireResourceLoaded
  play(): void {
    this.transIn.play(() => this.dispose());
  }

  protected override place(): void {
    const centre = this.context.startPosition;
    if (centre) this.setPosition(centre.x - this.width / 2, centre.y - this.height / 2);
    else this.setPosition((ViewManager.width - this.width) / 2, ViewManager.height * 0.45);
  }
}
