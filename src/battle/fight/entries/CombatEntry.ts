import type { EntryLogicRow } from '@/config/tables/combat';
import { log } from '@/foundation/log';
import type { EntryData } from '@/systems/data/BatchData';
import type { EntryRows } from './entryRows';

/** What skills and buffs share: an identity, and parameters that come as texts. */
export abstract class CombatEntry {
  /** One counter for skills and buffs, so that no two of them get the same identifier. */
  static _UUID_ = 1;

  UUID = String(++CombatEntry._UUID_);
  readonly entryId: string;
  readonly logicCfg: EntryLogicRow;
  /** The record that was given last. */
  entryData: EntryData;
  childEntryIds: string[] = [];

  constructor(rows: EntryRows) {
    this.entryId = rows.entry.id;
    this.logicCfg = rows.logic;
    this.entryData = { entryId: rows.entry.id, params: rows.entry.params };
  }

  /** Runs once, before the first parameters arrive. */
  init(): void {}

  setParam(entry: EntryData): void {
    this.entryData = entry;
    this.onSetParam();
  }

  abstract update(dt: number): void;

  /** Undoes whatever the entry has set on its fighter. */
  destroy(): void {}

  applyEntry(entryId: string): void {
    this.childEntryIds.push(entryId);
    this.onApplyEntry(entryId);
  }

  clearEntry(): void {
    this.childEntryIds = [];
    this.onClearEntry();
  }

  isHaveChildEntry(entryId: string): boolean {
    return this.childEntryIds.includes(entryId);
  }

  protected onSetParam(): void {}

  protected onApplyEntry(_entryId: string): void {}

  protected onClearEntry(): void {}

  /** A parameter that the entry needs. One that is no number is logged and counts as 0. */
  protected numberParam(index: number): number {
    const text = this.entryData.params[index];
    const value = Number.parseFloat(text);
    if (Number.isFinite(value)) return value;

    log.error(`entryId:${this.entryId} params[${index}] is not a number:`, text);
    return 0;
  }

  /** A parameter that may be left out, empty or 0. */
  protected optionalParam(index: number, fallback = 0): number {
    return (this.entryData.params[index] && this.numberParam(index)) || fallback;
  }
}
