/*
 * Builds a prefab for each small, swarm, thrower, heavy and boss rig of the regions, and a second,
 * elite one for each heavy. Node box, collider and shadow all derive from the rig's drawing at one
 * scale, so they change together with it.
 */
import { BODIES, type Rig } from '../../tables/rules/rigs';
import { REGIONS } from '../../tables/rules/road';
import { component, effect, node, type Prefabs, skeleton } from '../kit';
import { BATTLE_SCALE, collider, shadow, sizeOf } from './parts';

const ELITE_SCALE = 0.5;

const scaleOf = (rig: Rig) => BODIES[rig].scale ?? BATTLE_SCALE;

function monster(rig: Rig, scale: number, aura?: 'elite' | 'boss') {
  // Already scaled: a drawing 200 wide at 0.5 gives a box of 100, a collider of 80 and a shadow of
  // 110. Only `default` carries the scale itself, and the aura inside it cancels that with 1 /
  // scale.
  const { width, height } = sizeOf(rig, scale);
  const { material } = BODIES[rig];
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
    ...[small, swarm, thrower, heavy].map(rig => [`game/monster/${rig}`, monster(rig, scaleOf(rig))]),
    ...bosses.map(rig => [`game/monster/${rig}`, monster(rig, scaleOf(rig), 'boss')]),
    [`game/monster/${heavy}-elite`, monster(heavy, ELITE_SCALE, 'elite')],
  ]),
) satisfies Prefabs;
