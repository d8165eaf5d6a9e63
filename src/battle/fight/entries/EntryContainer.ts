import { log } from '@/foundation/log';
import type { EntryData } from '@/systems/data/BatchData';
import type { FightActor } from '../FightActor';
import type { CombatEntry } from './CombatEntry';
import { type EntryRows, findEntryRows } from './entryRows';

const WHOLE_NUMBER = /^(0|[1-9]\d*)$/;

/** Generated identifiers come first, in rising order; named ones follow in the order they came in. */
const rank = ({ UUID }: CombatEntry) => (WHOLE_NUMBER.test(UUID) ? Number(UUID) : Number.MAX_SAFE_INTEGER);

/** Holds a fighter's skills or his buffs. */
export abstract class EntryContainer<Member extends CombatEntry> {
  /** Replaced at every change, never altered, so that a walk is safe from what its members do. */
  protected members: readonly Member[] = [];

  constructor(readonly actor: FightActor) {}

  destroy(): void {
    for (const member of this.members) member.destroy();
    this.members = [];
  }

  /** An instance of the class that the rows name, or nothing when none is registered. */
  protected abstract construct(rows: EntryRows): Member | undefined;

  protected find(uuid: string): Member | undefined {
    return this.members.find(member => member.UUID === uuid);
  }

  protected findByEntryId(entryId: string): Member | undefined {
    return this.members.find(member => member.entryId === entryId);
  }

  /** Creates a member. One that is already held under `uuid` only takes the new parameters. */
  protected put(entry: EntryData, uuid?: string): Member | undefined {
    const held = uuid === undefined ? undefined : this.find(uuid);
    const member = held ?? this.create(entry.entryId);
    if (!member) return undefined;

    member.setParam(entry);
    if (held) return held;

    member.UUID = uuid ?? member.UUID;
    this.members = [...this.members, member].sort((a, b) => rank(a) - rank(b));
    return member;
  }

  protected remove(uuid: string): void {
    const leaving = this.find(uuid);
    if (!leaving) return;

    leaving.destroy();
    this.members = this.members.filter(member => member !== leaving);
  }

  private create(entryId: string): Member | undefined {
    const rows = findEntryRows(entryId);
    if (!rows) return undefined;

    const member = this.construct(rows);
    if (!member) log.error(`entryId:${entryId}  script:${rows.logic.script} not registered!`);
    member?.init();
    return member;
  }
}
