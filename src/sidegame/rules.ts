/*
 * Holds the match's fixed numbers and reads its config rows. A missing row throws here, so callers
 * needn't check for one.
 */
import { db } from '@/config/db';
import type { SecondaryGameConfigRow, SecondaryGameRoleLevelRow } from '@/config/tables/contests';

export const PLAYER_HERO_ID = '1';
export const HERO_COUNT = 10;

export function matchConfig(): SecondaryGameConfigRow {
  const row = db.get_from_secondary_game_config_db('1');
  if (!row) throw new Error('secondary_game_config_db has no row "1"');
  return row;
}

export function levelsOfHero(heroId: string): SecondaryGameRoleLevelRow[] {
  const levels = db.getArr_from_secondary_game_role_level_db(heroId);
  // An empty list counts as missing too, so a first level is certain to exist.
  if (!levels?.length) throw new Error(`secondary_game_role_level_db has no levels for hero "${heroId}"`);
  return levels;
}
