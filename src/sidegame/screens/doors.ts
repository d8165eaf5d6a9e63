import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import { Timer } from '@/foundation/Timer';
import { mgrSecondaryGame } from '@/sidegame/mgrSecondaryGame';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';

const RETRY_SECONDS = 0.1;

export function enterSideGame(): void {
  // A late ad may end while the last match is still being left.
  if (director.loadingScene) {
    Timer.callLater(RETRY_SECONDS, enterSideGame);
    return;
  }
  // The dialog about the ad's own reward would cover the running match, so it waits for the way back.
  mgrTip.holdGotItemTips(true);
  BattleLoader.giveUp();
  ViewManager.closeAllPanels();
  ViewManager.enterScene('SceneGame02', error => {
    if (error) leaveSideGame();
  });
}

/** Back to the main screen. A match grants nothing and stores nothing. */
export function leaveSideGame(): void {
  mgrSecondaryGame.clearData();
  ViewManager.closeAllPanels();
  ViewManager.openPanel(Panels.PanelMain);
  ViewManager.enterScene('SceneEmpty');
  mgrTip.holdGotItemTips(false);
}
