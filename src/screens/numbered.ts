export const THREE = [1, 2, 3] as const;
export const SIX = [...THREE, 4, 5, 6] as const;
export const EIGHT = [...SIX, 7, 8] as const;
export const NINE = [...EIGHT, 9] as const;

/** The bindings of members that differ only in the number at the end of their names. */
export function numbered<Prefix extends string, Suffix extends number, Kind>(
  prefix: Prefix,
  numbers: readonly Suffix[],
  kind: Kind,
): Record<`${Prefix}${Suffix}`, Kind>;
export function numbered(prefix: string, numbers: readonly number[], kind: unknown): Record<string, unknown> {
  return Object.fromEntries(numbers.map(number => [`${prefix}${number}`, kind]));
}
