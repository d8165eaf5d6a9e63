/*
 * Supplies a single row of settings for the secondary game, under key 1.
 */
import type { Rows } from '@/config/tables/list';

export default {
  1: {
    genSoldierCd: 0.5,
    genSoldierMaxCount: 80,
    heavyAtkRaio: 2.5,
    heavyAtkCd: 8,
    sprintCd: 10,
    sprintStayTime: 3,
    enemySprintStayTime: 1.5,
    sprintSpeedRatio: 1.8,
    killHeroAddHp: 150,
  },
} satisfies Rows<'secondary_game_config_db'>;
