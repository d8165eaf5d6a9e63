import { grown, range, round, sum } from './numbers';

export const QUALITIES = range(1, 6);

const LOOKS = [
  { name: '普通', color: 'white', nameColcor: 'E4E9F2', nameStrokeColor: '3A4260' },
  { name: '精良', color: 'green', nameColcor: '7EDB74', nameStrokeColor: '17503C' },
  { name: '稀有', color: 'blue', nameColcor: '6FB4FF', nameStrokeColor: '1B3A80' },
  { name: '史诗', color: 'purple', nameColcor: 'C58CFF', nameStrokeColor: '43207A' },
  { name: '传说', color: 'orange', nameColcor: 'FFB84D', nameStrokeColor: '7A2F12' },
  { name: '神话', color: 'red', nameColcor: 'FF7A6B', nameStrokeColor: '6E1430' },
];

export const qualityLook = (quality: number) => LOOKS[quality - 1];

/** How fast the odds fall off on both sides of the likeliest quality. */
const SPREAD = 0.86;
/** What is rarer than this does not drop yet. */
const LEAST_CHANCE = 0.002;

/** The chance of each quality: a bell whose middle moves up with luck. */
function odds(luck: number): number[] {
  const weights = QUALITIES.map((_, above) => luck ** above * SPREAD ** (above * above));
  const kept = weights.map(weight => (weight / sum(weights) < LEAST_CHANCE ? 0 : weight));
  return kept.map(weight => round(weight / sum(kept), 4));
}

export const gearOdds = (chapterNumber: number): number[] => odds(grown([0.24, 0.035], chapterNumber));
export const relicOdds = (tier: number): number[] => odds(grown([0.38, 0.13], tier));
export const gemOdds = (chestLevel: number): number[] => odds(grown([0.61, 0.16], chestLevel));
