import type { Color } from '@/engine/math/Color';
import type { Point } from '@/engine/math/Vec2';
import { Transition } from '@/toolkit/motion/Transition';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import type { PanelBase } from '@/ui/view/PanelBase';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { ScreenTip } from './ScreenTip';

export interface MsgTipEntry {
  text: string;
  /** Where the tip's centre lies. */
  startPosition?: Point | null;
  color?: Color | string | null;
  strokeColor?: Color | string | null;
}

interface MsgTipContext extends MsgTipEntry {
  /** What was open when the tip was asked for. */
  panels?: readonly PanelBase[];
}

/** Above the title of a dialog. */
const TOP_OVER_DIALOG = 16;

/** A line of text that floats over everything for a moment. It makes way for what opens meanwhile. */
export class CustomMsgTip extends defineView(ScreenTip<MsgTipContext>, 'ui://base/CustomMsgTip', () => ({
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

  override update(dt: number): void {
    super.update(dt);
    this.place();
  }

  protected override place(): void {
    const { startPosition, panels } = this.context;
    const isOutdated = panels && ViewManager.getPanels().some(panel => !panel.bClosing && !panels.includes(panel));
    const latest = this.parent?.children.findLast(child => child instanceof CustomMsgTip) ?? this;
    // The top has room for one.
    this.visible = !isOutdated || latest === this;
    // What has opened since has something else to say in the middle. The plate has a motion of its own.
    if (isOutdated) this.placeAtTop(TOP_OVER_DIALOG - (this.getChild('plate')?.y ?? 0));
    else if (startPosition) this.setPosition(startPosition.x - this.width / 2, startPosition.y - this.height / 2);
    else this.setPosition((ViewManager.width - this.width) / 2, ViewManager.height * 0.45);
  }
}
