import { SECRET_REALM_TYPE } from '@/config/kinds';

export interface Realm {
  id: number;
  type: SECRET_REALM_TYPE;
  fromStage: number;
  weight: number;
  /** Scales the monsters of the stage on which the realm opened. */
  factor: number;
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
    // The tutorial sends a newcomer here, and counts on its loot.
    factor: 0.7,
    cast: { small: 'monster-bamboo', heavy: 'monster-pangolin', boss: 'boss-viper', realmThrower },
  },
  {
    id: 2001,
    type: SECRET_REALM_TYPE.TRIAL_TOWER,
    fromStage: 4,
    weight: 4,
    factor: 1,
    cast: { small: 'monster-corpse', heavy: 'monster-coffin', boss: 'boss-ferry', realmThrower },
  },
  {
    id: 3001,
    type: SECRET_REALM_TYPE.MATERIAL,
    fromStage: 6,
    weight: 2,
    factor: 0.9,
    cast: { small: 'monster-ember', heavy: 'monster-coal', boss: 'boss-rooster', realmThrower },
  },
  {
    id: 4001,
    type: SECRET_REALM_TYPE.PET,
    fromStage: 10,
    weight: 2,
    factor: 0.9,
    cast: { small: 'monster-yak', heavy: 'monster-bear', boss: 'boss-mammoth', realmThrower },
  },
];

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
