import type { Pair } from '@/toolkit/packageData';
import { button, discButton, type Tone } from '../kit/buttons';
import { type Key, loop, transition } from '../kit/motion';
import {
  type Child,
  type ComponentOptions,
  graph,
  group,
  image,
  loader,
  type PictureOptions,
  type TextOptions,
  text,
  widget,
} from '../kit/objects';
import { ENTRY_SIZE } from '../kit/slots';
import { color, common, prose } from '../kit/style';
import { itemCell } from '../kit/widgets';

export const slotView = (size: Pair, children: Child[]) => widget({ size, opaque: false }, children);

export const entryDisc = (name: string, title: string, sign: string, color: Tone, options: ComponentOptions = {}) =>
  discButton(name, title, { size: 68, centerX: 0, centerY: -7, icon: common(`sign-${sign}`), color, ...options });

/** A slot view that is one round button. */
export const entry = (title: string, sign: string, color: Tone = 'blue') =>
  slotView(ENTRY_SIZE, [entryDisc('CC_button', title, sign, color)]);

/** A slot view that is one long button. */
export const longEntry = (title: string, icon: string, color: Tone, size: Pair) =>
  slotView(size, [button('CC_button', title, { size, centerX: 0, centerY: 0, icon, color, fontSize: 26 })]);

/** A panel's illustration. This package is there from the start, so these wait until their panel opens. */
export const illustration = (path: string, at: Pair, size: Pair, options: PictureOptions = {}) =>
  image('', `art/late-${path}`, { at, size, ...options });

/** Centred lines on the paper. */
export const lines = (name: string, words: string, options: TextOptions) =>
  text(name, words, { ...prose(options.fontSize ?? 22), bold: true, centerX: 0, ...options });

/** Two lines, and more when the rewards need them. */
export const rewardLines = (top: number) =>
  lines('CC_labeContent', '', { fontSize: 24, leading: 14, top, size: [500, 72], autoSize: 'height' });

export const coinCell = (at: Pair, size: number) =>
  itemCell('', { at, size, quality: 'white', icon: 'art/items/item-coin' });

export const seal = (options: PictureOptions) => image('', common('seal-taken'), { width: 124, ...options });

/** Pales the row or card that it lies on. */
export const veil = (options: ComponentOptions = {}) =>
  graph('', { fill: 3, radius: 10, color: color.paper, alpha: 0.5, ...options });

/** The picture of a promoted game on a tile, which shows until the host's picture has loaded. */
export const gameTile = (options: ComponentOptions) =>
  group('tile', { pivot: 0.5, ...options }, [
    graph('', { fill: true, radius: 20, color: color.lacquerLight, lineSize: 2, lineColor: color.ink }),
    loader('CC_loaderIcon', { fill: 4 }),
  ]);

/** Swings that many times, then rests. */
const swings = (degrees: number, count: number, seconds: number, rest: number): Key[] => [
  [0, { rotation: 0 }],
  ...Array.from(
    { length: count },
    (_, index): Key => [((index + 0.5) * seconds) / count, { rotation: index % 2 ? degrees : -degrees }],
  ),
  [seconds, { rotation: 0 }],
  [seconds + rest, { rotation: 0 }],
];

export const shake = transition('CC_transShake', { tile: swings(7, 4, 0.5, 1.5) });

export const ringing = loop(swings(9, 6, 1.2, 2));
