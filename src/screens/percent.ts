import { CTools } from '@/foundation/CTools';

/** 100 times a ratio, rounded to nine decimals so that 0.29 is floored to 29 and not to 28. */
export function toPercent(ratio: number): number {
  return Number((100 * ratio).toFixed(9));
}

/** A ratio in per cent with at most that many decimals: 0.12345 to two, by `Math.ceil`, is 12.35. */
export function percentTo(decimals: number, round: (value: number) => number, ratio: number): number {
  const scale = 10 ** decimals;
  return round(toPercent(scale * ratio)) / scale;
}

/** A ratio in whole per cent, as in "29%". What is less than one keeps two digits: a gain never reads as none. */
export function formatPercent(ratio: number): string {
  const percent = toPercent(ratio);
  const isSmall = percent > 0 && percent < 1;
  return `${isSmall ? Number(percent.toPrecision(2)) : CTools.formatSigal2Chinese(percent)}%`;
}
