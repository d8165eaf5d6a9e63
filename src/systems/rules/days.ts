/** Energy and shop days turn at 05:00, this many seconds after midnight. */
export const DAY_SHIFT = 5 * 3600;

/** The first local midnight after a moment, both in seconds. */
export function nextMidnight(time: number): number {
  return new Date(time * 1000).setHours(24, 0, 0, 0) / 1000;
}
