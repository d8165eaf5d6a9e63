/*
 * Lets a colour be picked by touch and writes it straight into the caller's object. `pick` is
 * loaded from the colour once; afterwards each touch on the strip or the square changes `pick`,
 * stores the colour made from it in `obj[key]`, calls the callback and moves the marks.
 */
import { Panels } from '@/config/Panels';
import type { Color } from '@/engine/math/Color';
import { clamp } from '@/engine/math/scalar';
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiImage } from '@/toolkit/objects/UiImage';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { UiText } from '@/toolkit/text/UiText';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase, PanelStype } from '@/ui/view/PanelBase';
import { colorOf, type Pick, pickOf } from './pickedColor';

export interface ColorEditorContext {
  /** The colour that is edited is `obj[key]`. */
  obj: Record<string, Color>;
  key: string;
  /** Called after every change. */
  callback?: () => void;
}

/** A colour picker for developers: a strip for the hue, a square for how pale and how dark. */
export class PanelColorEditor extends defineView(PanelBase<ColorEditorContext>, 'ui://base/PanelColorEditor', () => ({
  CC_spriteLeft: UiImage,
  CC_spriteRight: GGraph,
  CC_markLeft: GGraph,
  CC_markRight: GGraph,
  CC_graphResultColor: GGraph,
  CC_labelColor: UiText,
})) {
  /**
   * Kept instead of being read back from the colour, which can lose it: a grey has no hue, so
   * `pickOf` would throw the hue mark back to red.
   */
  private pick: Pick = { hue: 0, x: 0, y: 0 };

  static open(obj: Record<string, Color>, key: string, callback?: () => void): void {
    ViewManager.openPanel(Panels.PanelColorEditor, { obj, key, callback });
  }

  override _getPanelStyle(): PanelStype {
    return PanelStype.dialog;
  }

  override getShadowAlpha(): number {
    return 0;
  }

  /**
   * Closing has nothing to save, since every touch has already written its colour.
   */
  override isClickShadowClose(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.pick = pickOf(this.context.obj[this.context.key]);
    // The strip uses only the height and leaves x and y as they were; the square leaves the hue.
    this.followTouches(this.spriteLeft, (_x, hue) => ({ hue }));
    this.followTouches(this.spriteRight, (x, y) => ({ x, y }));
    this.showPick();
  }

  private followTouches(area: UiObject, changeAt: (x: number, y: number) => Partial<Pick>): void {
    FguiTools.registerTouchHandler(area, ({ pos }) => {
      const { x, y } = area.globalToLocal(pos.x, pos.y);
      // A drag beyond the area stays on its edge: 250 in a height of 200 gives 1, not 1.25.
      Object.assign(this.pick, changeAt(clamp(x / area.width, 0, 1), clamp(y / area.height, 0, 1)));
      // A new Color object takes the old one's place, so whoever holds the old one sees no change.
      this.context.obj[this.context.key] = colorOf(this.pick);
      this.context.callback?.();
      this.showPick();
    });
  }

  private showPick(): void {
    const { spriteLeft: strip, spriteRight: square, pick } = this;
    const color = colorOf(pick);
    square.color = colorOf({ hue: pick.hue, x: 1, y: 0 });
    this.markLeft.y = strip.y + pick.hue * strip.height;
    this.markRight.setPosition(square.x + pick.x * square.width, square.y + pick.y * square.height);
    this.graphResultColor.color = color;
    this.labelColor.text = color.toHex();
  }
}
