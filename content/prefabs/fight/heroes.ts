import { node, nodeRef, type Prefabs, skeleton } from '../kit';
import { BATTLE_SCALE, collider, shadow, sizeOf } from './parts';

const SOCKETS = ['shenti2', 'youshou'];
const hero = sizeOf('hero', 1);

export default {
  // The figure, at the size of its drawing. The wings come first, to lie behind it.
  'game/RoleDefault': node('RoleDefault', { ...hero, anchorY: 0 }, [
    node('wingRoot'),
    node('default', {}, [
      skeleton('skeletons/hero', {
        animation: 'idle',
        loop: true,
        sockets: SOCKETS.map(name => ({ name, target: nodeRef(`default/${name}`) })),
      }),
      ...SOCKETS.map(name => node(name)),
    ]),
  ]),
  // What the battle adds to the figure. Signs of ailments float at 0.6 of this height, which makes that his crown.
  'game/RoleGLDefault': node(
    'RoleGLDefault',
    { width: hero.width, height: (hero.height * BATTLE_SCALE) / 0.6, anchorY: 0 },
    [collider(hero.width, hero.height), shadow(hero.width * 1.4)],
  ),
  'game/effect/ReviveElf': node('ReviveElf', { ...sizeOf('spirit-revive', BATTLE_SCALE), anchorY: 0 }, [
    node('default', { scale: BATTLE_SCALE }, [skeleton('skeletons/spirit-revive')]),
  ]),
} satisfies Prefabs;
