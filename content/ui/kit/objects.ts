// The objects that layouts are made of. Each takes its name first: '' when no code or transition needs one.
import type {
  Align,
  AnimationData,
  ComponentData,
  ComponentKind,
  GraphData,
  InputSettings,
  InstanceData,
  ObjectData,
  Pair,
  PictureData,
  ProgressTitleType,
  ScrollDirection,
  Sides,
  TextStyle,
  TransitionData,
  VerticalAlign,
} from '@/toolkit/packageData';
import { fadeOut, glide, type Tracks, transition } from './motion';
import { baseData, MIDDLE, mapValues, type Options, type Page, relationsOf, userDataOf } from './options';
import { hasHeight, hasWidth, pair, place, sides } from './placing';
import { type } from './style';

/** Nested lists are flattened and `false` is dropped, so looks and conditions need no spreading. */
export type Child = ObjectData | false | undefined | Child[];

/** The pages of a controller that code sets to "true" or "false". */
export const FLAG = ['false', 'true'];

export interface ComponentOptions extends Options {
  /** By name: the pages, of which the first shows until code chooses. */
  controllers?: Record<string, Page[]>;
  transitions?: TransitionData[];
  opaque?: boolean;
  clip?: boolean;
  /** The name of a child graph that is cut out of the component. */
  hole?: string;
  scroll?: ScrollDirection;
}

const SCREEN: Pair = [720, 1280];

const flatten = (children: Child[]): ObjectData[] =>
  children.flatMap(child => (Array.isArray(child) ? flatten(child) : child || []));

function inside(kind: ComponentKind, options: ComponentOptions, children: Child[]): ComponentData {
  const { width = 0, height = 0 } = place(options);
  const { transitions, opaque, clip, hole, scroll } = options;
  const controllers = Object.entries(options.controllers ?? {}).map(([name, pages]) => ({
    name,
    pages: pages.map(String),
  }));
  return { kind, width, height, children: flatten(children), controllers, transitions, opaque, clip, hole, scroll };
}

function nested(name: string, options: Options, source: string | ComponentData): InstanceData {
  return { kind: 'instance', ...baseData(name, options, true), source };
}

// Whole components: the default export of a file

/** A list cell, slot or other part with a file of its own. */
export function widget(options: ComponentOptions & { kind?: ComponentKind }, children: Child[]): ComponentData {
  return {
    ...inside(options.kind ?? 'component', { opaque: true, ...options }, children),
    pivot: options.pivot === undefined ? (options.anchor ? MIDDLE : undefined) : pair(options.pivot),
    pivotAsAnchor: options.anchor,
    userData: userDataOf(options),
    relations: relationsOf(options),
  };
}

/** A screen, 720 by 1280 unless it has a size. */
export const panel = (options: ComponentOptions, children: Child[]) => widget({ size: SCREEN, ...options }, children);

/** A panel that springs open and shrinks away. Taps beside its frame reach the shade behind it. */
export function dialog(options: ComponentOptions, children: Child[]): ComponentData {
  // The shade is a child of the panel, so the content moves in a group of its own.
  const standard = [
    transition('in', { dialog: glide({ scale: 0.8 }, { scale: 1 }, 0.25, 0, 'backOut') }),
    transition('out', { dialog: [...glide({ scale: 1 }, { scale: 0.9 }, 0.12), ...fadeOut(0, 0.12)] }),
  ];
  const own = options.transitions ?? [];
  const transitions = standard.map(base => ({
    ...base,
    tracks: [...base.tracks, ...(own.find(({ name }) => name === base.name)?.tracks ?? [])],
  }));
  transitions.push(...own.filter(({ name }) => name !== 'in' && name !== 'out'));
  return panel({ ...options, transitions }, [group('dialog', { pivot: MIDDLE }, children)]);
}

// Components inside components

/** An area that catches touches: a tap target, or a holder for what code adds. */
export const component = (name: string, options: ComponentOptions, children: Child[] = []) =>
  nested(name, options, inside('component', { opaque: true, ...options }, children));

/** Objects that show, move and fade together. Without a size it covers its parent. Only buttons catch touches. */
export function group(name: string, options: ComponentOptions, children: Child[] = []): InstanceData {
  const placed = place(options);
  const isPlaced = hasWidth(placed) || hasHeight(placed) || placed.x !== undefined || placed.y !== undefined;
  const source = inside('group', { opaque: /_button/.test(name), ...options }, children);
  return nested(name, isPlaced ? options : { fill: true, ...options }, source);
}

export interface FlowOptions extends ComponentOptions {
  gap?: number;
}

const flowing =
  (direction: 'row' | 'column') =>
  (name: string, options: FlowOptions, children: Child[]): InstanceData =>
    nested(name, options, { ...inside('group', options, children), flow: { direction, gap: options.gap ?? 0 } });

/** A group that lines its visible members up and takes their size. They need no place of their own. */
export const row = flowing('row');
export const column = flowing('column');

export interface InstanceOptions
  extends Options,
    Pick<InstanceData, 'title' | 'icon' | 'titleColor' | 'titleFontSize' | 'input' | 'sound' | 'soundVolume'> {
  /** By controller of the component: the page that it starts on. */
  start?: Record<string, Page>;
}

/** The component of another file, built as its class when one is registered. */
export function instance(name: string, source: string | ComponentData, options: InstanceOptions = {}): InstanceData {
  const { title, icon, titleColor, titleFontSize, input, sound, soundVolume } = options;
  return {
    ...nested(name, options, source),
    ...{ title, icon, titleColor, titleFontSize, input, sound, soundVolume },
    pages: options.start && mapValues(options.start, String),
  };
}

/** A component whose `title` and `icon` are those of its parts named "title" and "icon". */
export const label = (name: string, options: ComponentOptions & InstanceOptions, children: Child[]) =>
  instance(name, inside('label', { opaque: true, ...options }, children), options);

/** A button of any look. Its parts can use the controllers "button" (up, down) and "grayed" (false, true). */
export function customButton(name: string, options: ComponentOptions & InstanceOptions, children: Child[]) {
  const controllers = { button: ['up', 'down'], ...options.controllers };
  const face = group('', { pivot: MIDDLE, pages: { button: { down: { scale: 0.97, dy: 3 } } } }, children);
  const source = inside('button', { opaque: true, ...options, controllers }, [face]);
  return instance(name, source, { pivot: MIDDLE, ...options });
}

export interface ProgressOptions extends ComponentOptions {
  value?: number;
  max?: number;
  /** What its part "title" says. */
  caption?: ProgressTitleType;
  reverse?: boolean;
}

/** A progress bar of any look. Its part "bar" or "bar_v" is resized, or filled when it has a `fillMethod`. */
export function progressBar(name: string, options: ProgressOptions, children: Child[]): InstanceData {
  const source = { ...inside('progressBar', options, children), titleType: options.caption, reverse: options.reverse };
  return { ...nested(name, options, source), value: options.value, max: options.max };
}

export interface ListOptions extends Options {
  item: string;
  columns?: number;
  /** In place of `columns`: as many as cells of this width fit. */
  cellWidth?: number;
  /** The cells of a single column take the list's width. */
  stretch?: boolean;
  /** One row that scrolls sideways. */
  horizontal?: boolean;
  gap?: Pair | number;
  /** Room for what reaches beyond the cells, such as outlines and badges. */
  padding?: Sides | number;
  align?: Align;
  verticalAlign?: VerticalAlign;
  /** False: it neither scrolls nor cuts anything off. */
  scroll?: boolean;
}

export function list(name: string, { scroll = true, ...options }: ListOptions): InstanceData {
  const direction = options.horizontal ? 'horizontal' : 'vertical';
  return nested(name, options, {
    ...inside('list', { ...options, opaque: scroll, scroll: scroll ? direction : undefined }, []),
    list: {
      item: options.item,
      direction: options.horizontal ? 'row' : 'column',
      columns: options.columns ?? 1,
      cellWidth: options.cellWidth,
      stretch: options.stretch,
      gap: pair(options.gap ?? 0),
      padding: sides(options.padding ?? 0),
      align: options.align ?? 'left',
      verticalAlign: options.verticalAlign ?? 'top',
    },
  });
}

export interface ClipOptions extends ComponentOptions {
  framesPerSecond?: number;
  /** False: it waits for code to play it. */
  playing?: boolean;
}

/** An animation that code plays by frame number: the tracks, cut into frames (24 a second unless given). */
export function movieClip(name: string, options: ClipOptions, children: Child[], tracks: Tracks): InstanceData {
  const { framesPerSecond, playing } = options;
  const source = inside('movieClip', { ...options, transitions: [transition('clip', tracks)] }, children);
  return nested(name, options, { ...source, framesPerSecond, playing });
}

// Pictures and shapes

export interface PictureOptions
  extends Options,
    Pick<PictureData, 'color' | 'flip' | 'additive' | 'fillMethod' | 'fillReverse' | 'fillAmount' | 'fit'> {
  /** How far the picture reaches beyond the box that is placed. */
  outset?: Sides | number;
}

function pictureData(url: string, options: PictureOptions) {
  const { color, flip, additive, fillMethod, fillReverse, fillAmount, fit } = options;
  const outset = options.outset === undefined ? undefined : sides(options.outset);
  return { url: url || undefined, color, flip, additive, fillMethod, fillReverse, fillAmount, fit, outset };
}

/** A fixed picture, at its own size unless given one. With only a width or a height it keeps its shape. */
export const image = (name: string, url: string, options: PictureOptions = {}): ObjectData => ({
  kind: 'image',
  ...baseData(name, options),
  ...pictureData(url, options),
});

/** A box whose picture code chooses, fitted into it; also a holder for figures. */
export const loader = (name: string, options: PictureOptions & { url?: string }): ObjectData => ({
  kind: 'loader',
  ...baseData(name, options, true),
  ...pictureData(options.url ?? '', options),
});

export interface GraphOptions
  extends Options,
    Pick<
      GraphData,
      'shape' | 'color' | 'fadesTo' | 'lineSize' | 'lineColor' | 'radius' | 'points' | 'sides' | 'startAngle'
    > {}

/** A flat shape, a rectangle unless told otherwise. Its outline is twice `lineSize` wide. */
export function graph(name: string, options: GraphOptions): ObjectData {
  const { shape = 'rect', lineSize = 0, color, fadesTo, lineColor, radius, points, sides, startAngle } = options;
  return {
    kind: 'graph',
    ...baseData(name, options),
    ...{ shape, lineSize, color, fadesTo, lineColor, radius, points, sides, startAngle },
  };
}

export interface AnimationOptions extends Options, Pick<AnimationData, 'skin' | 'outfit' | 'once'> {}

const animated =
  (kind: AnimationData['kind']) =>
  (name: string, url: string, animation: string, options: AnimationOptions = {}): ObjectData => ({
    kind,
    ...baseData(name, options, true),
    ...{ url, animation, skin: options.skin, outfit: options.outfit, once: options.once },
  });

/** A figure as decoration, its feet at the place given: `skeleton('', 'skeletons/hero', 'idle', …)`. */
export const skeleton = animated('skeleton');
/** One effect of an effect file as decoration; it starts anew each time it appears. */
export const effect = animated('effect');

// Texts

export interface TextOptions extends Options, TextStyle {}

const ALIGN_BY_HOLD: Record<number, Align> = { 0.5: 'center', 1: 'right' };

/** Without a size a text is as large as its words; with a width it wraps; with both it shrinks to fit. */
function textData(name: string, given: TextOptions) {
  const options = given.font ? given : { ...type.body, ...given };
  const base = baseData(name, options);
  const { font, fontSize = 20, color, leading, letterSpacing, bold, italic, underline, ubb, template } = options;
  const { stroke, strokeColor, shadowOffset, shadowColor } = options;
  const isOneLine = base.height !== undefined && base.height < fontSize * 2;
  const autoSize = hasWidth(base) ? (hasHeight(base) ? 'shrink' : 'height') : 'both';
  return {
    ...base,
    ...{ font, fontSize, color, leading, letterSpacing, bold, italic, underline, ubb, template },
    ...{ stroke, strokeColor, shadowOffset, shadowColor },
    autoSize: options.autoSize ?? autoSize,
    singleLine: options.singleLine ?? isOneLine,
    align: options.align ?? ALIGN_BY_HOLD[base.hold?.[0] ?? 0] ?? 'left',
    verticalAlign: options.verticalAlign ?? 'middle',
  };
}

export const text = (name: string, words: string, options: TextOptions = {}): ObjectData => ({
  kind: 'text',
  ...textData(name, options),
  text: words,
});

/** A text with bracket markup such as [color=#58e6fb]…[/color]. */
export const richText = (name: string, words: string, options: TextOptions = {}): ObjectData => ({
  kind: 'richText',
  ...textData(name, { ubb: true, ...options }),
  text: words,
});

/** The bare typing area; `inputField` draws a box round it. */
export function input(name: string, options: TextOptions & InputSettings): ObjectData {
  const { prompt, maxLength, password } = options;
  const data = textData(name, { autoSize: 'none', singleLine: true, align: 'left', ...options });
  return { kind: 'input', ...data, prompt, maxLength, password };
}
