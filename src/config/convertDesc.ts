const PLACEHOLDER = /\[(\d+)([_pf]*)(?:\[(\d+)\])?\]?/g;
const MOST_DECIMALS = 100;

/**
 * Fills a description from its values, counted from 1: `[1]` as it is, `[1_p]` as a percentage, `[1_f[2]]` with two
 * decimals. A placeholder without a value stays, so that the gap shows.
 */
export function convertDesc(text: string, values: readonly number[]): string {
  return text.replace(PLACEHOLDER, (placeholder, position: string, flags: string, digits = '0') => {
    const value = values[Number(position) - 1];
    if (value === undefined) return placeholder;

    const decimals = Math.min(Number(digits), MOST_DECIMALS);
    if (flags.includes('_p')) return `${(value * 100).toFixed(decimals)}%`;
    return flags.includes('_f') ? value.toFixed(decimals) : String(value);
  });
}
