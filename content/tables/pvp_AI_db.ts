import type { AttributePair } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { range, round } from './rules/numbers';
import { attributeLists, keyed } from './rules/rows';

/**
 * The lowest guard of a full list, whom a newcomer meets: half of those who have just found the arena beat him.
 * He has no skills, and so more life than his equal among the players.
 */
const GUARD: AttributePair[] = [
  ['ATTACK', 160],
  ['DEFENSE', 20],
  ['HP', 7000],
];
const LOWEST_LISTED = 1150;

/** The way down from him is gentle, and the way up to the first place steep. */
const strengthAt = (score: number) => (score < LOWEST_LISTED ? 1.03 : 1.6) ** ((score - LOWEST_LISTED) / 10);

export default keyed(
  range(80, 120).map(tens => ({
    score: 10 * tens,
    ...attributeLists(GUARD.map(([key, value]) => [key, round(value * strengthAt(10 * tens))])),
  })),
  row => row.score,
) satisfies Rows<'pvp_AI_db'>;
