/*
 * Keeps an engine label in step with a text object's plain text and style. A style change dresses
 * the label again and always refits the box, while a text change does so only if the string
 * differs. Both end in the same fitting step, which sizes the box by the autoSize mode.
 */
import { Label } from '@/engine/text/Label';
import { TextObject } from './TextObject';

/** Text in one style. Whatever it is given shows as it is, never as markup. */
export class UiText extends TextObject {
  readonly renderer = this.node.addComponent(Label);

  /**
   * The renderer field is set only once super() has returned, so it cannot be dressed any earlier.
   */
  constructor() {
    super();
    this.touchable = false;
    this.dress(this.renderer);
  }

  get textWidth(): number {
    return this.renderer.textWidth;
  }

  get textHeight(): number {
    return this.renderer.textHeight;
  }

  protected updateStyle(): void {
    const { renderer, autoSize, singleLine } = this;
    const isSqueezed = autoSize === 'shrink' || (autoSize === 'both' && singleLine && this.maxWidth > 0);
    this.dress(renderer);
    renderer.setStyle({
      overflow: isSqueezed ? 'shrink' : 'none',
      wrap: !singleLine && (autoSize !== 'both' || this.maxWidth > 0),
    });
    renderer.string = this.plainText;
    this.#fitToText();
  }

  /** Some texts are set in every frame, and are measured only when they change. */
  protected updateText(): void {
    const text = this.plainText;
    if (text === this.renderer.string) return;
    this.renderer.string = text;
    this.#fitToText();
  }

  protected override handleSizeChanged(): void {
    // Only in 'height' mode does the fit depend on the width.
    if (!this.isBuilding && this.autoSize === 'height') this.#fitToText();
  }

  #fitToText(): void {
    const { renderer, singleLine } = this;
    if (this.autoSize === 'height') this.height = renderer.measure(singleLine ? 0 : this.width).height;
    if (this.autoSize !== 'both') return;
    const { width, height } = renderer.measure(singleLine ? 0 : this.maxWidth);
    // Rounding up keeps the box at least as wide as the text: 40.2 becomes 41.
    this.setSize(Math.ceil(width), height);
  }
}
