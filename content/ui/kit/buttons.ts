import type { Pair, Sides } from '@/toolkit/packageData';
import { entrance, glide } from './motion';
import {
  type Child,
  type ComponentOptions,
  customButton,
  FLAG,
  graph,
  group,
  image,
  loader,
  row,
  text,
} from './objects';
import { mapValues, type Options, type Page } from './options';
import { place } from './placing';
import { color, common, inked, outlined } from './style';

/** Gold is the main step, one on a screen; jade is ordinary; red destroys or leaves; blue informs; grey can't be done. */
export type Tone = 'gold' | 'jade' | 'red' | 'blue' | 'grey';

export interface ButtonOptions extends ComponentOptions {
  color?: Tone;
  /** By controller and page: the colour that it takes there. */
  colors?: Record<string, Record<string, Tone>>;
  icon?: string;
  fontSize?: number;
}

const LARGE: Pair = [240, 72];
const SMALL: Pair = [120, 46];
const DISC_OUTSET: Sides = [6, 6, 6, 14];

const scaled = ([left, top, right, bottom]: Sides, factor: number): Sides => [
  left * factor,
  top * factor,
  right * factor,
  bottom * factor,
];

/** The coloured ground of a button, and the grey one that shows while it is grayed. */
function grounds(family: string, tone: Tone, outset: Sides, colors: ButtonOptions['colors']): Child {
  const picture = (name: Tone) => common(`${family}-${name}`);
  const pages = colors && mapValues(colors, tones => mapValues(tones, name => ({ icon: picture(name) })));
  return [
    image('', picture(tone), { fill: true, outset, pages, show: { grayed: false } }),
    image('', picture('grey'), { fill: true, outset, show: { grayed: true } }),
  ];
}

/** 240 by 72, or 120 by 46 when `small`. `ad` puts the film sign before the title; `extras` lie on its face. */
export function button(
  name: string,
  title: string,
  options: ButtonOptions & { small?: boolean; ad?: boolean } = {},
  extras: Child[] = [],
) {
  const usual = options.small ? SMALL : LARGE;
  const { width = usual[0], height = usual[1] } = place(options);
  const isLarge = height > 52;
  const outset = isLarge ? scaled([4, 4, 4, 10], height / 68) : scaled([4, 4, 4, 10], height / 46);
  const icon = options.ad ? common('sign-ad') : options.icon;
  const iconSize = icon === undefined ? 0 : Math.round(height * 0.68);
  const style = outlined(options.fontSize ?? (isLarge ? (height < 66 ? 28 : 30) : 24));
  const controllers = { grayed: FLAG, ...options.controllers };
  return customButton(name, { ...options, width, height, controllers, icon, title }, [
    grounds(isLarge ? 'button' : 'button-small', options.color ?? 'jade', outset, options.colors),
    row('', { centerX: 0, centerY: isLarge ? -4 : -3, gap: isLarge ? 14 : 8 }, [
      icon !== undefined && loader('icon', { size: iconSize }),
      text('title', '', { ...style, singleLine: true, maxWidth: width - 16 - iconSize }),
    ]),
    extras,
  ]);
}

/** A round shortcut, 72 across unless given a size, with its name on the lower edge. */
export function discButton(name: string, title: string, options: ButtonOptions = {}, extras: Child[] = []) {
  const { width = 72 } = place(options);
  const controllers = { grayed: FLAG, ...options.controllers };
  return customButton(name, { ...options, size: width, controllers, title }, [
    grounds('disc', options.color ?? 'blue', scaled(DISC_OUTSET, width / 72), options.colors),
    loader('icon', { size: width * 0.8, centerX: 0, centerY: -1 }),
    text('title', '', { ...outlined(options.fontSize ?? 20), centerX: 0, midY: width + 1 }),
    extras,
  ]);
}

/** The red cross, on the upper right corner of its parent unless placed. */
export const closeButton = (name = 'CC_buttonClose', placing: ComponentOptions = { right: -22, top: -22 }) =>
  customButton(name, { size: 72, ...placing }, [image('', common('button-close'), { at: [4, 4] })]);

export const backButton = (name: string, options: ButtonOptions) =>
  discButton(name, '', { icon: common('sign-back'), ...options });

export const plusButton = (name: string, options: ButtonOptions) =>
  discButton(name, '', { size: 48, color: 'jade', icon: common('sign-plus'), ...options });

export const helpButton = (name: string, options: ButtonOptions) =>
  discButton(name, '', { size: 48, icon: common('sign-help'), ...options });

export interface TabOptions extends ComponentOptions {
  /** The controller (its own or one further out) and the page or pages on which this tab is the chosen one. */
  chosen: [controller: string, page: Page | Page[]];
}

/** How a tab's parts tell that it is chosen. */
function whenChosen({ chosen: [controller, page] }: TabOptions) {
  const pages = [page].flat().map(String);
  return {
    show: { [controller]: pages },
    hide: { [controller]: Object.fromEntries(pages.map(name => [name, { visible: false }])) },
  };
}

/** A tab in the band of `tabbedFrame`: 16 below the frame's top, the first 28 from its left, 132 apart. */
export function tab(name: string, title: string, options: TabOptions) {
  const { show, hide } = whenChosen(options);
  const outset: Sides = [4, 4, 4, 6];
  return customButton(name, { size: [130, 46], ...options }, [
    group('', { pages: hide }, [
      image('', common('tab-off'), { fill: true, outset }),
      text('', title, { ...outlined(27, color.quiet), centerX: 0, centerY: 0 }),
    ]),
    group('', { show }, [
      image('', common('tab-on'), { fill: true, outset }),
      text('', title, { ...inked(27), centerX: 0, centerY: 0 }),
    ]),
  ]);
}

/** The red plate under the chosen tab of `bottomBar`. */
export const tabPlate = (options: Options) =>
  image('', common('tab-plate'), { top: -22, height: 160, outset: 4, ...options });

/** A tab of `bottomBar`, 132 by 112. The chosen one rises on a plate, unless the bar has one plate for all. */
export function pageTab(
  name: string,
  title: string,
  icon: string,
  options: TabOptions & { sharesPlate?: boolean },
  extras: Child[] = [],
) {
  const { show, hide } = whenChosen(options);
  return customButton(name, { size: [132, 112], bottom: 0, ...options }, [
    group('', { pages: hide }, [
      image('', icon, { width: 68, centerX: 0, midY: 41 }),
      text('', title, { ...outlined(24, color.quiet), centerX: 0, midY: 91 }),
    ]),
    group('', { show }, [
      !options.sharesPlate && tabPlate({ left: 0, right: 0 }),
      image('', icon, {
        width: 88,
        centerX: 0,
        midY: 29,
        motion: entrance(glide({ scale: 0.78 }, { scale: 1 }, 0.2, 0, 'backOut')),
      }),
      text('', title, { ...outlined(27), centerX: 0, midY: 90 }),
    ]),
    extras,
  ]);
}

/** The lacquer bar along the foot of a screen, 112 high. It reaches on below the safe area. */
export const bottomBar = (children: Child[]) =>
  group('', { left: 0, right: 0, bottom: 0, height: 112, opaque: true }, [
    graph('', { left: 0, right: 0, top: 0, height: 62, color: color.lacquer }),
    graph('', { left: 0, right: 0, top: 62, height: 200, color: color.lacquerDark }),
    graph('', { left: 0, right: 0, top: -6, height: 12, color: color.ink }),
    graph('', { left: 0, right: 0, top: -2.5, height: 5, color: color.gold }),
    children,
  ]);
