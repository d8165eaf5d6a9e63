import type { BaseObjectData, MotionData, Pair, RelationData } from '@/toolkit/packageData';
import { type Look, values } from './motion';
import { type Placing, pair, place } from './placing';

export type Page = string | number | boolean;

/** What every object of a layout takes. */
export interface Options extends Placing {
  minWidth?: number;
  maxWidth?: number;
  minHeight?: number;
  maxHeight?: number;
  /** What it turns and scales about. */
  pivot?: Pair | number;
  /** Code reads and sets `x` and `y` as the place of the pivot (its middle unless given), not of the corner. */
  anchor?: boolean;
  scale?: Pair | number;
  rotation?: number;
  alpha?: number;
  visible?: boolean;
  touchable?: boolean;
  grayed?: boolean;
  /** Becomes the context of a custom view. */
  userData?: string | object;
  /** By controller: the page or pages on which it shows. */
  show?: Record<string, Page | Page[]>;
  /** By controller and page: how it looks there. */
  pages?: Record<string, Record<string, Look>>;
  /** Seconds in which it goes to a page's `dx` and `dy`. */
  slide?: number;
  motion?: MotionData | MotionData[];
  /** Moves down as the named sibling grows or moves. */
  below?: string;
  /** Moves right as the named sibling grows or moves. */
  after?: string;
  /** Gets higher or wider by as much as the named sibling or child does. */
  heightWith?: string | string[];
  widthWith?: string | string[];
  relations?: RelationData[];
}

export const MIDDLE: Pair = [0.5, 0.5];

export function mapValues<From, To>(record: Record<string, From>, convert: (value: From) => To): Record<string, To> {
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, convert(value)]));
}

export function relationsOf(options: Options): RelationData[] | undefined {
  const tie = (targets: string | string[] = [], follows: RelationData['follows'], moves: RelationData['moves']) =>
    [targets].flat().map(target => ({ target, follows, moves }));
  const relations = [
    ...tie(options.below, 'bottom', 'y'),
    ...tie(options.after, 'right', 'x'),
    ...tie(options.heightWith, 'height', 'height'),
    ...tie(options.widthWith, 'width', 'width'),
    ...(options.relations ?? []),
  ];
  return relations.length > 0 ? relations : undefined;
}

export const userDataOf = ({ userData }: Options) =>
  typeof userData === 'object' ? JSON.stringify(userData) : userData;

/** Holders keep their pivot in the corner, where code expects the origin of the figures that it hangs there. */
function pivotOf(name: string, options: Options, isHolder: boolean): Pair | undefined {
  if (options.pivot !== undefined) return pair(options.pivot);
  const moves = options.anchor || options.motion || options.scale || options.rotation || /_button/.test(name);
  return moves || !isHolder ? MIDDLE : undefined;
}

export function baseData(name: string, options: Options, isHolder = false): BaseObjectData {
  const { minWidth, maxWidth, minHeight, maxHeight, rotation, alpha, visible, touchable, grayed } = options;
  return {
    name: name || undefined,
    ...place(options),
    ...{ minWidth, maxWidth, minHeight, maxHeight, rotation, alpha, visible, touchable, grayed },
    pivot: pivotOf(name, options, isHolder),
    pivotAsAnchor: options.anchor,
    scale: options.scale === undefined ? undefined : pair(options.scale),
    userData: userDataOf(options),
    relations: relationsOf(options),
    show: options.show && mapValues(options.show, pages => [pages].flat().map(String)),
    gears: options.pages && mapValues(options.pages, looks => mapValues(looks, values)),
    slide: options.slide,
    motions: options.motion && [options.motion].flat(),
  };
}
