import { Panels } from '@/config/Panels';
import { Node } from '@/engine/Node';
import { SceneBase } from '@/ui/scene/SceneBase';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';

/** The scene of the side game. Its own components run the match, which the HUD starts. */
export class SceneGame02 extends defineView(SceneBase, 'scene/SceneGame02', () => ({
  CC_nodeRoot: Node,
  CC_stage: Node,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    ViewManager.openPanel(Panels.PanelSecondaryGame);
  }
}
