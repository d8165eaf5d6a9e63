import type { Pair, PlacementData, Sides } from '@/toolkit/packageData';

/** Where an object lies in its parent. What it is tied to, it follows when sizes change. */
export interface Placing {
  /** Its upper left corner. */
  at?: Pair;
  /** Its middle. */
  center?: Pair;
  /** One number makes a square. */
  size?: Pair | number;
  width?: number;
  height?: number;
  /** Distances from the parent's edges. Two opposite ones stretch the object between them. */
  left?: number;
  top?: number;
  right?: number;
  bottom?: number;
  /** Its middle, measured from the parent's left or upper edge. */
  midX?: number;
  midY?: number;
  /** Its middle, measured from the parent's middle. */
  centerX?: number;
  centerY?: number;
  /** Stretches over the parent, less a margin. */
  fill?: true | number | Sides;
  /** The point of the object that `at`, `centerX` and the others place, as shares of its size. */
  hold?: Pair;
}

interface AxisWish {
  start?: number;
  end?: number;
  middle?: number;
  centered?: number;
}

export const pair = (value: Pair | number): Pair => (typeof value === 'number' ? [value, value] : value);

export const sides = (value: Sides | number): Sides =>
  typeof value === 'number' ? [value, value, value, value] : value;

function placeOnAxis({ start, end, middle, centered }: AxisWish) {
  if (start !== undefined && end !== undefined) return { offset: start, from: 0, hold: 0, inset: start + end };
  if (end !== undefined) return { offset: 0 - end, from: 1, hold: 1 };
  if (centered !== undefined) return { offset: centered, from: 0.5, hold: 0.5 };
  if (middle !== undefined) return { offset: middle, from: 0, hold: 0.5 };
  return { offset: start, from: 0, hold: 0 };
}

const unlessZero = (point: Pair) => (point[0] || point[1] ? point : undefined);

export function place(placing: Placing): PlacementData {
  const margins = placing.fill === undefined ? undefined : sides(placing.fill === true ? 0 : placing.fill);
  const size = placing.size === undefined ? undefined : pair(placing.size);
  const across = placeOnAxis({
    start: placing.left ?? placing.at?.[0] ?? margins?.[0],
    end: placing.right ?? margins?.[2],
    middle: placing.midX ?? placing.center?.[0],
    centered: placing.centerX,
  });
  const down = placeOnAxis({
    start: placing.top ?? placing.at?.[1] ?? margins?.[1],
    end: placing.bottom ?? margins?.[3],
    middle: placing.midY ?? placing.center?.[1],
    centered: placing.centerY,
  });
  return {
    x: across.offset,
    y: down.offset,
    from: unlessZero([across.from, down.from]),
    hold: unlessZero(placing.hold ?? [across.hold, down.hold]),
    width: placing.width ?? size?.[0],
    height: placing.height ?? size?.[1],
    widthInset: across.inset,
    heightInset: down.inset,
  };
}

export const hasWidth = (data: PlacementData) => data.width !== undefined || data.widthInset !== undefined;
export const hasHeight = (data: PlacementData) => data.height !== undefined || data.heightInset !== undefined;
