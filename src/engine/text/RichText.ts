import type { Point } from '../math/Vec2';
import { resources } from '../resources/resources';
import { SpriteFrame } from '../resources/SpriteFrame';
import { Label } from './Label';
import type { Span } from './layoutText';
import { parseMarkup } from './parseMarkup';

/** A label whose text has tags: b, i, u, color=, size=, outline width= color=, br, img src=, on click=. */
export class RichText extends Label {
  /** Finds the inline pictures. They must be loaded when the text is laid out. */
  imageOf = (name: string): SpriteFrame | null => resources.get(name, SpriteFrame);

  /** The link under a point of the node's space. */
  linkAt(point: Point): string | null {
    const depth = this.textTop - point.y;
    const line = this.layout.lines.find(({ top, height }) => depth >= top && depth < top + height);
    if (!line) return null;
    const offset = point.x - this.leftOf(line);
    return line.cells.find(({ x, width }) => offset >= x && offset < x + width)?.span.link ?? null;
  }

  protected override spans(): Span[] {
    return parseMarkup(this.string, this.style, this.imageOf);
  }
}
