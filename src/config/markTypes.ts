import type { MARK_TYPE } from './kinds';

/** The `skill_db` id of the skill that a full power gauge fires. */
export const FINAL_SKILL_ID = 'finalSkill01';

/** The most marks that one tap can combine. */
export const MAX_COMBO = 3;

/** The skill of each kind of mark, by the number of marks combined. */
export type MarkSkills = Partial<Record<MARK_TYPE, Partial<Record<number, { skillId: string; lv: number }>>>>;

/** A combo that was taken off the board. */
export interface MarkEffect {
  type: MARK_TYPE;
  num: number;
}
