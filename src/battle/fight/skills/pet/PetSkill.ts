/*
 * Ties a skill to the pet that owns its skill system and reaches the hero through that pet.
 */
import type { EntryRows } from '../../entries/entryRows';
import { Pet } from '../../pets/Pet';
import type { Role } from '../../roles/Role';
import { SkillBase } from '../SkillBase';
import type { SkillSystem } from '../SkillSystem';

/** A skill that only a pet can have. */
export abstract class PetSkill extends SkillBase {
  protected readonly pet: Pet;

  constructor(rows: EntryRows, system: SkillSystem) {
    super(rows, system);
    // Fails at construction, so subclasses can use pet without checking its type.
    if (!(system.actor instanceof Pet)) throw new TypeError(`${this.entryId} is a skill for pets`);
    this.pet = system.actor;
  }

  protected get role(): Role {
    return this.pet.role;
  }
}
