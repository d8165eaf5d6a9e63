/*
 * Checks line breaking, label sizes, markup and links with made-up character widths, so no real
 * font is needed. The widths go into the shared `fonts` before each test, and the expected numbers
 * follow from them at font size 10.
 */
import { beforeEach, expect, test } from 'vitest';
import { Node } from '../Node';
import { fonts } from './fonts';
import { Label } from './Label';
import { layoutText } from './layoutText';
import { parseMarkup } from './parseMarkup';
import { RichText } from './RichText';
import { DEFAULT_TEXT_STYLE } from './textStyle';

const style = { ...DEFAULT_TEXT_STYLE, fontSize: 10 };

beforeEach(() => {
  // The listed characters are 5 wide at size 10, and ideographs fall back to the default of 10. A
  // width of 40 thus holds four ideographs or eight letters.
  const advances = Object.fromEntries(Array.from('abcdefghij0123456789 %', character => [character, 0.5]));
  fonts.learn([{ family: fonts.defaultFamily, weight: 'normal', file: '', advances, defaultAdvance: 1 }]);
});

test.each([
  ['一二三四五六', '一二三四|五六'],
  ['一二三四，五', '一二三|四，五'],
  ['一二三（四）', '一二三|（四）'],
  ['一二三120%', '一二三|120%'],
  ['abc defgh ij', 'abc|defgh ij'],
  ['abcdefghij', 'abcdefgh|ij'],
  ['一\n\n二\n', '一||二|'],
])('%j breaks as %j in four ems', (text, expected) => {
  const { lines } = layoutText([{ text, style, color: null }], style, 40);
  expect(lines.map(line => String.fromCodePoint(...line.cells.map(cell => cell.codePoint))).join('|')).toBe(expected);
});

test('a label knows its size at once, and shrinks into its node', () => {
  const label = Object.assign(new Node(), { width: 40, height: 30 }).addComponent(Label);
  label.string = '一二三四五';
  label.setStyle(style);
  expect([label.textWidth, label.textHeight]).toEqual([50, 12]);
  label.setStyle({ wrap: true });
  expect([label.textWidth, label.textHeight]).toEqual([40, 24]);
  // Tries whole sizes downwards: 10 gives 50, 9 gives 45, and 8 gives 40, which fits.
  label.setStyle({ wrap: false, overflow: 'shrink' });
  expect(label.textWidth).toBeCloseTo(40);
});

test('tags nest, and what is no tag stays text', () => {
  // The last `</b>` closes nothing and leaves no trace. `<bad>` is no `b` tag, as another letter
  // follows the b.
  const spans = parseMarkup('<color=#ff0000>a<size=20>b</size>c</color>1<2 &lt;b&gt;<bad></b>', style, () => null);
  expect(spans.map(span => [span.text, span.color?.toHex(), span.style.fontSize])).toEqual([
    ['a', '#ff0000', 10],
    ['b', '#ff0000', 20],
    ['c', '#ff0000', 10],
    ['1<2 <b><bad>', undefined, 10],
  ]);
});

test('a link is found under its own characters only', () => {
  const text = new Node().addComponent(RichText);
  text.setStyle(style);
  text.string = '一二<on click="rules">三四</on>';
  // The 40 wide text is centred on the origin, so the link covers 0 to 20; -5 hits the second
  // character and 25 lies past the end.
  expect([-5, 5, 25].map(x => text.linkAt({ x, y: 0 }))).toEqual([null, 'rules', null]);
});
