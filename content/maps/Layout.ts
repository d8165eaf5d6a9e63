import type { Point } from '@/battle/actor/Point';
import type { Region } from '../tables/rules/road';

export type Pair = readonly [x: number, y: number];

/** A picture `<theme>/<name>` of `content/art/props-<theme>/`, its foot, and its scale: mirrored when negative. */
export type Prop = readonly [picture: string, x: number, y: number, scale: number];

/** A fork parts at the point before it and joins at the point after it. */
export type RoadStep = Pair | { fork: Pair[][] };

/** A file of `layouts/`: a landscape without anybody in it. The origin is its middle, and y grows upwards. */
export interface Layout {
  theme: Region['theme'];
  size: [width: number, height: number];
  /** What lies on the ground, such as a bridge. */
  flat: Prop[];
  /** What stands, back to front. */
  props: Prop[];
  road: RoadStep[];
  boss: Pair | null;
  /** Good places for monsters: they mark the clearings. */
  monsters: Pair[];
  chests: Pair[];
  /** Rings of x, y, x, y…. The first is all that surrounds the walkable land, the others are islands in it. */
  obstacles: number[][];
}

/** The view box of a prop's drawing, whose origin is its foot. */
export type ViewBoxOf = (path: string) => readonly [left: number, top: number, width: number, height: number];

export const pathOf = (picture: string) => `art/props-${picture}`;

export const pointOf = ([x, y]: Pair): Point => ({ x, y });

export const outlinesOf = (layout: Layout): Point[][] =>
  layout.obstacles.map(ring =>
    Array.from({ length: ring.length / 2 }, (_, at) => pointOf([ring[2 * at], ring[2 * at + 1]])),
  );
