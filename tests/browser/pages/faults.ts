// The page's side of the fault tests.
import { GameController } from '@/battle/stage/GameController';
import { director } from '@/engine/director';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { step } from '../../../tools/shot/scene';

export { belongings } from '../../faults/belongings';
export { look, spotOf } from './firstMinutes';

export const openPets = () => void ViewManager.openPanel('PanelPet');
export const frames = () => director.totalFrames;
export const battlesBegun = () => mgrGameStage.getRevengeCount();
export const battleSeconds = () => GameController.ins?._curTime_ ?? 0;

/** Lets real time pass between the steps, in which the service answers. */
async function until(isDone: () => unknown): Promise<void> {
  while (!isDone()) {
    await step(0.1);
    await new Promise(resolve => setTimeout(resolve));
  }
}

/** From the loading screen to the stage page, without guides. */
export async function openRoad(): Promise<void> {
  await until(() => ViewManager.bInited && ViewManager.isPanelOpening('PanelLoading'));
  GuideManager.disableGuide();
  await until(() => !ViewManager.isPanelOpening('PanelLoading'));
  ViewManager.closeAllPanels(true);
  ViewManager.openPanel('PanelMain', { mianPage: 'STAGE' });
  await step(1);
}

export async function waitFor(panelName: string): Promise<void> {
  await until(() => ViewManager.getPanelByViewName(panelName)?.isResourceLoaded());
  await step(0.6);
}
