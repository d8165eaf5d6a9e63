/*
 * Provides the scene beneath the panels: once its resources are in, it requests the attack shapes,
 * shares its camera and battle root through static fields, and opens PanelMain.
 */
import { GameController } from '@/battle/stage/GameController';
import { GameSceneBase } from '@/battle/stage/GameSceneBase';
import { Panels } from '@/config/Panels';
import { Camera } from '@/engine/Camera';
import { Node } from '@/engine/Node';
import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { log } from '@/foundation/log';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';

/** A scene with a camera and a root for battles, over which the main screen opens. */
export class SceneMain extends defineView(GameSceneBase, 'scene/SceneMain', () => ({
  CC_nodeCamera: Node,
  CC_nodeRoot: Node,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Nothing waits for this load, so the main panel may open before the shapes arrive. If they
    // fail, colliderShapeDatas keeps its former value.
    resources.load('cfg/AttackShape', JsonAsset, (_error, shapes) => {
      if (shapes) GameController.colliderShapeDatas = shapes.read();
      else log.error('碰撞形状加载失败!');
    });
    // Both fields are set before the panel opens, so its code can already use them.
    SceneMain.camera = this.nodeCamera.getComponent(Camera);
    SceneMain.nodeRoot = this.nodeRoot;
    ViewManager.openPanel(Panels.PanelMain);
  }
}
