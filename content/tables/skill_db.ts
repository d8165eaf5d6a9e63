/*
 * Builds the skill table in two steps, by skill id and then by level. Skills from several rule
 * lists pass through one builder, which turns a list of parameter sets into rows.
 */
import { ENTRY_ID } from '@/config/ids/rows';
import type { SkillRow } from '@/config/tables/combat';
import type { Rows } from '@/config/tables/list';
import { MARK_SKILLS, RAGE_PARAMS } from './rules/markSkills';
import { LESSONS, lessonSkillId, PET_ATTACKS } from './rules/pets';
import { QUALITIES } from './rules/quality';
import { boltParams, SKILL_TRAITS } from './rules/relics';
import { keyed } from './rules/rows';

/** The rows of one skill, from the parameters of each of its levels. */
function skill(id: string, entryId: string, levels: (string | number)[][], nameIcon = ''): SkillRow[] {
  // The place in the list decides the level, so the first parameter set is level 1. Numbers become
  // strings here.
  return levels.map((params, index) => ({
    id,
    level: index + 1,
    entryId,
    params: params.map(String),
    CD: 0,
    nameIcon,
  }));
}

const SKILLS = [
  ...MARK_SKILLS.map(({ id, levels, params }) => skill(id, `SKILL_${id}`, levels.map(params), `art/lettering/${id}`)),
  skill('finalSkill01', ENTRY_ID.SKILL_SOUL_ATTACH, [RAGE_PARAMS]),
  skill('bolt', ENTRY_ID.SKILL_THUNDERBOLT, QUALITIES.map(boltParams)),
  ...SKILL_TRAITS.map(({ id, entryId, params }) => skill(id, entryId, params)),
  ...PET_ATTACKS.map(({ id, entryId, params }) => skill(id, entryId, [params])),
  ...LESSONS.flatMap(lesson => {
    const { entryId, values, moreParams = [] } = lesson;
    // A lesson without an entry id gives an empty list, which flatMap drops.
    return entryId
      ? [
          skill(
            lessonSkillId(lesson),
            entryId,
            values.map(value => [value, ...moreParams]),
          ),
        ]
      : [];
  }),
];

/**
 * The id is read from the first row, so a skill with no levels would throw here. A repeated id
 * would replace the earlier skill.
 */
export default Object.fromEntries(
  SKILLS.map(levels => [levels[0].id, keyed(levels, row => row.level)]),
) satisfies Rows<'skill_db'>;
