import { Panels } from '@/config/Panels';
import { ViewManager } from '@/ui/ViewManager';
import type { Command } from './Proxy';

/** This game has no such panel, so the view manager only warns. */
const SIGN_IN_PANEL = 'PanelSign';

/** Opens the screen that a developer's command names. */
export class Access {
  static open([name]: Command): void {
    ViewManager.closeAllPanelsFliter([Panels.PanelGame]);
    const panel = name === 'sign' && ViewManager.createPanel(SIGN_IN_PANEL);
    if (panel) ViewManager.openPanel(panel);
  }
}
