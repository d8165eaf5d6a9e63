import type { BodyMaterial } from '@/battle/fight/damage/FighterBody';
import { REGIONS } from '../../tables/rules/road';
import { component, effect, node, type Prefabs, skeleton } from '../kit';
import { BATTLE_SCALE, collider, shadow, sizeOf } from './parts';

/** Those that are not soft. */
const MATERIALS: [BodyMaterial, string[]][] = [
  ['wood', ['monster-bamboo', 'monster-copter', 'monster-cracker', 'monster-coffin', 'boss-viper', 'boss-ferry']],
  ['stone', ['monster-teapot', 'monster-snail', 'monster-haws', 'monster-ember', 'monster-coal', 'boss-lion']],
  ['metal', ['monster-pangolin', 'boss-crab', 'boss-hotpot']],
  ['ghost', ['monster-corpse', 'monster-paper', 'monster-pup', 'boss-judge']],
];

/** Those that come in swarms and are drawn large. */
const SCALES: Record<string, number> = { 'monster-dumpling': 0.34, 'monster-cracker': 0.36 };
const ELITE_SCALE = 0.5;

function monster(rig: string, scale: number, aura?: 'elite' | 'boss') {
  const { width, height } = sizeOf(rig, scale);
  const material = MATERIALS.find(([, rigs]) => rigs.includes(rig))?.[0] ?? 'soft';
  // The aura hangs below the figure's node, so that the figure is the first skeleton to be found.
  const glow = aura ? [node('aura', { scale: 1 / scale, behindParent: true }, [effect('effects/aura', aura)])] : [];
  return node(rig, { width, height, anchorY: 0 }, [
    component('FighterBody', { material }),
    collider(width * 0.8, height),
    shadow(width * 1.1),
    node('default', { scale }, [skeleton(`skeletons/${rig}`, { animation: 'idle', loop: true }), ...glow]),
  ]);
}

export default Object.fromEntries(
  REGIONS.flatMap(({ small, swarm, thrower, heavy, bosses }) => [
    ...[small, swarm, thrower, heavy].map(rig => [`game/monster/${rig}`, monster(rig, SCALES[rig] ?? BATTLE_SCALE)]),
    ...bosses.map(rig => [`game/monster/${rig}`, monster(rig, BATTLE_SCALE, 'boss')]),
    [`game/monster/${heavy}-elite`, monster(heavy, ELITE_SCALE, 'elite')],
  ]),
) satisfies Prefabs;
