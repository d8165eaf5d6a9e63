import type { InputSettings } from '@/toolkit/packageData';
import { plusButton } from './buttons';
import { plaque, well } from './frames';
import {
  type Child,
  group,
  image,
  input,
  loader,
  type PictureOptions,
  type ProgressOptions,
  progressBar,
  type TextOptions,
  text,
} from './objects';
import type { Options } from './options';
import { place } from './placing';
import { common, inked, outlined, type Quality, type } from './style';

// Item cells. Their parts fill the parent, a square of `size` (100 unless given).

export interface CellOptions extends Options {
  size?: number;
  quality?: Quality | 'empty';
  icon?: string;
  amount?: string;
}

/** The frame in a quality's colour. Code sets its url to another of the pictures "art/common/cell-…". */
export function cellFrame(name: string, { size = 100, quality = 'empty', ...options }: CellOptions = {}) {
  const unit = size / 100;
  const url = common(`cell-${quality}`);
  return loader(name, { size, url, fit: 'stretch', outset: [4 * unit, 16 * unit, 4 * unit, 8 * unit], ...options });
}

/** Higher than wide, as the items' pictures are. */
export const cellIcon = (name: string, { size = 100, icon, ...options }: CellOptions = {}) =>
  loader(name, { size: [size * 0.88, size * 0.96], centerX: 0, centerY: 0, url: icon, ...options });

/** The level or count in the lower right corner. */
export const cellAmount = (name: string, words = '', options: TextOptions = {}) =>
  text(name, words, { ...type.number, right: 6, bottom: 3, ...options });

/** The golden ring of the chosen cell; give it a `show`. */
export const cellSelection = (options: PictureOptions) =>
  image('', common('cell-select'), { fill: true, outset: 10, ...options });

/** A whole cell that no code fills. */
export const itemCell = (name: string, { size = 100, quality, icon, amount, ...options }: CellOptions) =>
  group(name, { size, ...options }, [
    cellFrame('', { size, quality }),
    icon !== undefined && cellIcon('', { size, icon }),
    amount !== undefined && cellAmount('', amount),
  ]);

export interface BarOptions extends ProgressOptions {
  color?: 'hp' | 'enemy' | 'exp' | 'power' | 'shield';
  /** False leaves out the dark ground, for a bar that lies over another. */
  track?: boolean;
}

/** A rounded bar, 26 high unless given a height. With `caption` it writes its own numbers. */
export function bar(name: string, options: BarOptions, extras: Child[] = []) {
  const { width = 200, height = 26 } = place(options);
  const unit = height / 26;
  // The fill is a plain strip whose corners hide under the ring, so no bar needs a mask.
  return progressBar(name, { value: 0, ...options, width, height }, [
    options.track !== false && image('', common('bar-track'), { fill: true, outset: 4 * unit }),
    image('bar', common(`bar-strip-${options.color ?? 'exp'}`), { fill: 3 * unit }),
    image('', common('bar-ring'), { fill: true, outset: 4 * unit }),
    options.caption && text('title', '', { ...outlined(height < 30 ? 18 : 20), centerX: 0, centerY: 0 }),
    extras,
  ]);
}

/** The red "!", on the upper right corner of its parent unless placed. */
export const badge = (name: string, options: PictureOptions = { right: -6, top: -6 }) =>
  image(name, common('badge-red'), options);

export interface CurrencyOptions extends Options {
  iconName?: string;
  /** Adds a button of that name, which leads to more of it. */
  buttonName?: string;
}

/** What the player owns of a currency: its icon and an amount on a plaque, 204 by 54 unless given a size. */
export const currency = (labelName: string, icon: string, { iconName = '', buttonName, ...options }: CurrencyOptions) =>
  group('', { size: [204, 54], ...options }, [
    plaque({ left: 0, right: 0 }),
    loader(iconName, { url: icon, size: 56, midX: 32, centerY: -1 }),
    text(labelName, '0', {
      ...outlined(26),
      left: 60,
      right: buttonName ? 58 : 18,
      centerY: 0,
      height: 40,
      align: 'right',
    }),
    buttonName !== undefined && plusButton(buttonName, { size: 44, right: 6, centerY: 0 }),
  ]);

/** A box to type in, 64 high unless given a height. */
export function inputField(name: string, { prompt, maxLength, ...options }: Options & InputSettings) {
  const hint = prompt && `[color=#B08D68][size=23]${prompt}[/size][/color]`;
  return group('', { height: 64, ...options }, [
    well({ fill: true }),
    input(name, { ...inked(26), fill: [18, 4, 18, 4], prompt: hint, maxLength }),
  ]);
}

/** A tick box of 40; `ticked` is the `show` of its tick. */
export const checkBox = (name: string, ticked: Options['show'], options: Options) =>
  group(name, { size: 40, ...options }, [
    image('', common('check-box'), { fill: true, outset: 4 }),
    image('', common('sign-tick'), { fill: -6, show: ticked }),
  ]);
