import type { Scene } from '@/engine/Scene';
import type { TaskManager } from '@/foundation/tasks/TaskManager';
import { CCViewBase } from './CCViewBase';

/** The view of a scene. The view manager binds it when the scene runs, and it closes when the scene is left. */
export class SceneBase<Context extends object = object> extends CCViewBase<Context> {
  override readonly viewType = 'SceneBase';

  /** A queue to run before the scene's nodes are bound. */
  _getPreloadTaskManager(): TaskManager | null {
    return null;
  }

  bindScene(scene: Scene): void {
    scene.addChild(this);
    const preload = this._getPreloadTaskManager();
    if (preload) preload.start(() => this._bindNodeResource(scene), this);
    else this._bindNodeResource(scene);
  }
}
