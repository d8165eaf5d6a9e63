import { DETECTION_GROUP } from '@/config/Const';
import { db } from '@/config/db';
import type { Attributes, BaseData, EntryData } from '@/systems/data/BatchData';

/** A table row that lists attribute keys and their values side by side. */
export interface AttributeLines {
  attributeNames: readonly string[];
  attributeValues: readonly number[];
}

export function addAttribute(sum: Attributes, name: string, value: number): void {
  sum[name] = (sum[name] ?? 0) + value;
}

export function addAttributes(sum: Attributes, attributes: Readonly<Attributes>): void {
  for (const name in attributes) addAttribute(sum, name, attributes[name]);
}

export function addLines(sum: Attributes, row: AttributeLines | undefined): void {
  row?.attributeNames.forEach((name, index) => {
    addAttribute(sum, name, row.attributeValues[index] ?? 0);
  });
}

/** Adds for each of `names` the value of the row's first line of that name, and leaves out what is 0. */
export function addNamedLines(sum: Attributes, row: AttributeLines | undefined, names = row?.attributeNames): void {
  if (!row || !names) return;
  for (const name of names) {
    const value = row.attributeValues[row.attributeNames.indexOf(name)];
    if (value) addAttribute(sum, name, value);
  }
}

/** The entry that a skill becomes in battle. Its parameters are a copy, free to change. */
export function skillEntry(skillId: string, level: number): (EntryData & { params: string[] }) | undefined {
  const row = db.get_from_skill_db(skillId, level);
  return row && { entryId: row.entryId, params: [...row.params], CD: row.CD };
}

/** The base data of a fighter on the hero's side. */
export function heroSideData(attributes: Readonly<Attributes>): BaseData {
  return {
    DETECTION_GROUP: DETECTION_GROUP.ROLE,
    TARGET_DETECTION_GROUP: DETECTION_GROUP.ENEMY,
    PREFAB_URL: '',
    ...attributes,
  };
}
