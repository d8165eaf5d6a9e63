// The page's side of the sharing test.
import { ITEM_ID } from '@/config/Const';
import { Panels } from '@/config/Panels';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { isShown, objectsAt, reach, textsOf } from '../../../tools/headless/findObjects';
import { step, until } from '../../../tools/shot/scene';

/**
 * False as well when nothing is found at the path.
 */
export const shows = (path: string) => objectsAt(path).some(isShown);
export const placeOf = (path: string) => reach(path);
export const textsIn = (path: string) => textsOf(path);
export const coins = () => mgrItems.getItemAmount(ITEM_ID.COIN);

/**
 * The guide is turned off as soon as the views are ready, while the loading panel may still be
 * open. Closing the panels comes last, so that it also takes those that opened during loading.
 */
export async function loaded(): Promise<void> {
  await until(() => ViewManager.bInited);
  GuideManager.disableGuide();
  await until(() => !ViewManager.isPanelOpening(Panels.PanelLoading));
  ViewManager.closeAllPanels(true);
}

/**
 * The start button shows that the battle's panel is up, and one more second passes before the
 * caller may tap it.
 */
export async function enterBattle(): Promise<void> {
  mgrGameStage.startStage();
  await until(() => shows('PanelGame/CC_buttonStart'));
  await step(1);
}

export async function openInvitations(): Promise<void> {
  ViewManager.openPanel(Panels.PanelInviteReward);
  await step(1);
}
