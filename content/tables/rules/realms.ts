import { SECRET_REALM_TYPE } from '@/config/kinds';
import { along, type Curve, round } from './numbers';

export interface Realm {
  id: number;
  type: SECRET_REALM_TYPE;
  fromStage: number;
  weight: number;
  /** The rig that plays each monster id. It is also the id of a template record on the realm's map. */
  cast: { small: string; heavy: string; boss: string; realmThrower: string };
}

const realmThrower = 'monster-paper';

export const REALMS: readonly Realm[] = [
  {
    id: 1001,
    type: SECRET_REALM_TYPE.TREASURE,
    fromStage: 1,
    weight: 4,
    cast: { small: 'monster-bamboo', heavy: 'monster-pangolin', boss: 'boss-viper', realmThrower },
  },
  {
    id: 2001,
    type: SECRET_REALM_TYPE.TRIAL_TOWER,
    fromStage: 4,
    weight: 4,
    cast: { small: 'monster-corpse', heavy: 'monster-coffin', boss: 'boss-ferry', realmThrower },
  },
  {
    id: 3001,
    type: SECRET_REALM_TYPE.MATERIAL,
    fromStage: 6,
    weight: 2,
    cast: { small: 'monster-ember', heavy: 'monster-coal', boss: 'boss-rooster', realmThrower },
  },
  {
    id: 4001,
    type: SECRET_REALM_TYPE.PET,
    fromStage: 10,
    weight: 2,
    cast: { small: 'monster-yak', heavy: 'monster-bear', boss: 'boss-mammoth', realmThrower },
  },
];

/** Measured on simulated players: past the first hour, even the newcomer is to win more than half. */
const STRENGTHS: Curve = [
  [1, 0.84],
  [22, 0.688],
  [26, 0.55],
  [75, 0.505],
  [110, 0.52],
  [160, 0.54],
  [260, 0.57],
];

/**
 * Scales the monsters of the stage on which a realm opened. Past the first chapters the road stops the hero where he
 * barely wins, and here they come by the clock, without a walk in between: a tenth more, and the waves pile up.
 */
export function realmStrength(stage: number): number {
  return round(along(STRENGTHS, stage), 3);
}

/** The points `monsterPos1` and up that stand in a ring on the realm's map. */
export const SPAWN_POINTS = 11;

export const WAVES: readonly (keyof Realm['cast'])[][] = [
  ['small', 'small'],
  ['small', 'small', 'realmThrower'],
  ['heavy', 'small', 'small'],
  ['small', 'small', 'realmThrower'],
  ['heavy', 'small', 'small', 'realmThrower'],
  ['boss'],
];
