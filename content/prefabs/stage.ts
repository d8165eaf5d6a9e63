// What stands and lies on a battle's map beside the fighters.
import { color } from '../ui/kit/style';
import { shadow, sizeOf } from './fight/parts';
import { component, effect, label, node, type Prefabs, skeleton, sprite } from './kit';

const CHEST_SCALE = 0.45;
/** From the fork, where the hero stands, to the middle of an arrow. */
const ARROW_DISTANCE = 180;
const ARROW_REACH = 2 * (ARROW_DISTANCE + 100);

const chest = sizeOf('chest', CHEST_SCALE);
const words = (fontSize: number) => ({ fontSize, color: color.cream, outlineWidth: 2.5, outlineColor: color.ink });
/** It takes the size of whatever picture it is given. */
const itemIcon = (scale: number) => node('icon', { y: 26, scale, width: 0, height: 0 }, [component('Sprite')]);

export default {
  'game/box/chest': node('chest', { ...chest, anchorY: 0 }, [
    shadow(chest.width * 1.25),
    node('default', { scale: CHEST_SCALE }, [skeleton('skeletons/chest', { animation: 'idle', loop: true })]),
    node('idle1', {}, [effect('effects/chest', 'idle')]),
    node('idle2', { active: false }),
    node('open', { active: false }, [effect('effects/chest', 'open')]),
  ]),
  'game/effect/DropItem': node('DropItem', { width: 64, height: 64 }, [
    node('trial', { y: 26 }, [effect('effects/find', 'trail')]),
    itemIcon(0.45),
    node('amount', { y: -8, width: 120, height: 26 }, [label('', { ...words(20), align: 'center' })]),
  ]),
  'game/RuneItem': node('RuneItem', { width: 120, height: 120 }, [
    node('eff', {}, [effect('effects/find', 'rune')]),
    itemIcon(0.55),
  ]),
  // Its bounds hold the arrow whichever way it is turned.
  'game/effect/PathArrow': node('PathArrow', { width: ARROW_REACH, height: ARROW_REACH }, [
    node('arrow', { y: ARROW_DISTANCE, width: 150, height: 150 }, [
      node('way', {}, [effect('effects/find', 'way')]),
      node('picture', { width: 126, height: 135 }, [sprite('art/fight/path-arrow')]),
    ]),
  ]),
  'game/effect/NpcDialogue': node('NpcDialogue', { width: 320, height: 100, anchorY: 0 }, [
    label('', { ...words(24), align: 'center', verticalAlign: 'bottom', wrap: true }),
  ]),
} satisfies Prefabs;
