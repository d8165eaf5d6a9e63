/*
 * Expands every lesson into one skill row per value, graded by position.
 */
import type { Rows } from '@/config/tables/list';
import type { PetSkillRow } from '@/config/tables/pets';
import { LESSON_GRADES, LESSONS, lessonSkillId } from './rules/pets';
import { attributeLists, byId } from './rules/rows';

/**
 * Only a lesson with an entryId gets a skillId and level. What gives returns is spread last, so
 * that it can replace the empty attribute lists and the zero ratios.
 */
export default byId(
  LESSONS.flatMap(lesson =>
    lesson.values.map(
      (value, index): PetSkillRow => ({
        id: `${lessonSkillId(lesson)}_${index + 1}`,
        name: LESSON_GRADES[index] + lesson.word,
        icon: `art/skills/skill-${lesson.icon}`,
        desc: lesson.describe(value),
        type: lesson.type,
        quality: index + 1,
        skillId: lesson.entryId ? lessonSkillId(lesson) : '',
        skillLv: lesson.entryId ? index + 1 : 0,
        extraAttributeRatio: 0,
        extraAttributeRatioWithLevel: 0,
        ...attributeLists([]),
        ...lesson.gives?.(value),
      }),
    ),
  ),
) satisfies Rows<'pet_skill_db'>;
