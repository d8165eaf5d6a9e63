import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import type { UiComponent } from '@/toolkit/components/UiComponent';

/**
 * Keeps what a screen shows of the bag true while it is open: another dialog may spend from it, and a late ad or a gift
 * may add to it. However many amounts change in one moment, `refresh` runs once, after all of them.
 */
export function followBag(view: UiComponent, refresh: () => void): void {
  let isDue = false;
  const caller = {
    get bCallerValid() {
      return !view.isDisposed;
    },
  };
  MsgHandler.registerListener(caller, MESSAGE.MSG_ITEM_AMOUNT_CHANGED, () => {
    if (isDue) return;
    isDue = true;
    const run = () => {
      isDue = false;
      refresh();
    };
    Timer.callLater(0, run, view.node);
  });
}
