/*
 * Turns bands of ranks into reward rows, numbered from 1 under the single key 1.
 */
import type { RankRewardRow } from '@/config/tables/contests';
import type { Rows } from '@/config/tables/list';
import { ITEM } from './rules/items';
import { keyed } from './rules/rows';

/**
 * Bands must join without gap or overlap. Beyond rank 100 there is none.
 */
const BANDS = [
  { first: 1, last: 1, prize: 300 },
  { first: 2, last: 2, prize: 240 },
  { first: 3, last: 3, prize: 200 },
  { first: 4, last: 10, prize: 150 },
  { first: 11, last: 20, prize: 100 },
  { first: 21, last: 50, prize: 60 },
  // Where a day's free duels lead, when all are won.
  { first: 51, last: 100, prize: 30 },
];

/**
 * Coins are ten times the arena coins, so rank 1 gets 300 and 3000. A band of one rank is worded
 * without a dash.
 */
const arena = BANDS.map(
  ({ first, last, prize }, index): RankRewardRow => ({
    idx: index + 1,
    rankRange: [first, last],
    rankDesc: first === last ? `第${first}名` : `第${first}-${last}名`,
    rewards: [
      [ITEM.ARENA_COIN, prize],
      [ITEM.COIN, 10 * prize],
    ],
  }),
);

export default { 1: keyed(arena, row => row.idx) } satisfies Rows<'rank_reward_db'>;
