import opentype from 'opentype.js';
import subsetFont from 'subset-font';
import type { FontFaceEntry } from '@/engine/resources/manifest';
import { filesBelow, filesIn, readBytes, readText } from './files';
import type { Output, Step } from './Output';

const LATIN_DISPLAY = 'node_modules/@fontsource/lilita-one/files/lilita-one-latin-400-normal.woff2';
const CHINESE_DISPLAY = 'node_modules/@chinese-fonts/mksjh/dist/MaokenAssortedSans1.30';
const TEXT = 'node_modules/@fontsource/noto-sans-sc/files/noto-sans-sc-chinese-simplified-700-normal.woff2';

const ASCII = String.fromCharCode(...Array.from({ length: 95 }, (_, index) => 32 + index));
const EM = 1000;
const BOLD = 700;
/** Log messages are never drawn, and would double the number of characters. */
const LOG_CALL = /\b(?:log|console|Log)\.\w+\(\s*(?:'[^']*'|`[^`]*`)/g;

/** Those of the texts in some files, and those of the keyboard. */
function charactersOf(files: string[]): Set<string> {
  const text = files.map(file => readText(file).replace(LOG_CALL, '')).join('');
  return new Set(ASCII + text.replace(/[\0-\x7f]/g, ''));
}

const parse = (bytes: Buffer) => opentype.parse(new Uint8Array(bytes).buffer);
const cut = async (file: string, characters: string) =>
  parse(await subsetFont(readBytes(file), characters, { targetFormat: 'sfnt' }));

/** The Chinese face comes in pieces; its style sheet tells which of them hold these characters. */
function chinesePieces(characters: string): string[] {
  const codes = [...characters].map(character => character.codePointAt(0) ?? 0);
  const rules = filesIn(CHINESE_DISPLAY, '.css').flatMap(file => readText(file).split('@font-face').slice(1));
  return rules.flatMap(rule => {
    const ranges = [...rule.matchAll(/U\+(\w+)(?:-(\w+))?/gi)].map(([, from, to]) =>
      [from, to ?? from].map(hex => Number.parseInt(hex, 16)),
    );
    const isUsed = ranges.some(([from, to]) => codes.some(code => code >= from && code <= to));
    return isUsed ? `${CHINESE_DISPLAY}/${rule.match(/\w+\.woff2/)?.[0]}` : [];
  });
}

/** One font of the first glyph that `files` have for each character. */
async function merge(family: string, files: string[], characters: string): Promise<Buffer> {
  const fonts: opentype.Font[] = [];
  for (const file of files) fonts.push(await cut(file, characters));
  const glyphs = [new opentype.Glyph({ name: '.notdef', advanceWidth: EM / 2, path: new opentype.Path() })];
  for (const character of characters) {
    const font = fonts.find(font => font.charToGlyphIndex(character) > 0);
    if (!font) continue;
    const glyph = font.charToGlyph(character);
    const scale = EM / font.unitsPerEm;
    const unicode = character.codePointAt(0);
    glyphs.push(
      new opentype.Glyph({
        name: `u${unicode}`,
        unicode,
        advanceWidth: Math.round((glyph.advanceWidth ?? 0) * scale),
        path: glyph.getPath(0, 0, EM, { xScale: scale, yScale: -scale }),
      }),
    );
  }
  const options = { familyName: family, styleName: 'Regular', unitsPerEm: EM, ascender: 880, descender: -120 };
  const font = new opentype.Font({ ...options, createdTimestamp: 1, glyphs }).toTables();
  // Or each build would have another font. The cut that follows makes the checksums anew.
  const [head] = font.tables;
  head.modified = head.created;
  return Buffer.from(font.encode());
}

async function shipFace(output: Output, path: string, family: string, font: Buffer, characters: string) {
  const parsed = parse(await subsetFont(font, characters, { targetFormat: 'sfnt' }));
  const advanceOf = (character: string) => (parsed.charToGlyph(character).advanceWidth ?? 0) / parsed.unitsPerEm;
  const face: FontFaceEntry = {
    family,
    weight: parsed.tables.os2.usWeightClass >= BOLD ? 'bold' : 'normal',
    file: output.file(
      `${path}-${family.split(' ')[1]}.woff2`,
      await subsetFont(font, characters, { targetFormat: 'woff2' }),
    ),
    advances: {},
    defaultAdvance: 1,
  };
  for (const character of characters) {
    if (parsed.charToGlyphIndex(character) > 0 && advanceOf(character) !== 1) {
      face.advances[character] = advanceOf(character);
    }
  }
  return face;
}

function fontStep(path: string, wanted: Set<string>): Step {
  const characters = [...wanted].sort().join('');
  return {
    name: path,
    inputs: ['tools/content/fonts.ts', LATIN_DISPLAY, TEXT, ...filesIn(CHINESE_DISPLAY, '.css')],
    salt: characters,
    async run(output) {
      const display = await merge('Vesqora Display', [LATIN_DISPLAY, ...chinesePieces(characters)], characters);
      const faces = [
        await shipFace(output, path, 'Vesqora Display', display, characters),
        await shipFace(output, path, 'Vesqora Text', readBytes(TEXT), characters),
      ];
      output.add(path, { kind: 'font', faces });
    },
  };
}

/** What the loading screen says, and what can be read before the first battle. */
const BOOT_TEXTS = /\/load(ing)?\//;
const STORY_TEXTS = /\/(load(ing)?|juqing|base|tips|record)\//;

/**
 * The fonts hold only the characters that the game's own texts use. Those that a new player meets after the story come
 * in a cut of their own, with the battle's package.
 */
export function fontSteps(): Step[] {
  const sources = [...filesBelow('src', '.ts'), ...filesBelow('content', '.ts')];
  const within = (place: RegExp) => charactersOf(sources.filter(file => place.test(file)));
  const early = within(STORY_TEXTS);
  return [
    fontStep('font/font_boot', within(BOOT_TEXTS)),
    fontStep('font/font_default', early),
    fontStep('font/font_more', new Set([...charactersOf(sources)].filter(character => !early.has(character)))),
  ];
}
