import { ENTRY_ID } from '@/config/ids/rows';
import type { Rows } from '@/config/tables/list';
import { RAGE_BUFFS, RAGE_PARAMS } from './rules/markSkills';
import { tabulate } from './rules/rows';

/** Only rage reads these. Whoever else creates a skill or a buff brings its parameters along. */
function paramsOf(id: ENTRY_ID): string[] {
  if (id === ENTRY_ID.SKILL_SOUL_ATTACH) return RAGE_PARAMS;
  return id.startsWith('SKILL_') ? [] : [`${RAGE_BUFFS[id] ?? 0}`];
}

export default tabulate(Object.values(ENTRY_ID), id => ({
  id,
  logic: id,
  desc: '',
  params: paramsOf(id),
  CD: 0,
})) satisfies Rows<'entry'>;
