import type { Rows } from '@/config/tables/list';
import { range, round } from './rules/numbers';
import { attributeLists, keyed } from './rules/rows';

/**
 * The lowest guard of a full list, whom a newcomer meets: half of those who have just found the arena beat him. He has
 * no skills, and so more life than his equal among the players. His life also grows faster than his attack, since
 * duels would otherwise end ever sooner.
 */
const GUARD = [
  { key: 'ATTACK', value: 120, growth: 0.85 },
  { key: 'DEFENSE', value: 20, growth: 1 },
  { key: 'HP', value: 9500, growth: 1.15 },
] as const;
const LOWEST_LISTED = 1150;

/** The way down from him is gentle, and the way up to the first place steep. */
const strengthAt = (score: number) => (score < LOWEST_LISTED ? 1.03 : 1.6) ** ((score - LOWEST_LISTED) / 10);

export default keyed(
  range(80, 120).map(tens => ({
    score: 10 * tens,
    ...attributeLists(GUARD.map(({ key, value, growth }) => [key, round(value * strengthAt(10 * tens) ** growth)])),
  })),
  row => row.score,
) satisfies Rows<'pvp_AI_db'>;
