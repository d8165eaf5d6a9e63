/*
 * Owns a fighter's skills and turns configured entries into skill objects by looking up a class
 * under the script's name. Classes are registered once for all fighters in a static map, which has
 * to be filled before a skill is created. The battle then reaches the skills through update and
 * the pipeline steps, in the order in which they are held.
 */
import type { EntryData } from '@/systems/data/BatchData';
import type { AttackInfo } from '../damage/AttackInfo';
import { EntryContainer } from '../entries/EntryContainer';
import type { EntryRows } from '../entries/entryRows';
import type { FightActor } from '../FightActor';
import type { SkillBase } from './SkillBase';

export type SkillClass = new (rows: EntryRows, system: SkillSystem) => SkillBase;

/** A fighter's skills. It passes every step of the damage pipeline on to each of them. */
export class SkillSystem extends EntryContainer<SkillBase> {
  static readonly registedSkillClass = new Map<string, SkillClass>();

  static registerSkillClass(name: string, skillClass: SkillClass): void {
    // Registering a name a second time replaces its class for skills made later; those that exist
    // keep theirs.
    SkillSystem.registedSkillClass.set(name, skillClass);
  }

  get skills(): readonly SkillBase[] {
    return this.members;
  }

  createSkill(entry: EntryData): string | undefined {
    // Answers undefined when no skill came of the entry.
    return this.put(entry)?.UUID;
  }

  createUniqueSkill(entry: EntryData): string | undefined {
    // A skill that is already held for this entry is answered as it is, and the new entry's
    // parameters are not applied to it here.
    return this.findByEntryId(entry.entryId)?.UUID ?? this.createSkill(entry);
  }

  createSkillWithUUID(entry: EntryData, uuid: string | undefined): string | undefined {
    return this.put(entry, uuid)?.UUID;
  }

  getSkill(uuid: string): SkillBase | undefined {
    return this.find(uuid);
  }

  getSkillByEntryId(entryId: string): SkillBase | undefined {
    return this.findByEntryId(entryId);
  }

  removeSkill(uuid: string): void {
    this.remove(uuid);
  }

  clearSkill(): void {
    // A new array, not an emptied one, so that a loop in update notices the change by comparing
    // the two.
    this.members = [];
  }

  update(dt: number): void {
    const skills = this.members;
    for (const skill of skills) {
      // An earlier skill may have ended the battle, and this one with it.
      if (skills === this.members || this.members.includes(skill)) skill.update(dt);
    }
  }

  /** The factors of the further blows that the skills add to an attack. */
  onAttackBeforeEffect(target: FightActor, info: AttackInfo): number[] {
    // Answers are joined in skill order: [0.5], [] and [0.3, 0.2] become [0.5, 0.3, 0.2].
    return this.members.flatMap(skill => skill.onAttackBeforeEffect(target, info));
  }

  onAttackAfterEffect(target: FightActor, info: AttackInfo): void {
    for (const skill of this.members) skill.onAttackAfterEffect(target, info);
  }

  onHitBeforeEffect(attacker: FightActor, info: AttackInfo): void {
    for (const skill of this.members) skill.onHitBeforeEffect(attacker, info);
  }

  onHitAfterEffect(attacker: FightActor, info: AttackInfo): void {
    for (const skill of this.members) skill.onHitAfterEffect(attacker, info);
  }

  /** Asks the skills until one answers above 0. */
  onDeathBeforeEffect(attacker: FightActor, info: AttackInfo): number {
    for (const skill of this.members) {
      const answer = skill.onDeathBeforeEffect(attacker, info);
      // Skills after the first that answers are not asked, so whatever they would spend on a death
      // is kept.
      if (answer > 0) return answer;
    }
    return 0;
  }

  protected construct(rows: EntryRows): SkillBase | undefined {
    // A script without a registered class yields undefined instead of throwing.
    const Skill = SkillSystem.registedSkillClass.get(rows.logic.script);
    return Skill && new Skill(rows, this);
  }
}
