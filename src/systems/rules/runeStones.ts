/*
 * Looks up the level row of a treasure and picks from it the skill, with its level, for a number
 * of linked marks.
 */
import { db } from '@/config/db';
import type { TreasureData } from '@/config/ItemData';
import type { TreasureLevelRow } from '@/config/tables/stones';

export function levelRowOf({ itemId, param }: TreasureData): TreasureLevelRow | undefined {
  return db.get_from_treasure_level_db(itemId, param.level);
}

/** The skill that `index + 1` linked marks fire. */
export function skillAt(row: TreasureLevelRow, index: number): { id: string; level: number } {
  // `index` counts from 0 and must stay below 3: two linked marks mean index 1, the second skill.
  return [
    { id: row.treasureSkillId1, level: row.treasureSkill1Level },
    { id: row.treasureSkillId2, level: row.treasureSkill2Level },
    { id: row.treasureSkillId3, level: row.treasureSkill3Level },
  ][index];
}
