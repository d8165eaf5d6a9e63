import { Timer } from '@/foundation/Timer';
import { type OpenPanel, upperLayers } from '@/foundation/upperLayers';
import { AdManager } from '../AdManager';

/** An ad that stays open and belongs to the topmost panel that has an opinion on it. */
export class OwnedAd {
  isEnabled = true;
  /** By view name, the ad event of each open panel; null for one that only hides the ads of those below. */
  private readonly wishes = new Map<string, string | null>();
  private owner?: { viewName: string; adEventId: string };
  private delayTimer?: Timer;

  constructor(
    private readonly delayOf: (panel: OpenPanel) => number,
    private readonly onClosed = () => {},
  ) {}

  /** Mode 1 wants the ad, if its checks pass now; a negative mode lets a lower panel's ad show through. */
  addPanel(viewName: string, mode: number, adEventId: string): void {
    if (mode >= 0) this.wishes.set(viewName, mode === 1 && AdManager.checkCanOpen(adEventId) ? adEventId : null);
  }

  removePanel(viewName: string): void {
    this.wishes.delete(viewName);
  }

  refresh(): void {
    const panel = upperLayers()
      .openPanels()
      .findLast(panel => this.wishes.has(panel.viewName));
    if (panel?.viewName === this.owner?.viewName) return;
    this.close();
    const adEventId = panel && this.wishes.get(panel.viewName);
    if (adEventId && this.isEnabled) this.open(panel, adEventId);
  }

  private open(panel: OpenPanel, adEventId: string): void {
    this.owner = { viewName: panel.viewName, adEventId };
    AdManager.debugLog('[%s] now belongs to [%s]', adEventId, panel.viewName);
    const show = () => AdManager.openAdEvent(adEventId, null, true);
    const delay = this.delayOf(panel);
    if (delay <= 0) {
      show();
      return;
    }
    AdManager.debugLog('延迟%.1fs开启守护广告[%s]', delay, adEventId);
    this.delayTimer = Timer.callLater(delay, show);
  }

  private close(): void {
    if (!this.owner) return;
    AdManager.closeAdEvent(this.owner.adEventId);
    this.owner = undefined;
    this.delayTimer?.stop();
    this.onClosed();
  }
}
