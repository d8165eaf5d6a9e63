/*
 * Judges whether the snapshot in a ranking entry could have come from play. findIllegalField runs
 * the checks in their written order and names the first field that fails. The checks hold levels
 * against GROWTH_LIMIT and look up ids in this device's tables, with helpers for stones, relics
 * and pets. They rely on the fields having the right types, so a damaged snapshot must not reach
 * them.
 */
import { db } from '@/config/db';
import type { PetData, RelicData, TreasureData } from '@/config/ItemData';
import { GROWTH_LIMIT } from '@/systems/data/limits';
import type { BatchUserData, RankUserItem } from '@/systems/data/RankUserItem';
import { wornUnits } from '@/systems/rules/units';

/**
 * Only the truth of a result counts, so a check may simply return the table row it found. A field
 * without a check is let through.
 */
type Checks = { [Field in keyof BatchUserData]?: (snapshot: BatchUserData) => unknown };

const TREASURE_SLOT_COUNT = 3;

/** What each field of a well-formed snapshot must meet to have come from play, in the order of checking. */
const CHECKS: Checks = {
  level: ({ level }) => level <= GROWTH_LIMIT.roleLevel,
  wearedEquipments: ({ wearedEquipments }) =>
    wornUnits(wearedEquipments).every(
      ({ itemId, param }) => param.level <= GROWTH_LIMIT.equipmentLevel && db.get_from_equipment_db(itemId, true),
    ),
  // A slot without a level counts as level 0 and passes.
  equipmentSlotLevels: ({ equipmentSlotLevels }) =>
    Object.values(equipmentSlotLevels).every((level = 0) => level <= GROWTH_LIMIT.slotLevel),
  wearedTreasures: ({ wearedTreasures }) =>
    wornUnits(wearedTreasures).length <= TREASURE_SLOT_COUNT && wornUnits(wearedTreasures).every(isLegalStone),
  wearedRelics: ({ wearedRelics }) =>
    Object.keys(wearedRelics).every(slotId => db.get_from_relic_slot_db(slotId, true)) &&
    wornUnits(wearedRelics).every(isLegalRelic),
  clothingIds: ({ clothingIds }) => clothingIds.every(id => db.get_from_clothing_db(id, true)),
  // The set drops repeats, so a list that holds one id twice has size 1 against length 2 and
  // fails.
  haveFashionIds: ({ haveFashionIds: ids }) =>
    new Set(ids).size === ids.length && ids.every(id => db.get_from_fashion_db(id, true)),
  wearedGemstones: ({ wearedGemstones }) =>
    Object.keys(wearedGemstones).every(slotId => db.get_from_gemstone_slot_db(slotId, true)) &&
    wornUnits(wearedGemstones).every(({ itemId }) => db.get_from_gemstone_db(itemId, true)),
  // Wearing no wing is legal, so an empty id isn't looked up.
  wingId: ({ wingId }) => !wingId || db.get_from_wing_db(wingId, true),
  wingLevel: ({ wingLevel }) => wingLevel <= GROWTH_LIMIT.wingLevel,
  petData: ({ petData }) => !petData || isLegalPet(petData),
  roleData: ({ roleData }) => Object.keys(roleData.attributes).every(key => db.get_from_role_attribute_db(key, true)),
};

/** The first field of an entry's snapshot that play can't have produced. */
export function findIllegalField({ damagedField, batchUserData }: RankUserItem): string | undefined {
  // A field already marked as damaged is reported without running any check. Otherwise the order
  // decides: with both level and wingLevel too high, the answer is level.
  return damagedField ?? Object.entries(CHECKS).find(([, isLegal]) => !isLegal(batchUserData))?.[0];
}

function isLegalStone({ itemId, param }: TreasureData): boolean {
  if (param.level > GROWTH_LIMIT.treasureLevel || !db.get_from_treasure_db(itemId, true)) return false;
  // A level within the limit isn't enough; this very stone needs a row for it.
  return db.get_from_treasure_level_db(itemId, param.level) !== undefined;
}

function isLegalRelic({ itemId, param }: RelicData): boolean {
  if (param.level > GROWTH_LIMIT.relicLevel || !db.get_from_relic_db(itemId, true)) return false;
  return !param.charactId || db.get_from_relic_charact_db(param.charactId, true) !== undefined;
}

function isLegalPet({ itemId, param }: PetData): boolean {
  // No fixed limit applies to pets. The tables set the range, since a level or star without a row
  // fails.
  if (!db.get_from_pet_level_db(itemId, param.level, true) || !db.get_from_pet_star_db(itemId, param.starlv, true))
    return false;
  return param.skillIds.every(skillId => db.get_from_pet_skill_db(skillId, true));
}
