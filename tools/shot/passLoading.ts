import { Panels } from '@/config/Panels';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { until } from './scene';

/** In a page that has just opened: switches the guides off and waits until the loading screen has gone. */
export async function passLoading(): Promise<void> {
  await until(() => ViewManager.bInited && ViewManager.isPanelOpening(Panels.PanelLoading));
  GuideManager.disableGuide();
  await until(() => {
    ViewManager.closePanel(Panels.PanelAnnounceMent, true);
    return !ViewManager.isPanelOpening(Panels.PanelLoading);
  });
}
