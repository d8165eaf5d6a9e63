/** With `low` above `high` the range is `low` alone. */
export function clamp(value: number, low: number, high: number): number {
  return clampf(value, low, Math.max(low, high));
}

export function clampf(value: number, low: number, high: number): number {
  return value < low ? low : Math.min(value, high);
}

/** Maps a value from one range onto another, and never beyond its ends. */
export function scaleInRange(value: number, from: number, to: number, newFrom: number, newTo: number): number {
  const inside = clampf(value, Math.min(from, to), Math.max(from, to));
  return ((inside - from) / (to - from)) * (newTo - newFrom) + newFrom;
}

export function numToFixedRound(value: number, digits = 0): number {
  return Math.round(value * 10 ** digits) / 10 ** digits;
}

export function approximationZero(value: number): boolean {
  return Math.abs(value) <= 1e-8;
}

export function approximation(a: number, b: number): boolean {
  return approximationZero(a - b);
}
