import { createMap, type DataMap, isMap } from '@/foundation/helpers/data';

export const RECORD_VERSION_VALUE = 1;

/** All progress. Any further key is a slot: a named copy of `MAIN`. */
export interface SaveRecord extends DataMap {
  /** Each manager's and module's entry, under its own key. */
  MAIN: DataMap;
  __version__: number;
}

export function emptySaveRecord(version = RECORD_VERSION_VALUE): SaveRecord {
  return { MAIN: createMap(), __version__: version };
}

export function isSaveRecord(value: unknown): value is SaveRecord {
  return isMap(value) && isMap(value.MAIN) && value.__version__ === RECORD_VERSION_VALUE;
}

/** A field of one manager's entry, in something that may be a save record. */
export function peekField(record: unknown, entryKey: string, field: string): unknown {
  const entry = isMap(record) && isMap(record.MAIN) ? record.MAIN[entryKey] : undefined;
  return isMap(entry) ? entry[field] : undefined;
}
