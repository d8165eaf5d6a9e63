/** Stirs a whole number into one in [0, 1). The same number always gives the same answer. */
export function scramble(value: number): number {
  let bits = Math.imul(value ^ (value >>> 16), 0x21f0aaad);
  bits = Math.imul(bits ^ (bits >>> 15), 0x735a2d97);
  return ((bits ^ (bits >>> 15)) >>> 0) / 2 ** 32;
}

/** A repeatable source of numbers in [0, 1). */
export function seededRandom(seed: number): () => number {
  let state = scramble(seed) * 2 ** 32;
  return () => {
    state = (state + 0x9e3779b9) | 0;
    return scramble(state);
  };
}
