import { RECORD_VERSION_VALUE, type SaveRecord } from '@/contract/saveRecord';
import { createMap, isMap } from '@/foundation/helpers/data';

export function emptySaveRecord(version = RECORD_VERSION_VALUE): SaveRecord {
  return { MAIN: createMap(), __version__: version };
}

/** A field of one manager's entry, in something that may be a save record. */
export function peekField(record: unknown, entryKey: string, field: string): unknown {
  const entry = isMap(record) && isMap(record.MAIN) ? record.MAIN[entryKey] : undefined;
  return isMap(entry) ? entry[field] : undefined;
}
