// The page's side of the save record test.
import { ITEM_ID } from '@/config/Const';
import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { mgrItems } from '@/systems/mgrItems';
import { ViewManager } from '@/ui/ViewManager';
import { until } from '../../../tools/shot/scene';

export const loaded = () => until(() => ViewManager.bInited && !ViewManager.isPanelOpening('PanelLoading'));

export const coins = () => mgrItems.getItemAmount(ITEM_ID.COIN);

/** Asks for a write. On a page that stands still, no tick comes to make it. */
export function earn(amount: number): void {
  mgrItems.addItemAmount(ITEM_ID.COIN, amount);
}

export const isRunning = () => director.scene.children.length > 0;

export const safeArea = () => FrameworkAdapter.getSafeAreaRect();

/** From its top edge to its bottom edge. */
export async function spanOfMainScreen(): Promise<number[]> {
  const panel = ViewManager.getPanelByViewName(Panels.PanelMain) ?? ViewManager.openPanel(Panels.PanelMain);
  await until(() => panel?.isResourceLoaded());
  return panel ? [panel.y, panel.y + panel.height] : [];
}
