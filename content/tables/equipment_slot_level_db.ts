/*
 * Lists what each strengthening level of a gear slot gives, costs and risks. The levels are built
 * once, and all parts share that same object.
 */
import type { EquipmentSlotLevelRow } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { GROWTH_LIMIT } from '@/contract/limits';
import { GEAR_PARTS, strengthenChance } from './rules/gear';
import { ITEM } from './rules/items';
import { range, round } from './rules/numbers';
import { forEachId, tabulate } from './rules/rows';

/** Five points for each level, and one more from +13 on. */
function boostAt(level: number): number {
  // Level 12 gives 0.6 and level 13 gives 0.65 + 0.01 = 0.66. Rounding removes the floating-point
  // remainder.
  return round(0.05 * level + 0.01 * Math.max(0, level - 12), 2);
}

/**
 * Starts at level 0, which costs 2 like level 1, since the cost never counts less than one level.
 */
const levels = tabulate(
  range(0, GROWTH_LIMIT.slotLevel),
  (level): EquipmentSlotLevelRow => ({
    attributeNames: ['BASE_ATTACK_RATIO', 'BASE_DEFENSE_RATIO', 'BASE_HP_RATIO'],
    attributeRatios: [boostAt(level), boostAt(level), boostAt(level)],
    costs: [[ITEM.BREAK_MATERIAL, 2 * Math.max(1, level)]],
    successRatio: strengthenChance(level),
  }),
);

export default forEachId(GEAR_PARTS, () => levels) satisfies Rows<'equipment_slot_level_db'>;
