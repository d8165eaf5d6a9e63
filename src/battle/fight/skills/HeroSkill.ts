/*
 * Narrows a skill's owner from any fighter to a hero once, at construction, so that subclasses
 * reach the hero's own methods through role without casting.
 */
import type { EntryRows } from '../entries/entryRows';
import { Role } from '../roles/Role';
import { SkillBase } from './SkillBase';
import type { SkillSystem } from './SkillSystem';

/** A skill that only a hero can have. */
export abstract class HeroSkill extends SkillBase {
  protected readonly role: Role;

  constructor(rows: EntryRows, system: SkillSystem) {
    super(rows, system);
    if (!(system.actor instanceof Role)) throw new TypeError(`${this.entryId} is a skill for heroes`);
    this.role = system.actor;
  }
}
