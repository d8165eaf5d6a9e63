/** Values by attribute key. A key that is absent counts as 0. */
export type Attributes = Record<string, number>;

/** A skill or buff to create on a fighter. */
export interface EntryData {
  entryId: string;
  params: readonly string[];
  CD?: number;
  /** The key under which the fighter keeps the entry; growth systems leave it to him. */
  uuid?: string;
}

/** A fighter's collision groups, level and attributes, all numbers but for the text `PREFAB_URL`. */
export type BaseData = Record<string, number | string>;

/** All that a fighter is built from. */
export interface BatchData {
  baseData: BaseData;
  entries: EntryData[];
}

/** One numeric value of a fighter's base data; 0 when he has none. */
export function baseValue(baseData: Readonly<BaseData>, key: string): number {
  const value = baseData[key];
  return typeof value === 'number' ? value : 0;
}
