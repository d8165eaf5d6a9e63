/*
 * Turns bracket markup into the engine's tags, shows them through a child node, and fits field and
 * text to each other. A style change dresses the renderer and then sets the text again; setting
 * the text ends in `#fitToText`, which measures, resizes the field and places the child node. A
 * size change from elsewhere enters at that same fitting step, an anchor change only at the
 * placing.
 */
import type { Point } from '@/engine/math/Vec2';
import { Node } from '@/engine/Node';
import { RichText } from '@/engine/text/RichText';
import { GEvent } from '../input/GEvent';
import type { TextData } from '../packageData';
import { UiConfig } from '../UiConfig';
import { GRichTextImageAtlas } from './GRichTextImageAtlas';
import { TextObject } from './TextObject';
import { UbbParser } from './UbbParser';

const SHARE_ABOVE = { top: 0, middle: 0.5, bottom: 1 };

/** Text with colours, sizes, links and pictures. It always wraps by its width and ignores letter spacing and shadows. */
export class GRichTextField extends TextObject {
  readonly renderer = new Node('NodeRichText').addComponent(RichText);
  /**
   * A change to this or to `linkColor` shows only when the text is converted again, for example by
   * `flushVars`.
   */
  linkUnderline = UiConfig.linkUnderline;
  linkColor: string | undefined;
  #fitting = false;

  constructor() {
    super();
    const pictures = new GRichTextImageAtlas(() => {
      // A picture can arrive after the field is disposed; otherwise the text is set anew to make
      // room for it.
      if (!this.isDisposed) this.flushVars();
    });
    this.renderer.imageOf = name => pictures.getSpriteFrame(name);
    this.renderer.node.setAnchorPoint(0, 1);
    this.node.addChild(this.renderer.node);
    this.#styleRenderer();
  }

  get textWidth(): number {
    return this.width;
  }

  /** Raises `LINK` when a touch ends on a link. The point is global. */
  handleTouchEnd(point: Point): void {
    const { node } = this.renderer;
    const { x, y } = this.globalToLocal(point.x, point.y);
    // From the anchor with y down to the text's upper left corner with y up: with size 200 by 100,
    // anchor (0, 0), pivot (0.5, 0.5) and a text at the top, a touch at (30, 20) becomes (30,
    // -20).
    const link = this.renderer.linkAt({
      x: x + (this.anchorX - this.pivotX) * this.width - node.x,
      y: (this.pivotY - this.anchorY) * this.height - y - node.y,
    });
    if (link !== null) this.node.emit(GEvent.LINK, link);
  }

  /** In a layout it lets touches through unless it has links or is told to catch them. */
  override setup_beforeAdd(data: TextData): void {
    this.touchable = data.text?.includes('[url') ?? false;
    super.setup_beforeAdd(data);
  }

  protected override get userDataComplaint(): string {
    return '异常 GRichTextField readUserData:';
  }

  protected updateStyle(): void {
    this.#styleRenderer();
    this.updateText();
  }

  protected updateText(): void {
    const markup = this.ubbEnabled ? this.#convert(this.filledText) : this.filledText;
    const sizes = [...markup.matchAll(/<size=(\d+)>/g)].map(([, size]) => Number(size));
    const largest = Math.max(-1, ...sizes);
    // With font size 20 and leading 3 a line is 23 high; a `<size=30>` makes it 30, without
    // leading, and a `<size=16>` leaves it at 23.
    this.renderer.setStyle({ lineHeight: largest > this.fontSize ? largest : this.fontSize + this.leading });
    this.renderer.string = markup && this.#wrapInStyle(markup);
    this.#fitToText();
  }

  protected override handleSizeChanged(): void {
    if (!this.isBuilding) this.#fitToText();
  }

  protected override handleAnchorChanged(): void {
    this.#placeRenderer();
  }

  #styleRenderer(): void {
    this.dress(this.renderer);
    // Must follow `dress`, which sets the spacing and shadow of the style.
    this.renderer.setStyle({ letterSpacing: 0, shadowX: 0, shadowY: 0, overflow: 'none' });
  }

  #convert(text: string): string {
    const parser = new UbbParser();
    parser.linkUnderline = this.linkUnderline;
    parser.linkColor = this.linkColor;
    return parser.toMarkup(text);
  }

  #wrapInStyle(markup: string): string {
    let text = markup;
    if (this.bold) text = `<b>${text}</b>`;
    if (this.italic) text = `<i>${text}</i>`;
    if (this.underline) text = `<u>${text}</u>`;
    text = `<color=${this.shownColor(this.color).toHex()}>${text}</color>`;
    if (this.stroke === 0) return text;
    return `<outline width=${this.stroke} color=${this.shownColor(this.strokeColor).toHex()}>${text}</outline>`;
  }

  /** A field of fixed size never gets lower, but grows with a text that is higher. */
  #fitToText(): void {
    // `setSize` below can lead back here through `handleSizeChanged`.
    if (this.#fitting) return;
    this.#fitting = true;
    const { renderer, autoSize } = this;
    const wrapWidth = autoSize === 'both' ? this.maxWidth : this.width;
    const measured = renderer.measure(wrapWidth);
    const width = autoSize === 'both' ? Math.ceil(measured.width) : this.width;
    const isFixed = autoSize === 'none' || autoSize === 'shrink';
    renderer.setStyle({ wrap: wrapWidth > 0 });
    this.setSize(width, isFixed ? Math.max(this.height, measured.height) : measured.height);
    // The node gets the text's height, not the field's; `#placeRenderer` shares out the
    // difference.
    renderer.node.setContentSize(this.width, measured.height);
    this.#placeRenderer();
    this.#fitting = false;
  }

  #placeRenderer(): void {
    const { node } = this.renderer;
    // A text 40 high in a field of 100 starts 30 below the top for `middle` and 60 for `bottom`.
    const above = (this.height - node.height) * SHARE_ABOVE[this.verticalAlign];
    node.setPosition(-this.pivotX * this.width, this.pivotY * this.height - above);
  }
}
