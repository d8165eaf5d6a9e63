/** Rungs of two points, `ax, ay, bx, by, …`, filled from each rung to the next. Here y grows downwards. */
export type Strip = readonly number[];

/** Strips `s` in colour `c`, or the shape `k` once for every four numbers `x, y, scaleX, scaleY` of `at`. */
export type GroundLayer = { c: string; s: Strip[] } | { c: string; k: string; at: number[] };

/** The flat painting under a map, with its origin in the map's middle. */
export interface GroundData {
  /** Hex texts by name. */
  palette: Record<string, string>;
  shapes: Record<string, Strip[]>;
  /** In painting order. The first covers the whole map. */
  layers: GroundLayer[];
}
