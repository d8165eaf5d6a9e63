/*
 * Takes each pet attack's text from its params, so both change together.
 */
import type { Rows } from '@/config/tables/list';
import { PET_ATTACKS } from './rules/pets';
import { forEachId } from './rules/rows';

export default forEachId(PET_ATTACKS, ({ name, icon, params, describe }) => ({
  name,
  icon: `art/skills/skill-${icon}`,
  desc: describe(params),
})) satisfies Rows<'pet_unique_skill_db'>;
