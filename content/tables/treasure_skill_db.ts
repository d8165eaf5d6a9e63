/*
 * Builds the texts of each mark skill level. From level 2 on, the short text says that the value
 * is raised to the new figure.
 */
import type { Rows } from '@/config/tables/list';
import { MARK_SKILLS } from './rules/markSkills';
import { forEachId, tabulate } from './rules/rows';

export default forEachId(MARK_SKILLS, ({ id, name, icon, levels, describe, headline, headlineValue }) =>
  tabulate(levels, level => ({
    id,
    level,
    skillId: id,
    skillLv: level,
    name,
    icon,
    baseDesc: describe(level),
    desc: `${headline}${level === 1 ? '' : '提高到'}${headlineValue(level)}`,
  })),
) satisfies Rows<'treasure_skill_db'>;
