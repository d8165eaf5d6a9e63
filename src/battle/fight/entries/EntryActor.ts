/*
 * Sends each combat entry to the skill system or the buff system, by the runtime category in its
 * logic row. The listed pairs tie each given record to the identifier of the object made from it,
 * so that a later list can be compared with the present one. Entries of another category stay on
 * the list but produce no object. What createEntry and createUniqueEntry make is not listed, so
 * replaceEntries does not remove it.
 */
import { ENTRY_CATEGORY, RUNTIME_ENTRY_CATEGORY } from '@/config/Const';
import type { EntryData } from '@/systems/data/BatchData';
import { AttributeActor } from '../AttributeActor';
import type { BuffBase } from '../buffs/BuffBase';
import type { SkillBase } from '../skills/SkillBase';
import type { SkillSystem } from '../skills/SkillSystem';
import { findEntryRows } from './entryRows';

/** An entry of the fighter's list, and the identifier of what was made from it. */
interface Listed {
  entry: EntryData;
  uuid: string | undefined;
}

/**
 * Records without a uuid match too when their entryId is the same, so several listed entries can
 * fit one new record.
 */
const sameSlot = (a: EntryData, b: EntryData) => a.entryId === b.entryId && a.uuid === b.uuid;
const unchanged = (a: EntryData, b: EntryData) =>
  sameSlot(a, b) && a.CD === b.CD && a.params.join() === b.params.join();

/**
 * Undefined stands both for a missing row and for an entry of another category.
 */
function runtimeKindOf(entryId: string): RUNTIME_ENTRY_CATEGORY | undefined {
  const logic = findEntryRows(entryId)?.logic;
  return logic?.category === ENTRY_CATEGORY.RUNTIME ? logic.runtimeCategory : undefined;
}

/** The side of a fighter that sends each combat entry to his skills or to his buffs. */
export abstract class EntryActor extends AttributeActor {
  abstract readonly skillSystem: SkillSystem;
  private listed: Listed[] = [];

  /** The list that was given last. */
  get curEntries(): EntryData[] {
    return this.listed.map(({ entry }) => entry);
  }

  createEntries(entries: readonly EntryData[]): void {
    this.listed = entries.map(entry => ({ entry, uuid: this.createEntryWithUUID(entry, entry.uuid) }));
  }

  /** Changes to another list in mid-battle. What stays keeps its state, so that a running skill runs on. */
  replaceEntries(entries: readonly EntryData[]): void {
    const unclaimed = new Set(this.listed);
    // Takes the match out of the set, so that no old entry serves two new ones.
    const claim = (entry: EntryData, matches: typeof sameSlot) => {
      const match = [...unclaimed].find(old => matches(old.entry, entry));
      if (match) unclaimed.delete(match);
      return match;
    };
    // Exact matches are claimed first. From X(5), X(7) to X(7), X(9), the new X(7) keeps its own
    // object and X(9) then takes over that of X(5); in a single loose pass X(7) would have claimed
    // X(5).
    const kept = entries.map(entry => claim(entry, unchanged));
    const changed = entries.map((entry, index) => (kept[index] ? undefined : claim(entry, sameSlot)));

    // What nobody claimed is removed before anything new is made.
    for (const { entry, uuid } of unclaimed) {
      if (uuid) this.removeEntry(entry.entryId, uuid);
    }
    // A kept pair is reused whole and gets no new parameters. A changed entry is passed on under
    // its old object's identifier, a new one under its own uuid.
    this.listed = entries.map(
      (entry, index) =>
        kept[index] ?? { entry, uuid: this.createEntryWithUUID(entry, changed[index]?.uuid ?? entry.uuid) },
    );
  }

  /** Answers the identifier of the new skill or buff. */
  createEntry(entry: EntryData): string | undefined {
    return this.createEntryWithUUID(entry, undefined);
  }

  createUniqueEntry(entry: EntryData): string | undefined {
    const kind = runtimeKindOf(entry.entryId);
    if (kind === RUNTIME_ENTRY_CATEGORY.BUFF) return this.buffSystem.createUniqueBuff(entry, this);
    return kind === RUNTIME_ENTRY_CATEGORY.SKILL ? this.skillSystem.createUniqueSkill(entry) : undefined;
  }

  createEntryWithUUID(entry: EntryData, uuid: string | undefined): string | undefined {
    const kind = runtimeKindOf(entry.entryId);
    if (kind === RUNTIME_ENTRY_CATEGORY.BUFF) return this.buffSystem.createBuffWithUUID(entry, uuid, this);
    return kind === RUNTIME_ENTRY_CATEGORY.SKILL ? this.skillSystem.createSkillWithUUID(entry, uuid) : undefined;
  }

  getEntryObj(entryId: string, uuid?: string): SkillBase | BuffBase | undefined {
    const kind = runtimeKindOf(entryId);
    if (!kind) return undefined;

    if (kind === RUNTIME_ENTRY_CATEGORY.BUFF) {
      return uuid ? this.buffSystem.getBuff(uuid) : this.buffSystem.getBuffByEntryId(entryId);
    }
    return uuid ? this.skillSystem.getSkill(uuid) : this.skillSystem.getSkillByEntryId(entryId);
  }

  removeEntry(entryId: string, uuid: string): void {
    const kind = runtimeKindOf(entryId);
    if (kind === RUNTIME_ENTRY_CATEGORY.BUFF) this.buffSystem.removeBuff(uuid);
    else if (kind) this.skillSystem.removeSkill(uuid);
  }

  /**
   * Also clears what was made outside the list.
   */
  clearEntries(): void {
    this.skillSystem.clearSkill();
    this.buffSystem.clearBuff();
    this.listed = [];
  }

  /** Nothing happens when the fighter lacks the skill. */
  triggerSkill(entryId: string): void {
    if (runtimeKindOf(entryId)) this.skillSystem.getSkillByEntryId(entryId)?.triggerSkill();
  }
}
