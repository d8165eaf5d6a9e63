// The file format of UI packages. Lengths are design units from the upper left, y down; colours are
// "#rrggbb" or "#rrggbbaa"; a picture is "ui://package/name" or a sprite path such as "art/common/row".

import type { EasingName } from '@/engine/tween/easing';

export type Pair = [number, number];
/** Left, top, right and bottom. */
export type Sides = [number, number, number, number];

export interface PackageData {
  name: string;
  components: Record<string, ComponentData>;
  dependencies: string[];
}

/** The inside of a component: one file of a package, or a part written out where it is used. */
export interface ComponentData {
  kind: ComponentKind;
  width: number;
  height: number;
  children: ObjectData[];
  pivot?: Pair;
  pivotAsAnchor?: boolean;
  /** Its whole area catches touches, not only its children. */
  opaque?: boolean;
  /** Nothing is drawn or hit outside its area. */
  clip?: boolean;
  /** The name of a child graph whose area is left undrawn and open to touches. */
  hole?: string;
  userData?: string;
  controllers?: ControllerData[];
  transitions?: TransitionData[];
  /** How it follows its own children, such as a dialog that grows with its text. */
  relations?: RelationData[];
  scroll?: ScrollDirection;
  /** Of a group: lines its visible members up and takes their size. */
  flow?: FlowData;
  list?: ListData;
  /** Of a progress bar. */
  titleType?: ProgressTitleType;
  reverse?: boolean;
  /** Of a movie clip, whose frames are moments of its transition "clip". */
  framesPerSecond?: number;
  playing?: boolean;
}

export type ComponentKind =
  'component' | 'group' | 'label' | 'button' | 'comboBox' | 'progressBar' | 'list' | 'movieClip';
export type ScrollDirection = 'vertical' | 'horizontal' | 'both';
export type ProgressTitleType = 'percent' | 'valueAndMax' | 'value' | 'max';
export type Align = 'left' | 'center' | 'right';
export type VerticalAlign = 'top' | 'middle' | 'bottom';
export type AutoSize = 'none' | 'both' | 'height' | 'shrink';
export type FillMethod = 'none' | 'horizontal' | 'vertical' | 'radial';

export interface FlowData {
  direction: 'row' | 'column';
  gap: number;
}

export interface ListData {
  /** The address of the default cell. */
  item: string;
  /** Cells fill a row from the left and rows follow downwards; `row` is one endless row. */
  direction: 'column' | 'row';
  columns: number;
  /** When given, the list has as many columns as cells of this width fit. */
  cellWidth?: number;
  /** The cells of a single column take the list's width. */
  stretch?: boolean;
  gap: Pair;
  padding: Sides;
  /** Where cells that don't fill the list stand. */
  align: Align;
  verticalAlign: VerticalAlign;
}

export type ObjectData = ImageData | LoaderData | TextData | InputData | GraphData | AnimationData | InstanceData;

export interface PlacementData {
  /** How far the point `hold` of the object lies from the point `from` of its parent. */
  x?: number;
  y?: number;
  /** A point of the parent as shares of its size, (0, 0) when absent. The object moves with that point. */
  from?: Pair;
  /** A point of the object as shares of its size, (0, 0) when absent. It stays in place when the size changes. */
  hold?: Pair;
  /** Absent: the size of the picture, text or component. */
  width?: number;
  height?: number;
  /** The object is this much narrower or lower than its parent, whatever size that takes. */
  widthInset?: number;
  heightInset?: number;
}

export interface BaseObjectData extends PlacementData {
  name?: string;
  minWidth?: number;
  maxWidth?: number;
  minHeight?: number;
  maxHeight?: number;
  pivot?: Pair;
  pivotAsAnchor?: boolean;
  scale?: Pair;
  rotation?: number;
  alpha?: number;
  visible?: boolean;
  touchable?: boolean;
  grayed?: boolean;
  userData?: string;
  relations?: RelationData[];
  /** By controller: the pages on which the object shows. All controllers must agree. */
  show?: Record<string, string[]>;
  /** By controller and page: the values that the object takes there. Other pages restore its own. */
  gears?: Record<string, Record<string, Values>>;
  /** The seconds in which it goes to a page's `dx` and `dy`. Without them it jumps. */
  slide?: number;
  /** Plays by itself while the object is on the screen. */
  motions?: MotionData[];
}

export interface PictureData extends BaseObjectData {
  url?: string;
  color?: string;
  /** How far the picture reaches beyond the object's box, for outlines and shadows. */
  outset?: Sides;
  flip?: 'x' | 'y' | 'both';
  additive?: boolean;
  fillMethod?: FillMethod;
  /** Fills from the right, from the top or anticlockwise. */
  fillReverse?: boolean;
  fillAmount?: number;
  /** `stretch` fills the box, `contain` fits inside it, `cover` covers it, `tile` repeats, `none` keeps its size. */
  fit?: 'stretch' | 'contain' | 'cover' | 'tile' | 'none';
}

export interface ImageData extends PictureData {
  kind: 'image';
}

export interface LoaderData extends PictureData {
  kind: 'loader';
}

export interface TextStyle {
  font?: string;
  fontSize?: number;
  color?: string;
  align?: Align;
  verticalAlign?: VerticalAlign;
  /** Room between lines. */
  leading?: number;
  letterSpacing?: number;
  autoSize?: AutoSize;
  bold?: boolean;
  italic?: boolean;
  underline?: boolean;
  singleLine?: boolean;
  /** How far the outline reaches beyond the letters. */
  stroke?: number;
  strokeColor?: string;
  shadowOffset?: Pair;
  /** The outline's when absent. */
  shadowColor?: string;
  ubb?: boolean;
  /** Braces in the text are variables. */
  template?: boolean;
}

export interface TextData extends BaseObjectData, TextStyle {
  kind: 'text' | 'richText';
  text?: string;
}

export interface InputSettings {
  prompt?: string;
  maxLength?: number;
  password?: boolean;
}

export interface InputData extends BaseObjectData, TextStyle, InputSettings {
  kind: 'input';
  text?: string;
}

export interface GraphData extends BaseObjectData {
  kind: 'graph';
  shape?: 'rect' | 'ellipse' | 'polygon' | 'regularPolygon';
  lineSize?: number;
  lineColor?: string;
  color?: string;
  /** The edge towards which the fill grows clear. */
  fadesTo?: 'top' | 'bottom';
  radius?: number;
  points?: number[];
  sides?: number;
  startAngle?: number;
  distances?: number[];
}

/** A skeleton or an effect as decoration; its own origin lies on the object's. */
export interface AnimationData extends BaseObjectData {
  kind: 'skeleton' | 'effect';
  url: string;
  animation: string;
  skin?: string;
  /** The path of a skeleton whose pictures the figure wears. */
  outfit?: string;
  once?: boolean;
}

/** A component inside another: the one at an address, or one written out here. */
export interface InstanceData extends BaseObjectData {
  kind: 'instance';
  source: string | ComponentData;
  /** By controller of the component: the page that it starts on. */
  pages?: Record<string, string>;
  /** Of labels and buttons. */
  title?: string;
  icon?: string;
  titleColor?: string;
  titleFontSize?: number;
  input?: InputSettings;
  sound?: string;
  soundVolume?: number;
  /** Of progress bars. */
  value?: number;
  min?: number;
  max?: number;
  /** Of combo boxes. */
  items?: string[];
}

export interface ControllerData {
  name: string;
  /** It starts on the first. */
  pages: string[];
}

/** When the measure `follows` of the target changes, the property `moves` changes by as much, times `factor`. */
export interface RelationData {
  /** The name of a sibling or a child; the parent when absent. */
  target?: string;
  follows: 'left' | 'center' | 'right' | 'top' | 'middle' | 'bottom' | 'width' | 'height';
  moves: 'x' | 'y' | 'width' | 'height';
  factor?: number;
}

/** What gears and transitions can set. */
export interface Values {
  /** Away from the place that the layout gives, so that it adds to relations and to what code sets. */
  dx?: number;
  dy?: number;
  width?: number;
  height?: number;
  scaleX?: number;
  scaleY?: number;
  rotation?: number;
  alpha?: number;
  fillAmount?: number;
  fontSize?: number;
  frame?: number;
  visible?: boolean;
  grayed?: boolean;
  touchable?: boolean;
  text?: string;
  icon?: string;
  color?: string;
  strokeColor?: string;
}

export type Ease = EasingName;

/** Numbers glide from the last key that names them; everything else changes at the key's time. */
export interface KeyData {
  time: number;
  values: Values;
  /** Of the way to this key; `quadOut` when absent. */
  ease?: Ease;
}

export interface TrackData {
  /** The name of an object inside the component; the component itself when absent. */
  target?: string;
  keys: KeyData[];
}

export interface TransitionData {
  name: string;
  tracks: TrackData[];
  /** How often it plays unless the caller says; -1 is without end, 1 when absent. */
  repeat?: number;
  /** Starts whenever the component comes on the screen. */
  autoPlay?: boolean;
}

export interface MotionData {
  keys: KeyData[];
  repeat: number;
  /** Seconds into the motion at which it starts, so that neighbours don't move in step. */
  offset?: number;
}
