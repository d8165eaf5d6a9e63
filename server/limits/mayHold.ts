/** Room for hundreds of usual saves, and for twenty of the largest. */
export const MOST_BYTES = 10_000_000;
const ADDRESS_ROOM = { count: 256, bytes: MOST_BYTES };

/** Whether there is room in memory for `bytes` more beside `others`. */
export function mayHold(bytes: number, others: { bytes: number }[], room = ADDRESS_ROOM): boolean {
  return others.length < room.count && others.reduce((sum, other) => sum + other.bytes, bytes) <= room.bytes;
}
