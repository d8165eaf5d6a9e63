// The arena and the side game.

import type { ItemPair } from '../Const';
import type { AttributeLists } from './hero';

export interface PvpBaseConfigRow {
  rankBaseScore: number;
  winScore: number;
  loseScore: number;
  winRewards: ItemPair[];
  loseRewards: ItemPair[];
  findRange: [below: number, above: number];
}

/**
 * The inherited lists run in parallel: the value at index 2 belongs to the name at index 2, so
 * both must have the same length.
 */
export interface PvpAiRow extends AttributeLists {
  score: number;
}

export interface PvpSkillPoolRow {
  id: number;
  /**
   * The kind is given as a number, an index, and not as its text. Reordering the list it points
   * into would silently change what these pairs mean.
   */
  skills: [kindIndex: number, level: number][];
}

export interface RankRewardRow {
  idx: number;
  /**
   * `rank_reward_db` is keyed twice, so a single id yields a map of such rows and not one row with
   * its range.
   */
  rankRange: [first: number, last: number];
  rankDesc: string;
  rewards: ItemPair[];
}

export interface SecondaryGameConfigRow {
  genSoldierCd: number;
  genSoldierMaxCount: number;
  heavyAtkRaio: number;
  heavyAtkCd: number;
  sprintCd: number;
  sprintStayTime: number;
  enemySprintStayTime: number;
  sprintSpeedRatio: number;
  killHeroAddHp: number;
}

/** What heroes and soldiers of the side game have in common. */
export interface BrawlerStats {
  prefabUrl: string;
  hp: number;
  atk: number;
  atkCd: number;
  atkRange: number;
  startAtkRange: number;
  startAtkMoveSpeedRatio: number;
}

export interface SecondaryGameFollowSoldierRow extends BrawlerStats {
  id: string;
  weight: number;
  bElite: boolean;
  /** The chance in percent that it leaves a free soldier behind. */
  dropRatio: number;
}

/**
 * The table is a list for each id, so this describes one element:
 * `get_from_secondary_game_role_level_db` needs a second key to reach it.
 */
export interface SecondaryGameRoleLevelRow extends BrawlerStats {
  level: number;
}

export interface RandomNameRow {
  name: string;
}

/**
 * The keys have to be spelled exactly as in `TABLE_RULES`, because `Row` finds the type by name. A
 * misspelt key raises no error here; the table's rows merely fall back to `Record<string,
 * unknown>`.
 */
export interface ContestTables {
  pvp_base_config_db: PvpBaseConfigRow;
  pvp_AI_db: PvpAiRow;
  pvp_skill_pool: PvpSkillPoolRow;
  rank_reward_db: RankRewardRow;
  secondary_game_config_db: SecondaryGameConfigRow;
  secondary_game_follow_soldier_db: SecondaryGameFollowSoldierRow;
  secondary_game_role_level_db: SecondaryGameRoleLevelRow;
  random_name_db: RandomNameRow;
}
