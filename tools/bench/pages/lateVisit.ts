// Runs in the page, beside the game.
import { Storage } from '@/foundation/Storage';
import { ViewManager } from '@/ui/ViewManager';
import { growToLateGame } from '../../shot/lateGame';

/** Leaves the record of a player at the road's end for the next visit. */
export function grow(): void {
  growToLateGame();
  Storage.write();
}

/** Whether the main screen stands complete, without the loading screen over it. */
export function isMainScreenThere(): boolean {
  if (!ViewManager.bInited) return false;
  const main = ViewManager.getPanelByViewName('PanelMain');
  const pages = main ? [...main.pages.values()] : [];
  return pages.some(page => page.isResourceLoaded()) && !ViewManager.getPanelByViewName('PanelLoading');
}

export const isStoryThere = () => ViewManager.bInited && Boolean(ViewManager.getPanelByViewName('PanelStartPlot'));
