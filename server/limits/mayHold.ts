const MOST_AT_ONCE = 256;
/** Room for hundreds of usual saves, and for twenty of the largest. */
export const MOST_BYTES = 10_000_000;

/** Whether an address that has `others` in memory may have `bytes` more there. */
export function mayHold(bytes: number, others: { bytes: number }[]): boolean {
  return others.length < MOST_AT_ONCE && others.reduce((sum, other) => sum + other.bytes, bytes) <= MOST_BYTES;
}
