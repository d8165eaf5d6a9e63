/*
 * Holds the plain scenes, of which only the main one has a camera, and the coin picture's prefab.
 */
import { camera, node, sprite } from './kit';

export default {
  'scene/SceneEmpty': node('SceneEmpty'),
  'scene/SceneDevtest': node('SceneDevtest'),
  'scene/SceneMain': node('SceneMain', {}, [node('CC_nodeCamera', {}, [camera({})]), node('CC_nodeRoot')]),
  'game/coinFly': node('coinFly', {}, [node('icon', {}, [sprite('art/items/item-coin')])]),
};
