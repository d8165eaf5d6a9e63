// What may accompany an actor on the map.
import { color, component, componentRef, label, node, type Prefabs, sprite } from './kit';

const INK = '#2A1B3D';
/**
 * The anchor at the left end makes a bar start at its node's origin, so `bars` is moved left by
 * half the width, 47, to centre it.
 */
const BAR = { width: 94, height: 12, anchorX: 0 };
const figure = label('0', { fontSize: 16, outlineWidth: 2, outlineColor: INK, align: 'center' });

const barPicture = (tint: string) => sprite('art/overlays/bar', { color: color(tint) });

/**
 * The sprite is found by its path from the prefab's root, so a bar must stand in a node named
 * `bars` directly under that root.
 */
const bar = (name: string, tint: string, y = 0, height = BAR.height) =>
  node(name, { y }, [
    component('ProgressBar', { barSprite: componentRef(`bars/${name}/Bar`, 'Sprite') }),
    node('Bar', { ...BAR, height }, [barPicture(tint)]),
  ]);

/**
 * The track is 4 larger than the bar each way and shows as a rim of 2. The level bar, 5 high at
 * -11, reaches up to -8.5 and so just clears the track, which ends at -8.
 */
export default {
  'game/BloodBar': node('BloodBar', { width: 140, height: 40 }, [
    node('track', { width: BAR.width + 4, height: BAR.height + 4 }, [barPicture(INK)]),
    node('bars', { x: -BAR.width / 2 }, [
      bar('ProgressBarHP', '#FFFFFF'),
      bar('ProgressBarDun', '#E6EAF0'),
      bar('ProgressBarLevel', '#FFD95A', -11, 5),
    ]),
    node('LabelHP', { y: 16 }, [figure]),
    node('LabelLevel', { x: -62 }, [figure]),
    node('hudun', { x: 64, width: 24, height: 24, active: false }, [sprite('art/overlays/shield')]),
  ]),
  'game/Bubble': node('Bubble', { width: 200, height: 76, anchorY: 0 }, [
    sprite('art/overlays/bubble'),
    node('label', { y: 44, width: 176, height: 48 }, [
      label('', { fontSize: 22, color: INK, align: 'center', overflow: 'shrink' }),
    ]),
  ]),
  'game/BuffBar': node('BuffBar', { width: 200, height: 32 }, [
    node('buffItem', { width: 32, height: 32 }, [sprite('art/overlays/broken-armor')]),
  ]),
  'game/flyShadow': node('flyShadow', { width: 72, height: 28 }, [sprite('art/overlays/shadow')]),
} satisfies Prefabs;
