import type { AttributePair } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { range, round } from './rules/numbers';
import { attributeLists, keyed } from './rules/rows';

/**
 * The guard at 1000 points. Each ten points make one 13 % stronger. Defence counts for nothing in the arena, so he has
 * much life and a light hand: a close duel then takes most of its thirty seconds.
 */
const GUARD: AttributePair[] = [
  ['ATTACK', 80],
  ['DEFENSE', 60],
  ['HP', 12_000],
];

export default keyed(
  range(-20, 20).map(steps => ({
    score: 1000 + 10 * steps,
    ...attributeLists(GUARD.map(([key, value]) => [key, round(value * 1.13 ** steps)])),
  })),
  row => row.score,
) satisfies Rows<'pvp_AI_db'>;
