// The parts that the equipment card and the two equipment dialogs share.
import { portrait, QUALITY_PAGES, qualityTint } from '../base/cells';
import { card } from '../kit/frames';
import { spin } from '../kit/motion';
import { type Child, type ComponentOptions, graph, group, loader, row, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { color, inked, outlined, prose } from '../kit/style';

export const LINES = [1, 2, 3];
export const sheetControllers = { quality: QUALITY_PAGES, lines: LINES };
export const GAIN = { color: color.greenText, strokeColor: '#1E4F3C' };

/** `show` for a line that only pieces with so many attributes have. */
export const withLine = (line: number) => ({ lines: LINES.slice(line - 1) });

export const words = (fontSize = 20, fill = color.text) => ({ ...prose(fontSize, fill), bold: true });

/** The piece on a ground of its quality's colour, with light turning behind it at `midX`. */
export const showcase = (midX: number, options: ComponentOptions) =>
  group('', options, [
    graph('', { fill: true, radius: 10, alpha: 0.32, pages: qualityTint }),
    group('', { fill: 2, clip: true }, [
      loader('CC_loaderEffect', { size: 380, midX, centerY: 0, alpha: 0.5, pages: qualityTint, motion: spin() }),
    ]),
    portrait(120, { midX, centerY: 0 }),
    loader('CC_loaderQuality', { size: [136, 40], midX, centerY: 60 }),
  ]);

export const power = (fontSize: number, options: Options, pages?: Options['pages']) =>
  row('', { gap: 10, ...options }, [
    text('', '战力', outlined(24, color.goldText)),
    text('CC_labelFightPower', '', { ...outlined(fontSize), ...GAIN, pages }),
  ]);

/** The head of a dialog 640 wide: the piece, its name at `nameY`, and a card for each attribute. */
export const wideSheet = (nameY: number): Child => [
  showcase(76, { at: [40, 56], size: [560, 152] }),
  text('CC_labelName', '', { ...outlined(34), left: 198, midY: nameY, singleLine: true, maxWidth: 390 }),
  row('', { left: 200, midY: nameY + 43, gap: 20 }, [
    text('CC_labelPart', '', words()),
    text('CC_labelLevel', '', words()),
  ]),
  row(
    '',
    { centerX: 0, top: 224, gap: 16 },
    LINES.map(line =>
      group('', { size: [176, 80], show: withLine(line), pages: { lines: { 2: { width: 272 } } } }, [
        card(),
        text(`CC_labelBaseAttriName${line}`, '', { ...words(), centerX: 0, midY: 23 }),
        text(`CC_labelBaseAttri${line}`, '', { ...inked(25), centerX: 0, midY: 53 }),
      ]),
    ),
  ),
];

/** The lacquer strip that tells what strengthening adds. */
export const boostStrip = (height: number, children: Child[]) =>
  group('', { at: [40, 320], size: [560, height] }, [
    graph('', { fill: true, radius: 14, color: color.lacquer, lineSize: 2, lineColor: color.ink }),
    graph('', { left: 2, right: 2, bottom: 2, height: height / 2, radius: 12, color: color.lacquerDark }),
    children,
  ]);
