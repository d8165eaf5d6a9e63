import { camera, component, node, type Prefabs } from './kit';

/** Wider than the farthest zoom can show, so that a touch anywhere lands on it. */
const TOUCH_AREA = { width: 100_000, height: 100_000 };

export default {
  'scene/SceneMapEditer': node('SceneMapEditer', {}, [
    node('CC_nodeCamera', {}, [camera()]),
    node('CC_nodeBg', TOUCH_AREA),
    node('CC_nodeRoot'),
    node('CC_nodeGraphics', {}, [component('Graphics')]),
  ]),
} satisfies Prefabs;
