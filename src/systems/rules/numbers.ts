import { RoundTableProbabilityForNumberArray } from '@/foundation/helpers/random';

/**
 * Takes a product of fractions to the whole number that it equals in its first nine decimals.
 * Without this, 100 × 0.29 would be floored to 28.
 */
export function snapToWhole(value: number): number {
  const nearest = Math.round(value);
  return Math.abs(value - nearest) < 5e-10 ? nearest : value;
}

export function sumOf<T>(list: readonly T[], amountOf: (entry: T) => number): number {
  return list.reduce((sum, entry) => sum + amountOf(entry), 0);
}

/** The whole part of a number that came as text; 0 when the text is none. */
export function wholeNumber(text: string): number {
  return Math.trunc(Number(text)) || 0;
}

/** Draws one entry by weight. An entry without weight is never drawn, so a list of only such gives nothing. */
export function pickWeighted<T>(list: readonly T[], weightOf: (entry: T) => number): T | undefined {
  return list[RoundTableProbabilityForNumberArray(list.map(weightOf))];
}
