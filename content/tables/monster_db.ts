/*
 * Builds seven rows of fighting values for each stage. striker makes a melee row from a role, a
 * reach and a speed, and takes the rest from monsterStats. thrower starts from such a row and
 * makes it a ranged one.
 */
import type { MonsterRow } from '@/config/tables/combat';
import type { Rows } from '@/config/tables/list';
import { type MonsterRole, monsterStats, NOTICE } from './rules/monsters';
import { THROWERS } from './rules/rigs';
import { chapterOf, REGIONS, type Region, STAGES } from './rules/road';
import { tabulate } from './rules/rows';

/**
 * Only the boss role gets category BOSS, so an elite stays a MONSTER. The swarm also passes the
 * role small: equal stats, but a shorter reach and more speed.
 */
function striker(stage: number, role: MonsterRole, shootRange: number, speed: number): MonsterRow {
  return {
    category: role === 'boss' ? 'BOSS' : 'MONSTER',
    shootCategory: 'MELEE',
    shootRange,
    searchRange: NOTICE,
    speed,
    ...monsterStats(stage, role),
  };
}

/**
 * The spread must come first, or MELEE would replace RANGE.
 */
function thrower(stage: number, region: Region): MonsterRow {
  const { shot, shotHit, muzzle } = THROWERS[region.thrower];
  return {
    ...striker(stage, 'thrower', 280, 120),
    shootCategory: 'RANGE',
    BULLET_PREFAB: `game/fx/${shot}`,
    BULLET_SPEED: 520,
    BULLET_OFFSET: muzzle,
    BULLET_HIT_PREFAB: `game/fx/${shotHit}`,
  };
}

/** Every realm borrows its thrower from the last region. */
const UNDEAD = REGIONS[REGIONS.length - 1];

/** A row says how a monster fights. Its figure is chosen by the map or the wave. */
export default tabulate(STAGES, stage => ({
  small: striker(stage, 'small', 105, 150),
  swarm: striker(stage, 'small', 90, 220),
  thrower: thrower(stage, chapterOf(stage).region),
  realmThrower: thrower(stage, UNDEAD),
  heavy: striker(stage, 'heavy', 118, 100),
  elite: striker(stage, 'elite', 124, 120),
  boss: striker(stage, 'boss', 140, 130),
})) satisfies Rows<'monster_db'>;
