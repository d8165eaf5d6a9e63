import type { Key } from './Curve';

// The two JSON formats that animate. In both, y is down, angles are degrees clockwise and times are seconds.

export type TimedEvent = [time: number, name: string];

/** A figure: pictures on bones. A file with skins alone is an outfit for another. */
export interface FigureJson {
  size?: [number, number];
  /** A parent stands before its children. */
  bones?: BoneJson[];
  /** Back to front. */
  slots?: SlotJson[];
  /** By skin, slot and picture. */
  skins: Record<string, Record<string, Record<string, PictureJson>>>;
  sockets?: Record<string, { bone: string; x: number; y: number; rotate?: number }>;
  animations?: Record<string, AnimationJson>;
}

export interface BoneJson {
  name: string;
  parent?: string;
  x: number;
  y: number;
  rotate?: number;
  scale?: [number, number];
  /** Makes it a limb, which always reaches for that bone. */
  to?: string;
}

export interface SlotJson {
  name: string;
  bone: string;
  /** The usual picture; by default the one named like the slot. */
  show?: string;
  /** Shows only while that slot shows something. */
  with?: string;
}

export type PictureJson = [file: string, pivotX: number, pivotY: number, width: number, height: number];

export const BONE_CHANNELS = ['rotate', 'x', 'y', 'scaleX', 'scaleY', 'lean'] as const;

/** Tracks tell how far a bone is from the drawing. */
export interface AnimationJson {
  time: number;
  loop?: boolean;
  bones?: Record<string, Partial<Record<(typeof BONE_CHANNELS)[number], Key<number>[]>>>;
  slots?: Record<string, { show?: Key<string>[]; alpha?: Key<number>[]; tint?: Key<string>[] }>;
  /** From then on, each slot named is drawn just behind the other; "" is in front of all. */
  order?: Key<Record<string, string>>[];
  events?: TimedEvent[];
}

export interface EffectJson {
  time: number;
  /** The moment to go back to at the end. */
  loop?: number;
  events?: TimedEvent[];
  /** Back to front. */
  layers: LayerJson[];
}

/** The numbers of a layer, each with its value when the layer does not give it. */
export const LAYER_DEFAULTS = {
  x: 0,
  y: 0,
  alpha: 1,
  rotate: 0,
  scaleX: 1,
  scaleY: 1,
  angle: 0,
  radius: 0,
  flat: 1,
  from: 0,
  to: 0,
  width: 20,
  rise: 0,
};

export type Animated<Value> = Value | Key<Value>[];

/** A picture; with `to` a ribbon bent along an arc; with `burst` a scatter of grains. */
export interface LayerJson extends Partial<Record<keyof typeof LAYER_DEFAULTS | 'scale' | 'frame', Animated<number>>> {
  picture: string;
  at?: number;
  for?: number;
  tint?: Animated<string>;
  /** Belongs under the figure that the effect follows. */
  behind?: boolean;
  /** 1 shows only what is in front of the middle, -1 only what is behind it. */
  half?: number;
  /** The ribbon's width stands upright. */
  up?: boolean;
  /** Turned at random within so many degrees. */
  turn?: number;
  burst?: BurstJson;
}

export type Range = number | [least: number, most: number];

export interface BurstJson {
  count: number;
  /** They are born within so many seconds. In a loop the stream goes on. */
  over?: number;
  life?: Range;
  speed?: Range;
  size?: Range;
  spin?: Range;
  way?: [direction: number, spread: number];
  drag?: number;
  fall?: number;
  /** Half axes of the ellipse they start in, or on whose `edge`. */
  area?: [number, number];
  edge?: boolean;
  flat?: number;
  /** They point where they fly. */
  aim?: boolean;
  turn?: number;
  /** Their size at the end of life. */
  grow?: number;
  /** They run through the frames so many times. */
  play?: number;
}
