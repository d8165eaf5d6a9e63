/*
 * Builds a row for each level of each rune stone, with its attribute, upgrade cost and three
 * skills. A skill's place, 1 to 3, is also the mark count from which its level is worked out, so
 * the order of a stone's skills matters.
 */
import type { Rows } from '@/config/tables/list';
import type { TreasureLevelRow } from '@/config/tables/stones';
import { ITEM } from './rules/items';
import { type MarkSkill, RUNE_LEVELS, RUNE_STONES, skillLevelAt } from './rules/markSkills';
import { round } from './rules/numbers';
import { attributeLists, forEachId, tabulate } from './rules/rows';

/** The old and the new text of a skill that rises when its stone reaches the level. */
function changeAt(level: number, marks: number, skill: MarkSkill): string[] {
  const before = skillLevelAt(level - 1, marks);
  const after = skillLevelAt(level, marks);
  // An empty list means that the skill does not rise at this level. Level 1 has no earlier level
  // to compare with.
  if (level === 1 || before === after) return [];
  return [`${skill.name} ${skill.headline}${skill.headlineValue(before)}`, skill.headlineValue(after)];
}

/**
 * At level 20 the quality is 2, the attribute is 0.4 and the cost is 5 + 50 + 22 = 77 rune stones.
 */
export default forEachId(RUNE_STONES, ({ icon, attribute, skills: [one, two, three] }) =>
  tabulate(
    RUNE_LEVELS,
    (level): TreasureLevelRow => ({
      level,
      icon,
      quality: 1 + Math.floor(level / 20),
      ...attributeLists([[attribute, round(0.02 * level, 2)]]),
      upgradeCosts: [[ITEM.RUNE_STONE, round(5 + 2.5 * level + 0.055 * level * level)]],
      treasureSkillId1: one.id,
      treasureSkillId2: two.id,
      treasureSkillId3: three.id,
      treasureSkill1Level: skillLevelAt(level, 1),
      treasureSkill2Level: skillLevelAt(level, 2),
      treasureSkill3Level: skillLevelAt(level, 3),
      skill1LevelUpDesc: changeAt(level, 1, one),
      skill2LevelUpDesc: changeAt(level, 2, two),
      skill3LevelUpDesc: changeAt(level, 3, three),
    }),
  ),
) satisfies Rows<'treasure_level_db'>;
