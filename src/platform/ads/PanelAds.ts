import { db } from '@/config/db';
import { Timer } from '@/foundation/Timer';
import { upperLayers } from '@/foundation/upperLayers';
import { AdManager } from '../AdManager';
import { OwnedAd } from './OwnedAd';

/** The ads that follow panels: one as a panel opens, and two kinds that stand while it is on top. */
export class PanelAds {
  bTriggerAdEnabled = true;
  /** A label that a developer has put where the standing ad lies. It goes with that ad. */
  deamonDebugAreaView?: { dispose(): void };
  readonly deamon = new OwnedAd(
    panel => panel.getDeamonAdDealy(),
    () => this.removeDebugArea(),
  );
  readonly custom = new OwnedAd(() => 0);

  onViewOpen(viewName: string): void {
    if (!upperLayers().isPanel(viewName)) return;
    const row = db.get_from_panel_db(viewName, true);
    if (row) {
      const hasTrigger = row.triggerAdMode === 1 && AdManager.checkCanOpen(row.triggerAdEventId);
      this.deamon.addPanel(viewName, row.deamonAdMode, row.deamonAdEventId);
      this.custom.addPanel(viewName, row.customAdMode ?? 0, row.customAdEventId ?? '');
      if (hasTrigger && this.bTriggerAdEnabled) AdManager.openAdEvent(row.triggerAdEventId, null, true);
    }
    this.refresh();
  }

  onViewClose(viewName: string): void {
    if (!upperLayers().isPanel(viewName)) return;
    this.deamon.removePanel(viewName);
    this.custom.removePanel(viewName);
    // By then the panel has left its layer.
    Timer.callLater(1 / 60, () => this.refresh());
  }

  private removeDebugArea(): void {
    this.deamonDebugAreaView?.dispose();
    this.deamonDebugAreaView = undefined;
  }

  private refresh(): void {
    this.deamon.refresh();
    this.custom.refresh();
  }
}
