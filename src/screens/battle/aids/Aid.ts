import { formatTime } from '@/foundation/helpers/calendar';
import { NumberLabel } from '@/screens/battle/hud/NumberLabel';
import type { PanelGame } from '@/screens/battle/PanelGame';
import { ViewManager } from '@/ui/ViewManager';

type OfferName = 'PanelGameSpeed' | 'PanelGameAutoSkill';

/**
 * Something that eases a battle and is bought by the minute. The times are `mgrGame`'s alone: an ad may end, and pay, in
 * the battle after the one that asked for it.
 */
export abstract class Aid {
  protected readonly countdown = new NumberLabel(seconds => formatTime(seconds, '%M:%S'));

  constructor(protected readonly panel: PanelGame) {}

  abstract load(): void;

  abstract save(): void;

  /** Uses up bought time and redraws the control. */
  abstract update(seconds: number): void;

  /** The battle waits for the answer. */
  protected offer(dialog: OfferName, onAnswer: (bWatched: boolean) => void): void {
    if (!this.panel.pauseBattle()) return;
    const useAdCallback = (bWatched: boolean) => {
      onAnswer(bWatched);
      this.update(0);
    };
    ViewManager.openPanel(dialog, { useAdCallback })?.onClose(() => this.panel.resumeBattle());
  }
}
