import { SOUND_ID } from '@/config/Const';
import { Panels } from '@/config/Panels';
import { mgrSound } from '@/foundation/mgrSound';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { Transition } from '@/toolkit/motion/Transition';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';

/** The picture book that a new game opens with. Its five scenes lead straight into the first battle. */
export class PanelStartPlot extends defineView(PanelBase, 'ui://juqing/PanelStartPlot', () => ({
  CC_jq01: Transition,
  CC_jq02: Transition,
  CC_jq03: Transition,
  CC_jq04: Transition,
  CC_jq05: Transition,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrSound.playMusic(SOUND_ID.bgm_1);
    this.tell([this.jq01, this.jq02, this.jq03, this.jq04, this.jq05]);
    GuideManager.resetGuide();
    mgrGameStage.fetchStageAhead(1);
  }

  override isScreenSized(): boolean {
    return true;
  }

  override isIgnoreSafeArea(): boolean {
    return true;
  }

  private tell([scene, ...later]: Transition[]): void {
    if (scene) scene.play(() => this.tell(later));
    else this.setOut();
  }

  private setOut(): void {
    mgrGameStage.selectStage(1);
    // The story has no button, so without a battle the player would be stranded on its last page.
    mgrGameStage.startStage(null, () => {
      this.close();
      ViewManager.openPanel(Panels.PanelMain);
    });
  }
}
