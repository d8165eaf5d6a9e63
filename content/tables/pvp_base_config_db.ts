/*
 * Holds the arena's one row: scores come from the shared contract, while rewards are set here.
 */
import type { Rows } from '@/config/tables/list';
import { ARENA } from '@/contract/rankings';
import { ITEM } from './rules/items';

export default {
  1: {
    rankBaseScore: ARENA.baseScore,
    winScore: ARENA.winScore,
    loseScore: ARENA.loseScore,
    findRange: [10, 10],
    winRewards: [
      [ITEM.ARENA_COIN, 20],
      [ITEM.COIN, 200],
    ],
    loseRewards: [[ITEM.ARENA_COIN, 8]],
  },
} satisfies Rows<'pvp_base_config_db'>;
