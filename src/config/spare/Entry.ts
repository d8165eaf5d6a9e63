/*
 * Ties an entry id to its table row and its logic row, and offers hooks that answer 0 until a
 * subclass overrides them. Both rows are looked up once, in the constructor, so the database has
 * to be loaded and the accessors put on `db` before an entry is created. Rows kept here are not
 * fetched again after a reload.
 */
import { db } from '../db';
import type { EntryLogicRow, EntryRow } from '../tables/combat';

/** The base of an entry that acts outside a fight. A subclass overrides the hooks of what it changes. */
export class Entry {
  private static lastUuid = 1;

  readonly UUID: string;
  readonly config?: EntryRow;
  readonly logicConfig?: EntryLogicRow;

  constructor(readonly entryId: string) {
    // One counter serves all entries, subclasses included, so two entries with the same `entryId`
    // still differ in `UUID`. It starts anew when the module is loaded again, so the ids do not
    // identify an entry across sessions.
    Entry.lastUuid += 1;
    this.UUID = String(Entry.lastUuid);
    this.config = db.get_from_entry(entryId);
    // `logic` is a key into the second table and may differ from the entry's own id. Without a row
    // the search is skipped and `logicConfig` stays undefined.
    this.logicConfig = this.config && db.get_from_entry_logic(this.config.logic);
  }

  get entryUuid(): string {
    return `ENTRY_${this.UUID}`;
  }

  init(): void {}

  getResultRewardCoin(_base: number): number {
    return 0;
  }

  getMonsterDieExp(_base: number): number {
    return 0;
  }

  getPropRefreshCoin(_base: number): number {
    return 0;
  }

  getPropLv2Ratio(_base: number): number {
    return 0;
  }

  getDailyShopItemPriceReduce(_base: number): number {
    return 0;
  }

  getStartExtraCoin(_base: number): number {
    return 0;
  }

  getShopStartExtraProp(_base: number): number {
    return 0;
  }

  getShopRefreshFree(_base: number): number {
    return 0;
  }

  getEnergyRecoverSpeed(_base: number): number {
    return 0;
  }

  getShopRefreshExtraPorp(_base: number): number {
    return 0;
  }

  getFeatureExtra(_base: number): number {
    return 0;
  }

  getShopStartExtraGrid(_base: number): number {
    return 0;
  }

  tryPropLvUp(): number {
    return 0;
  }

  getRoleAttributeAddValue(_key: string, _base: number): number {
    return 0;
  }
}
