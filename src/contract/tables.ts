/** The tables whose rows are items. The game merges them all into its item table. */
const ITEM_TABLES = [
  'item_db',
  'equipment_db',
  'fashion_db',
  'gemstone_db',
  'pet_db',
  'pet_egg_db',
  'pet_skill_book_db',
  'relic_db',
  'treasure_db',
] as const;

/** The tables whose rows a ranking entry or a gift names. */
type NamedTable =
  | (typeof ITEM_TABLES)[number]
  | 'clothing_db'
  | 'equipment_part_db'
  | 'gemstone_slot_db'
  | 'pet_level_db'
  | 'pet_skill_db'
  | 'pet_star_db'
  | 'relic_charact_db'
  | 'relic_slot_db'
  | 'role_attribute_db'
  | 'stage_db'
  | 'treasure_level_db'
  | 'wing_db';

/** Answers a table's rows by their ids. The game has its own, and the service is handed those of the game it serves. */
export type Tables = (name: NamedTable) => object;

/** Whether there is such a row. Ids come from strangers, so only what was stored counts: "constructor" is none. */
export function hasRow(rows: object, id: string | number, secondKey?: number): boolean {
  return Object.hasOwn(rows, id) && (secondKey === undefined || Object.hasOwn(Reflect.get(rows, id), secondKey));
}

export function isItem(id: string, tables: Tables): boolean {
  return ITEM_TABLES.some(name => hasRow(tables(name), id));
}
