/*
 * Builds a small scene by hand, binds a view to it and checks what the binding leaves behind. The
 * name CC_nodeRoot stands on three nodes, so the test pins down which one each view gets. The
 * prefab view class has to be registered before bindScene, since binding looks it up by the name
 * in prefabPath.
 */
import { beforeEach, expect, test } from 'vitest';
import { Camera } from '@/engine/Camera';
import { director } from '@/engine/director';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { Node } from '@/engine/Node';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { CCViewContext } from './CCViewContext';
import { PrefabBase } from './PrefabBase';
import { SceneBase } from './SceneBase';

class Badge extends defineView(PrefabBase, 'Badge', () => ({ CC_nodeRoot: Node })) {}

class Yard extends defineView(SceneBase<{ level?: number; tone?: string }>, 'scene/Yard', () => ({
  CC_nodeRoot: Node,
  CC_camera: Camera,
  CC_badge: Badge,
})) {}

class YardDefaults extends CCViewContext {
  level = 1;
  tone = 'red';
}

function addNode(parent: Node, name: string): Node {
  const node = new Node(name);
  parent.addChild(node);
  return node;
}

beforeEach(() => {
  new HeadlessWorld().start();
  ViewManager.registerPrefabViewClass(Badge);
});

test('a scene view binds nodes, components and nested prefab views, and fills its context', () => {
  const { scene } = director;
  scene.addComponent(YardDefaults);
  addNode(scene, 'CC_nodeRoot');
  // The walk goes depth first and a later name replaces an earlier one, so this node wins over the
  // scene's direct child.
  const laterRoot = addNode(addNode(scene, 'CC_camera'), 'CC_nodeRoot');
  const instance = addNode(scene, 'CC_badge');
  const innerRoot = addNode(instance, 'CC_nodeRoot');
  instance.prefabPath = 'view/Badge';
  instance.x = 40;

  const yard = new Yard({ level: 5 });
  yard.bindScene(scene);
  expect(yard.context).toEqual({ level: 5, tone: 'red' });
  expect(yard.nodeRoot).toBe(laterRoot);
  expect(yard.camera).toBeInstanceOf(Camera);
  expect(yard.badge.nodeRoot).toBe(innerRoot);
  // The view took over the instance's x of 40, and the instance, now its child, went back to 0.
  expect([yard.badge.x, instance.x]).toEqual([40, 0]);
  expect(ViewManager.findNode('view://Yard/badge/nodeRoot')).toBe(innerRoot);
});
