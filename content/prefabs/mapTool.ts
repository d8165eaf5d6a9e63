import { Layers } from '@/engine/Layers';
import { camera, component, label, node, type Prefabs } from './kit';

/** Wider than the farthest zoom can show, so that a touch anywhere lands on it. */
const TOUCH_AREA = { width: 100_000, height: 100_000 };
/** In the lower left corner of the screen, wherever the camera looks. */
const TIP_PLACE = { layer: Layers.UI_2D, x: 30, y: 30, width: 660, height: 120, anchorX: 0, anchorY: 0 };

export default {
  'scene/SceneMapEditer': node('SceneMapEditer', {}, [
    node('CC_nodeCamera', {}, [camera()]),
    node('CC_nodeBg', TOUCH_AREA),
    node('CC_nodeRoot'),
    node('CC_nodeGraphics', {}, [component('Graphics')]),
    node('CC_labelTip', TIP_PLACE, [
      label('', {
        fontSize: 32,
        align: 'left',
        verticalAlign: 'bottom',
        wrap: true,
        outlineWidth: 4,
        outlineColor: '#000000',
      }),
    ]),
  ]),
} satisfies Prefabs;
