/*
 * Judges whether a parsed snapshot can have come from play, by holding its fields against the
 * growth limits and the ids in the tables. Slot maps go through `fillsSlots` and id lists through
 * `areDistinctRows`. `findIllegalField` runs the checks in their written order and stops at the
 * first that fails, so one field name comes back, or undefined.
 */
import { GROWTH_LIMIT, TREASURE_SLOT_ID } from './limits';
import type { ReadSnapshot, Snapshot } from './snapshot';
import { hasRow, type Tables } from './tables';

// The one rule of what may stand on a board: the game hides, and the service refuses, whatever breaks it.

type Checks = { [Field in keyof Snapshot]?: (snapshot: Snapshot, tables: Tables) => boolean };

/**
 * Becomes { 1: {}, 2: {}, 3: {} }, so that `hasRow` can look a slot up as in a table; only the
 * keys count.
 */
const TREASURE_SLOTS = Object.fromEntries(Object.values(TREASURE_SLOT_ID).map(slotId => [slotId, {}]));

/** What each field of a well-formed snapshot must meet to have come from play, in the order of checking. */
const CHECKS: Checks = {
  level: ({ level }) => level <= GROWTH_LIMIT.roleLevel,
  wearedEquipments: ({ wearedEquipments }, tables) =>
    fillsSlots(
      wearedEquipments,
      tables('equipment_part_db'),
      ({ itemId, param }) => param.level <= GROWTH_LIMIT.equipmentLevel && hasRow(tables('equipment_db'), itemId),
    ),
  equipmentSlotLevels: ({ equipmentSlotLevels }, tables) =>
    fillsSlots(equipmentSlotLevels, tables('equipment_part_db'), level => level <= GROWTH_LIMIT.slotLevel),
  // The level is bounded by the table: it must be a key of the treasure's own row.
  wearedTreasures: ({ wearedTreasures }, tables) =>
    fillsSlots(wearedTreasures, TREASURE_SLOTS, ({ itemId, param }) =>
      hasRow(tables('treasure_level_db'), itemId, param.level),
    ),
  wearedRelics: ({ wearedRelics }, tables) =>
    fillsSlots(
      wearedRelics,
      tables('relic_slot_db'),
      ({ itemId, param }) =>
        param.level <= GROWTH_LIMIT.relicLevel &&
        hasRow(tables('relic_db'), itemId) &&
        (!param.charactId || hasRow(tables('relic_charact_db'), param.charactId)),
    ),
  clothingIds: ({ clothingIds }, tables) => areDistinctRows(clothingIds, tables('clothing_db')),
  haveFashionIds: ({ haveFashionIds }, tables) => areDistinctRows(haveFashionIds, tables('fashion_db')),
  wearedGemstones: ({ wearedGemstones }, tables) =>
    fillsSlots(wearedGemstones, tables('gemstone_slot_db'), ({ itemId }) => hasRow(tables('gemstone_db'), itemId)),
  wingId: ({ wingId }, tables) => !wingId || hasRow(tables('wing_db'), wingId),
  wingLevel: ({ wingLevel }) => wingLevel <= GROWTH_LIMIT.wingLevel,
  petData: ({ petData: pet }, tables) =>
    !pet ||
    (hasRow(tables('pet_level_db'), pet.itemId, pet.param.level) &&
      hasRow(tables('pet_star_db'), pet.itemId, pet.param.starlv) &&
      areDistinctRows(pet.param.skillIds, tables('pet_skill_db'))),
  roleData: ({ roleData }, tables) => areDistinctRows(Object.keys(roleData.attributes), tables('role_attribute_db')),
};

/** The first field of an entry's snapshot that play can't have produced. */
export function findIllegalField({ damagedField, batchUserData }: ReadSnapshot, tables: Tables): string | undefined {
  // Damage goes first: the snapshot beside it is then a blank one, whose checks would say nothing
  // about what was sent.
  return damagedField ?? Object.entries(CHECKS).find(([, isLegal]) => !isLegal(batchUserData, tables))?.[0];
}

/**
 * A slot may be present but undefined, which means empty, yet its key must still exist. An empty
 * map passes.
 */
function fillsSlots<Value>(worn: Partial<Record<string, Value>>, slots: object, isLegal: (value: Value) => boolean) {
  return Object.entries(worn).every(([slot, value]) => hasRow(slots, slot) && (value === undefined || isLegal(value)));
}

/**
 * A repeated id fails: ['a', 'a'] makes a set of 1 against a length of 2.
 */
function areDistinctRows(ids: string[], rows: object): boolean {
  return ids.every(id => hasRow(rows, id)) && new Set(ids).size === ids.length;
}
