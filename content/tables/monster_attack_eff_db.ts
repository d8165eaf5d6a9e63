import type { MonsterAttackEffRow } from '@/config/tables/combat';
import type { Rows } from '@/config/tables/list';
import { STRIKERS, type StrikerRig } from './rules/rigs';
import { REGIONS } from './rules/road';

/** The share of every attack animation at which the blow lands. */
const BLOW = 0.55;

function attack(effects: string[]): MonsterAttackEffRow {
  return {
    attackProgress: BLOW,
    effPrefabs: effects.map(effect => `game/fx/${effect}`),
    effPrefabParams: effects.map(() => []),
    effShowDelayTimes: effects.map(() => BLOW),
    // These are drawn before the striker's feet, all others around whom he hits.
    effOnRoles: effects.map(effect => !effect.startsWith('beast/')),
    atkNames: effects.map(effect => effect.split('/')[1]),
  };
}

const blowOf = (rig: StrikerRig) => attack([STRIKERS[rig].blow]);

export default Object.fromEntries(
  REGIONS.flatMap(({ small, swarm, thrower, heavy, bosses }) => [
    ...[small, swarm, heavy, ...bosses].map(rig => [`game/monster/${rig}`, blowOf(rig)] as const),
    [`game/monster/${heavy}-elite`, blowOf(heavy)] as const,
    [`game/monster/${thrower}`, attack([])] as const,
  ]),
) satisfies Rows<'monster_attack_eff_db'>;
