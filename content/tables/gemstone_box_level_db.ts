/*
 * Links each gem chest level to its two tables in `drop_db`; the experience needed is 60 times the
 * level.
 */
import type { Rows } from '@/config/tables/list';
import { GEM_CHEST_LEVELS } from './rules/gems';
import { tabulate } from './rules/rows';

export default tabulate(GEM_CHEST_LEVELS, level => ({
  level,
  dropId: `gem_${level}`,
  betterDropId: `gemBetter_${level}`,
  upgradeExp: 60 * level,
})) satisfies Rows<'gemstone_box_level_db'>;
