import { world } from '@/engine/world';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { Timer } from '@/foundation/Timer';
import { ViewManager } from '@/ui/ViewManager';

/** Long enough for the panels that made way to have gone. */
const SETTLE_SECONDS = 0.5;

/** Tells the player that a screen could not be loaded. Where no other is left, only a new start can help him. */
export function reportLoadFailure(): void {
  Timer.callLater(SETTLE_SECONDS, () => {
    if (ViewManager.getPanels().some(panel => !panel.bClosing))
      FrameworkAdapter.TipManager_showMsgTip('加载失败，请重试');
    else world.page?.showStop('游戏加载失败！请检查网络。', '重试');
  });
}
