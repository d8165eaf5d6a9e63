/*
 * Corrects a stored item's `param` in place: levels and stars are lowered to a maximum, and skills
 * or a charact that have no row are removed. Absent or zero values are left as they are.
 */
import { ITEM_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import type { ItemData } from '@/config/ItemData';
import { GROWTH_LIMIT } from '@/contract/limits';
import { getObjSize } from '@/foundation/helpers/data';

/** Takes from a stored unit what the tables don't have, so that one such value doesn't cost the player the unit. */
export function fitToTables({ itemId, param }: ItemData): void {
  if (!param) return;
  if (param.level) param.level = Math.min(param.level, highestLevelOf(itemId));
  // The number of star rows serves as the highest star: with 5 rows, a stored 7 becomes 5 and a 3
  // stays.
  if (param.starlv) param.starlv = Math.min(param.starlv, getObjSize(db.getMap_from_pet_star_db(itemId, true)));
  if (param.skillIds) param.skillIds = param.skillIds.filter(skillId => db.get_from_pet_skill_db(skillId, true));
  if (param.charactId && !db.get_from_relic_charact_db(param.charactId, true)) param.charactId = null;
}

/**
 * Pets are limited by their own count of level rows, other categories by a fixed limit.
 */
function highestLevelOf(itemId: string): number {
  switch (db.get_from_item_db(itemId)?.category) {
    case ITEM_CATEGORY.PET:
      return getObjSize(db.getMap_from_pet_level_db(itemId));
    case ITEM_CATEGORY.TREASURE:
      return GROWTH_LIMIT.treasureLevel;
    case ITEM_CATEGORY.RELIC:
      return GROWTH_LIMIT.relicLevel;
    default:
      return GROWTH_LIMIT.equipmentLevel;
  }
}
