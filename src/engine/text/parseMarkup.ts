/*
 * Turns a string with tags into a flat list of spans, each carrying its complete style. The text
 * is walked from tag to tag: what lies between becomes a span in the current style, an opening tag
 * saves that style and derives a new one, and a closing tag brings the saved one back. Entities
 * are decoded only after the tags are found, so an escaped bracket never starts a tag.
 */
import { Color } from '../math/Color';
import type { SpriteFrame } from '../resources/SpriteFrame';
import type { Span } from './layoutText';
import type { TextStyle } from './textStyle';

/**
 * The lookahead demands that the name ends there, or `<bad>` would be taken for `b`.
 */
const TAG = /<(\/?)(b|i|u|color|size|outline|on|br|img)(?=[\s=/>])([^<>]*)>/gi;
const ATTRIBUTE = /(\w*)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s/]+))/g;
const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'", nbsp: ' ' };

type Attributes = Record<string, string | undefined>;

/** The value that follows the tag's own name, as in <size=20>, has the empty name. */
const attributesOf = (text: string): Attributes =>
  Object.fromEntries(Array.from(text.matchAll(ATTRIBUTE), found => [found[1], found[2] ?? found[3] ?? found[4]]));

/**
 * One pass only: `&amp;lt;` becomes the text `&lt;`, not a bracket.
 */
const decode = (text: string) => text.replace(/&(lt|gt|amp|quot|apos|nbsp);/g, (_, name: string) => ENTITIES[name]);

function within(outer: Span, tag: string, attributes: Attributes): Span {
  // Copies instead of changing, since `outer` is restored later and its style may belong to spans
  // already cut.
  const restyled = (changes: Partial<TextStyle>) => ({ ...outer, style: { ...outer.style, ...changes } });
  switch (tag) {
    case 'b':
      return restyled({ bold: true });
    case 'i':
      return restyled({ italic: true });
    case 'u':
      return restyled({ underline: true });
    case 'size':
      // A size that is missing, zero or not a number keeps the surrounding one.
      return restyled({ fontSize: Number(attributes['']) || outer.style.fontSize });
    case 'outline':
      return restyled({
        outlineWidth: Number(attributes.width ?? 1) || 0,
        outlineColor: attributes.color ? Color.fromHex(attributes.color) : outer.style.outlineColor,
      });
    case 'color':
      return { ...outer, color: attributes[''] ? Color.fromHex(attributes['']) : outer.color };
    default:
      return { ...outer, link: attributes.param ?? attributes.click };
  }
}

/** Cuts marked-up text into spans. What is no known tag is text. */
export function parseMarkup(markup: string, style: TextStyle, imageOf: (name: string) => SpriteFrame | null): Span[] {
  const spans: Span[] = [];
  const outer: Span[] = [];
  let current: Span = { text: '', style, color: null };
  let position = 0;
  const addText = (text: string) => text !== '' && spans.push({ ...current, text: decode(text) });
  const addImage = ({ src = '', width, height }: Attributes) => {
    const frame = imageOf(src);
    if (!frame) return;
    // Height decides before width. A 40 by 20 picture with only height=10 gets scale 0.5 and
    // becomes 20 by 10; with only width=80 it becomes 80 by 40. With both given, each is taken as
    // it stands.
    const scale = Number(height) / frame.height || Number(width) / frame.width || 1;
    spans.push({
      ...current,
      image: { frame, width: Number(width) || frame.width * scale, height: frame.height * scale },
    });
  };

  for (const found of markup.matchAll(TAG)) {
    const [whole, closes, name, rest] = found;
    const tag = name.toLowerCase();
    addText(markup.slice(position, found.index));
    position = found.index + whole.length;
    if (tag === 'br') addText('\n');
    else if (tag === 'img') addImage(attributesOf(rest));
    else if (closes) current = outer.pop() ?? current;
    else {
      outer.push(current);
      current = within(current, tag, attributesOf(rest));
    }
  }
  // The rest after the last tag, or the whole string if it has none.
  addText(markup.slice(position));
  return spans;
}
