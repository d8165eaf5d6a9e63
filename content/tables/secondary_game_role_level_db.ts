/*
 * Builds the level rows of ten heroes, the player and nine rivals. They share hit points and
 * attack at each level and differ in prefab and attack cooldown.
 */
import type { SecondaryGameRoleLevelRow } from '@/config/tables/contests';
import type { Rows } from '@/config/tables/list';
import { grown, range } from './rules/numbers';
import { tabulate } from './rules/rows';

const RIVALS = ['tiger', 'rabbit', 'frog', 'cat', 'deer', 'dragon', 'fish', 'mouse', 'elephant'];
const HP_OF_LEVEL = [200, 300, 420, 580, 780, 1020, 1300, 1650, 2050, 2500];

function levelsOf(picture: string, atkCd: number): SecondaryGameRoleLevelRow[] {
  return HP_OF_LEVEL.map((hp, index) => ({
    level: index + 1,
    hp,
    atk: grown([20, 4], index + 1),
    atkCd,
    atkRange: 70,
    startAtkRange: 160,
    startAtkMoveSpeedRatio: 1.3,
    prefabUrl: `prefab/hero/${picture}`,
  }));
}

/** Hero 1 is the player, who strikes a little faster. */
const HEROES = [levelsOf('hero', 0.8), ...RIVALS.map(animal => levelsOf(`rival-${animal}`, 1))];

/**
 * Ids count from 1 and the array from 0, hence id - 1: id 2 is the tiger.
 */
export default tabulate(range(1, HEROES.length), id => HEROES[id - 1]) satisfies Rows<'secondary_game_role_level_db'>;
