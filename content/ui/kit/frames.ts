// Grounds and frames. The box that is placed is the one that the eye sees; outlines and shadows reach beyond it.
import type { Sides } from '@/toolkit/packageData';
import { closeButton } from './buttons';
import { blink, spin } from './motion';
import { type Child, graph, group, image, type PictureOptions, text } from './objects';
import type { Options } from './options';
import { place } from './placing';
import { color, common, outlined } from './style';

const FRAME_OUTSET: Sides = [4, 4, 4, 12];

/** Paper in lacquer and gold. The paper begins 17 inside; content keeps 44 from the edge. */
export const frame = (options: PictureOptions = { fill: true }, name = '') =>
  image(name, common('panel'), { outset: FRAME_OUTSET, touchable: true, ...options });

/** The same with a band for tabs above: the paper begins 61 below the top. */
export const tabbedFrame = (options: PictureOptions = { fill: true }, name = '') =>
  image(name, common('panel-tabs'), { outset: FRAME_OUTSET, touchable: true, ...options });

/** The red ribbon, 240 by 64 between its ends unless given a size. */
export function ribbon(title: string, options: Options, titleName = '') {
  const { width = Math.max(240, title.length * 36 + 72), height = 64 } = place(options);
  const factor = height / 64;
  return group('', { pivot: 0.5, ...options, width, height }, [
    image('', common('panel-title'), { fill: true, outset: [40 * factor, 6 * factor, 40 * factor, 14 * factor] }),
    text(titleName, title, {
      ...outlined(Math.round(36 * factor)),
      centerX: 0,
      centerY: -1,
      singleLine: true,
      maxWidth: width - 24,
    }),
  ]);
}

export interface DialogFrameOptions {
  /** The name of the close button, or false for none. */
  close?: string | false;
  titleName?: string;
  titleWidth?: number;
}

/** The frame over the whole dialog, with its title and the button "CC_buttonClose". */
export const dialogFrame = (title: string, { close, titleName, titleWidth }: DialogFrameOptions = {}): Child => [
  frame(),
  (title !== '' || titleName !== undefined) && ribbon(title, { centerX: 0, top: -30, width: titleWidth }, titleName),
  close !== false && closeButton(close),
];

/** A lacquer box, for figures in light letters. */
export const lacquerBox = (options: PictureOptions = { fill: true }) =>
  image('', common('lacquer-box'), { outset: 4, ...options });

/** A lacquer plate for names and figures, 54 high unless given a height. */
export function plaque(options: PictureOptions, name = '') {
  const { height = 54 } = place(options);
  const factor = height / 52;
  return image(name, common('plaque'), {
    ...options,
    height,
    outset: [4 * factor, 4 * factor, 4 * factor, 12 * factor],
  });
}

/** A raised box on paper: a list row or a card. `chosen` is the golden one. */
export const card = ({ chosen, ...options }: PictureOptions & { chosen?: boolean } = { fill: true }, name = '') =>
  image(name, common(chosen ? 'row-on' : 'row'), { outset: 4, ...options });

/** A hollow sunk into the paper. */
export const well = (options: PictureOptions, name = '') => image(name, common('well'), { outset: 4, ...options });

/** A band of lacquer on the paper, for what needs a dark ground. */
export const strip = (options: PictureOptions) => image('', common('strip'), { outset: 4, ...options });

/** A dark rounded ground for a short text, 28 high unless given a height. */
export function pill(options: PictureOptions, name = '') {
  const { height = 28 } = place(options);
  return image(name, common('bar-track'), { ...options, height, outset: (4 * height) / 26 });
}

/** A thin line with a diamond, between two parts of a paper. */
export const rule = (options: Options) =>
  group('', { height: 14, ...options }, [
    graph('', { left: 0, right: 0, centerY: 0, height: 2, color: color.paperLine }),
    graph('', { size: 10, centerX: 0, centerY: 0, rotation: 45, color: color.paperLine }),
  ]);

/** Slowly turning light behind a prize. */
export const rays = (options: PictureOptions, name = '') =>
  image(name, common('rays'), { size: 560, color: '#FFE9A8', alpha: 0.5, motion: spin(), ...options });

export const spark = (options: PictureOptions, offset = 0) =>
  image('', common('spark'), { size: 24, motion: blink(0.1, 1.4, offset), ...options });

/** The blinking line under a dialog that closes by a tap beside it. Its ground hides what lies there, such as icons. */
export const closeHint = (options: Options = { centerX: 0, bottom: -68 }, words = '点击空白处关闭') =>
  group('closeHint', { size: [210, 38], ...options }, [
    pill({ left: 0, right: 0, centerY: 0, height: 36 }),
    text('', words, { ...outlined(22, color.quiet), centerX: 0, centerY: 0, motion: blink(0.5) }),
  ]);
