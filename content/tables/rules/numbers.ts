/** A value that grows evenly: `first` at level 1, and `step` more for each further level. */
export type Growth = readonly [first: number, step: number];

export function grown([first, step]: Growth, level: number): number {
  return first + step * (level - 1);
}

/** Straight lines from point to point, and level before the first and after the last. */
export type Curve = readonly (readonly [at: number, value: number])[];

export function along(curve: Curve, at: number): number {
  const [from, before] = curve.findLast(([point]) => point <= at) ?? curve[0];
  const [until, after] = curve.find(([point]) => point > at) ?? [from, before];
  return until === from ? before : before + ((after - before) * (at - from)) / (until - from);
}

export function round(value: number, decimals = 0): number {
  const scale = 10 ** decimals;
  return Math.round(value * scale) / scale;
}

export function sum(values: readonly number[]): number {
  return values.reduce((total, value) => total + value, 0);
}

/** The whole numbers from `first` to `last`, both included. */
export function range(first: number, last: number): number[] {
  return Array.from({ length: last - first + 1 }, (_, offset) => first + offset);
}

/** A fraction as players read it: 0.125 is "12.5%". */
export function percent(fraction: number): string {
  return `${round(fraction * 100, 2)}%`;
}
