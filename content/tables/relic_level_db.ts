/*
 * Builds relic rows keyed by quality and then by level, starting at level 0, so that a relic
 * without upgrades has a row too.
 */
import type { Rows } from '@/config/tables/list';
import type { RelicLevelRow } from '@/config/tables/stones';
import { GROWTH_LIMIT } from '@/contract/limits';
import { strengthenChance } from './rules/gear';
import { ITEM } from './rules/items';
import { range, round } from './rules/numbers';
import { QUALITIES } from './rules/quality';
import { tabulate } from './rules/rows';

function relicLevel(quality: number, level: number): RelicLevelRow {
  // Quality 3 at level 10 gives 0.02 × 3 × 1.3 = 0.078 on all three ratios, and its break items
  // are 8 + 25 = 33 stones.
  const bonus = round(0.02 * quality * (1 + 0.03 * level), 3);
  return {
    attributeAddValues: [
      ['FINAL_ATTACK_RATIO', bonus],
      ['FINAL_HP_RATIO', bonus],
      ['FINAL_DEFENSE_RATIO', bonus],
    ],
    upgradeCosts: [[ITEM.RELIC_STONE, round(1 + 0.4 * level)]],
    upgradeSuccessRate: strengthenChance(level),
    breakItems: [[ITEM.RELIC_STONE, 2 ** quality + round(level ** 2 / 4)]],
  };
}

export default tabulate(QUALITIES, quality =>
  tabulate(range(0, GROWTH_LIMIT.relicLevel), level => relicLevel(quality, level)),
) satisfies Rows<'relic_level_db'>;
