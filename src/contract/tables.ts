/** The tables whose rows a ranking entry names. */
type NamedTable =
  | 'clothing_db'
  | 'equipment_db'
  | 'equipment_part_db'
  | 'fashion_db'
  | 'gemstone_db'
  | 'gemstone_slot_db'
  | 'pet_level_db'
  | 'pet_skill_db'
  | 'pet_star_db'
  | 'relic_charact_db'
  | 'relic_db'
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
