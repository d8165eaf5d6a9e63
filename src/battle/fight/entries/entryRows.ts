import { db } from '@/config/db';
import type { EntryLogicRow, EntryRow } from '@/config/tables/combat';
import { log } from '@/foundation/log';

export interface EntryRows {
  entry: EntryRow;
  logic: EntryLogicRow;
}

/** The two rows that say what an entry is. A missing one is logged. */
export function findEntryRows(entryId: string): EntryRows | undefined {
  const entry = db.get_from_entry(entryId, true);
  if (!entry) {
    log.error(`entryId:${entryId} not exist!`);
    return undefined;
  }
  const logic = db.get_from_entry_logic(entry.logic, true);
  if (!logic) {
    log.error(`entryId:${entryId}  logic:${entry.logic} not exist!`);
    return undefined;
  }
  return { entry, logic };
}
