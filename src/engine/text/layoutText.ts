import type { Face } from '../draw/Painter';
import type { Color } from '../math/Color';
import type { SpriteFrame } from '../resources/SpriteFrame';
import { fonts } from './fonts';
import type { TextStyle } from './textStyle';

/** A stretch of text in one style, or one inline picture. */
export interface Span {
  text: string;
  style: TextStyle;
  /** Null for the label's own. */
  color: Color | null;
  link?: string;
  image?: { frame: SpriteFrame; width: number; height: number };
}

/** A character or a picture in its line. */
export interface Cell {
  codePoint: number;
  span: Span;
  face: Face;
  x: number;
  width: number;
}

export interface Line {
  cells: Cell[];
  width: number;
  /** Down from the top of the text. */
  top: number;
  height: number;
  baseline: number;
}

export interface TextLayout {
  lines: Line[];
  width: number;
  height: number;
  /** Below 1 for shrunk text. */
  scale: number;
}

const LINE_SPACING = 1.2;
/** How far the middle of an ideograph or a digit lies above the baseline, in em. */
export const MIDDLE_HEIGHT = 0.36;
const NEW_LINE = 10;
const SPACE = 32;
const PICTURE = '\ufffc';

const codePointsOf = (text: string) => Array.from(text, character => character.codePointAt(0) ?? 0);
const NEVER_FIRST = new Set(codePointsOf('，。、；：？！）》」』】”’…%,.;:?!)]'));
const NEVER_LAST = new Set(codePointsOf('（《「『【“‘(['));
const isInWord = (codePoint: number) => codePoint > SPACE && codePoint < 0x2000;

/** Chinese breaks anywhere but before closing and after opening marks; Latin words and numbers stay whole. */
function mayBreakBetween(before: number, after: number): boolean {
  if (NEVER_FIRST.has(after) || NEVER_LAST.has(before)) return false;
  return !(isInWord(before) && isInWord(after));
}

function cellsOf(span: Span, scale: number): Cell[] {
  const { font, fontSize, bold, italic, letterSpacing } = span.style;
  const family = fonts.resolve(font);
  const size = fontSize * scale;
  const face = { key: `${family}|${size}|${bold}|${italic}`, family, size, bold, italic };
  return codePointsOf(span.image ? PICTURE : span.text.replaceAll('\r', '')).map(codePoint => {
    const advance = span.image?.width ?? fonts.advanceOf(family, codePoint) * fontSize;
    return { codePoint, span, face, x: 0, width: (advance + letterSpacing) * scale };
  });
}

/** Where the line that begins at `start` ends, and where the next begins. */
function findBreak(cells: Cell[], start: number, wrapWidth: number): [end: number, next: number] {
  let width = 0;
  let lastChance = start;
  for (let index = start; index < cells.length; index++) {
    const { codePoint } = cells[index];
    if (codePoint === NEW_LINE) return [index, index + 1];
    if (index > start && mayBreakBetween(cells[index - 1].codePoint, codePoint)) lastChance = index;
    width += cells[index].width;
    if (index === start || width <= wrapWidth + 0.01 || codePoint === SPACE) continue;
    const next = lastChance > start ? lastChance : index;
    return [cells[next - 1].codePoint === SPACE ? next - 1 : next, next];
  }
  return [cells.length, Infinity];
}

function makeLine(cells: Cell[], top: number, style: TextStyle, scale: number): Line {
  let width = 0;
  let size = cells.length > 0 ? 0 : style.fontSize * scale;
  let pictureHeight = 0;
  for (const cell of cells) {
    cell.x = width;
    width += cell.width;
    size = Math.max(size, cell.face.size);
    pictureHeight = Math.max(pictureHeight, (cell.span.image?.height ?? 0) * scale);
  }
  const height = Math.max(style.lineHeight * scale || size * LINE_SPACING, pictureHeight);
  return { cells, width, top, height, baseline: top + height / 2 + size * MIDDLE_HEIGHT };
}

/** A `wrapWidth` of 0 breaks lines only where the text does. */
export function layoutText(spans: Span[], style: TextStyle, wrapWidth: number, scale = 1): TextLayout {
  const cells = spans.flatMap(span => cellsOf(span, scale));
  const layout: TextLayout = { lines: [], width: 0, height: 0, scale };
  for (let start = 0; start <= cells.length; ) {
    const [end, next] = findBreak(cells, start, wrapWidth || Infinity);
    const line = makeLine(cells.slice(start, end), layout.height, style, scale);
    layout.lines.push(line);
    layout.width = Math.max(layout.width, line.width);
    layout.height += line.height;
    start = next;
  }
  return layout;
}

/** The largest whole font size at which the text fits. A single line may be as high as its font, spacing aside. */
export function shrinkText(spans: Span[], style: TextStyle, width: number, height: number): TextLayout {
  for (let size = style.fontSize; ; size = Math.ceil(size) - 1) {
    const layout = layoutText(spans, style, style.wrap ? width : 0, size / style.fontSize);
    const neededHeight = layout.lines.length === 1 ? size : layout.height;
    const fits = (width <= 0 || layout.width <= width + 0.01) && (height <= 0 || neededHeight <= height);
    if (fits || size <= 6) return layout;
  }
}
