/*
 * Lays out a string in the node's rectangle and paints it glyph by glyph. `spans` supplies the
 * styled pieces, `layout` turns them into lines and keeps the result until text, style or node
 * size changes, and `draw` paints from it in up to three passes. Sizes are asked from the same
 * layout, so they are right at once after a change, without waiting for a frame. Subclasses change
 * what is shown by overriding `spans`.
 */
import type { Painter } from '../draw/Painter';
import { Renderer } from '../draw/Renderer';
import { Color } from '../math/Color';
import { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import type { Size } from '../math/Vec2';
import { type Cell, type Line, layoutText, MIDDLE_HEIGHT, type Span, shrinkText, type TextLayout } from './layoutText';
import { DEFAULT_TEXT_STYLE, type TextStyle } from './textStyle';

/**
 * The share of the free room that lies before the text, to its left or above it.
 */
const SHARE_BEFORE = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1 };
/**
 * Both scratch objects are shared by all labels, so their contents hold only until the next use.
 */
const area = new Rect();
const placement = new Matrix();

/** Shadows and outlines of all characters lie under all their fillings. */
type Pass = 'shadow' | 'outline' | 'fill';

/** Text, aligned in its node's rectangle. All text is drawn from one atlas of glyphs, so changing it is cheap. */
export class Label extends Renderer {
  string = '';
  #style = DEFAULT_TEXT_STYLE;
  #laidOut: { layout: TextLayout; text: string; style: TextStyle; width: number; height: number } | null = null;
  /** Each character brings its own colour. */
  readonly #look = { color: Color.WHITE, overlay: Color.BLACK, grayed: false, additive: false };

  get style(): Readonly<TextStyle> {
    return this.#style;
  }

  /** Changes what is given and keeps the rest. */
  set style(changes: Partial<TextStyle>) {
    this.setStyle(changes);
  }

  setStyle(changes: Partial<TextStyle>): void {
    // Must stay a new object: `layout` notices a change of style by identity alone, and the
    // default style is shared between labels.
    this.#style = { ...this.#style, ...changes };
  }

  get textWidth(): number {
    return this.layout.width;
  }

  get textHeight(): number {
    return this.layout.height;
  }

  /** The size of the text at its full font size, wrapped at that width; 0 does not wrap. */
  measure(wrapWidth = 0): Size {
    // Neither uses nor replaces the stored layout, and ignores the node's size and any shrinking.
    return layoutText(this.spans(), this.#style, wrapWidth);
  }

  override copyFrom(original: this, copyOf: (value: unknown) => object | undefined): void {
    super.copyFrom(original, copyOf);
    // Sharing the object is enough, since a later `setStyle` on either label replaces its own and
    // leaves the other's alone.
    this.#style = original.style;
  }

  override draw(painter: Painter): void {
    if (this.string === '') return;
    this.#look.overlay = this.overlay;
    this.#look.grayed = this.grayed;
    painter.setLook(this.#look);
    this.paint(painter);
  }

  protected paint(painter: Painter): void {
    const { overflow, shadowX, shadowY } = this.#style;
    const { node, layout } = this;
    // Clips only when something sticks out, so text that fits needs no clip.
    const cut = overflow === 'clamp' && (layout.width > node.width || layout.height > node.height);
    if (cut) painter.pushClip(node.getLocalRect(area), 0, false);
    if (shadowX !== 0 || shadowY !== 0) this.paintPass(painter, 'shadow', shadowX, shadowY);
    this.paintPass(painter, 'outline', 0, 0);
    this.paintPass(painter, 'fill', 0, 0);
    if (cut) painter.popClip();
  }

  protected spans(): Span[] {
    // A null colour is looked up while painting, so a new label colour needs no new layout.
    return [{ text: this.string, style: this.#style, color: null }];
  }

  protected get layout(): TextLayout {
    const { width, height } = this.node;
    const style = this.#style;
    const last = this.#laidOut;
    if (last?.text === this.string && last.style === style && last.width === width && last.height === height) {
      return last.layout;
    }
    const layout =
      style.overflow === 'shrink'
        ? shrinkText(this.spans(), style, width, height)
        : layoutText(this.spans(), style, style.wrap ? width : 0);
    this.#laidOut = { layout, text: this.string, style, width, height };
    return layout;
  }

  protected get textTop(): number {
    const { height, anchorY } = this.node;
    // The node's y points up. With height 100, anchor 0.5 and text 40 high, "middle" gives 50 - 60
    // * 0.5 = 20, so the text runs from 20 to -20. Text higher than the node makes the free room
    // negative and sticks out on both sides.
    return (1 - anchorY) * height - (height - this.layout.height) * SHARE_BEFORE[this.#style.verticalAlign];
  }

  protected leftOf(line: Line): number {
    const { width, anchorX } = this.node;
    // Each line is aligned by its own width: a centred line of 60 in a node of 100 with its anchor
    // in the middle starts at -50 + 40 * 0.5 = -30.
    return -anchorX * width + (width - line.width) * SHARE_BEFORE[this.#style.align];
  }

  private paintPass(painter: Painter, pass: Pass, shiftX: number, shiftY: number): void {
    const top = this.textTop + shiftY;
    for (const line of this.layout.lines) {
      const left = this.leftOf(line) + shiftX;
      for (const cell of line.cells) this.paintCell(painter, pass, cell, left + cell.x, top - line.baseline);
    }
  }

  private paintCell(painter: Painter, pass: Pass, cell: Cell, x: number, y: number): void {
    const { style, color, image } = cell.span;
    if (pass === 'outline' && style.outlineWidth <= 0) return;
    if (image) {
      // Pictures have neither shadow nor outline. They are centred on the middle of the
      // characters, not set on the baseline.
      if (pass === 'fill') this.paintImage(painter, image, x, y + cell.face.size * MIDDLE_HEIGHT);
      return;
    }
    const edge = pass === 'shadow' ? style.shadowColor : style.outlineColor;
    const ink = pass === 'fill' ? (color ?? this.color) : edge;
    // The label's alpha fades everything, but must count only once where its own colour is the
    // ink. At half alpha the filling gets 0.5, while an outline that is itself half transparent
    // gets 0.25.
    painter.setTint(ink.rgb, (ink === this.color && pass === 'fill' ? 1 : ink.a / 255) * (this.color.a / 255));
    // The shadow is as wide as the outlined character, not just its filling.
    painter.glyph(cell.face, cell.codePoint, x, y, pass === 'fill' ? 0 : style.outlineWidth);
    if (pass === 'fill' && style.underline)
      painter.rectangle(x, y - cell.face.size / 5, cell.width, cell.face.size / 14);
  }

  private paintImage(
    painter: Painter,
    { frame, width, height }: NonNullable<Span['image']>,
    x: number,
    middle: number,
  ) {
    const { scale } = this.layout;
    const top = middle + (height * scale) / 2;
    // White keeps the picture's own colours; only the label's alpha applies.
    painter.setTint(Color.WHITE.rgb, this.color.a / 255);
    painter.picture(
      frame,
      placement.compose(x, top, 0, (width * scale) / frame.width, (-height * scale) / frame.height),
    );
  }
}
