import type { MonsterAttackEffRow } from '@/config/tables/combat';
import type { Rows } from '@/config/tables/list';
import { REGIONS } from './rules/road';

/** The share of every attack animation at which the blow lands. */
const BLOW = 0.55;

/** The effect on the hero, where it is not a blunt hit. */
const EFFECTS: Record<string, string> = {
  'monster-copter': 'hit/blade',
  'monster-tadpole': 'hit/pierce',
  'monster-bear': 'beast/stomp',
  'monster-coal': 'hit/claw',
  'boss-lion': 'beast/claw',
  'boss-viper': 'beast/stomp',
  'boss-opera': 'beast/stomp',
  'boss-crab': 'beast/claw',
  'boss-yeti': 'beast/stomp',
  'boss-hotpot': 'hit/pierce',
  'boss-rooster': 'hit/pierce',
  'boss-judge': 'beast/stomp',
  'boss-ferry': 'beast/stomp',
};

function attack(effects: string[]): MonsterAttackEffRow {
  return {
    attackProgress: BLOW,
    effPrefabs: effects.map(effect => `game/fx/${effect}`),
    effPrefabParams: effects.map(() => []),
    effShowDelayTimes: effects.map(() => BLOW),
    effOnRoles: effects.map(() => true),
    atkNames: effects.map(effect => effect.split('/')[1]),
  };
}

const blowOf = (rig: string) => attack([EFFECTS[rig] ?? 'hit/blunt']);

export default Object.fromEntries(
  REGIONS.flatMap(({ small, swarm, thrower, heavy, bosses }) => [
    ...[small, swarm, heavy, ...bosses].map(rig => [`game/monster/${rig}`, blowOf(rig)] as const),
    [`game/monster/${heavy}-elite`, blowOf(heavy)] as const,
    [`game/monster/${thrower}`, attack([])] as const,
  ]),
) satisfies Rows<'monster_attack_eff_db'>;
