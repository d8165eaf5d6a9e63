import { Camera } from '@/engine/Camera';
import { director } from '@/engine/director';
import { Layers } from '@/engine/Layers';
import { Node } from '@/engine/Node';
import type { Scene } from '@/engine/Scene';
import { screen } from '@/engine/screen';
import { log } from '@/foundation/log';
import type { Resolution } from './resolution';

/** Above every camera of a scene. */
const CAMERA_PRIORITY = 2 ** 30 + 1;

/** The node on which all of the user interface hangs, with its camera. It stays through every change of scene. */
export class UiCanvas {
  readonly node = new Node('__FGUI_CANVAS__');
  private readonly fguiCamera: Camera;

  constructor() {
    const cameraNode = new Node('__FGUI_CAMERA__');
    this.fguiCamera = cameraNode.addComponent(Camera);
    this.fguiCamera.priority = CAMERA_PRIORITY;
    this.fguiCamera.visibility = Layers.UI_2D;
    this.fguiCamera.alignWithScreen = true;
    this.node.layer = Layers.UI_2D;
    this.node.addChild(cameraNode);
    director.addPersistentNode(this.node);
  }

  resize({ width, height, fullWidth, fullHeight, policy }: Resolution): void {
    screen.setDesignResolution(width, height, policy);
    this.node.setContentSize(fullWidth, fullHeight);
    this.node.setPosition(fullWidth / 2, fullHeight / 2);
  }

  /** The user interface has one camera. Any other that sees its layer is a mistake in the scene. */
  disableRivalCameras(scene: Scene): void {
    for (const camera of scene.getComponentsInChildren(Camera)) {
      if (camera === this.fguiCamera || !(camera.visibility & Layers.UI_2D)) continue;
      camera.enabled = false;
      camera.visibility &= ~Layers.UI_2D;
      log.error('ViewManager.enterScene scene中检测到非FGUI摄像机渲染了UI_2D layer。');
      log.error('  已禁用camera:[%s]。请手动修改场景中的UI节点，禁止使用UI_2D layer。', camera.node.name);
    }
  }
}
