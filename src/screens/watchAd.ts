import { AdManager } from '@/platform/AdManager';
import { mgrTip } from '@/ui/tips/mgrTip';

/** Shows a rewarded ad whose conditions the screen has already checked, and says so when it fails. */
export function watchAd(adEventId: string, onWatched: () => void): void {
  if (AdManager.isAwaited(adEventId)) return;
  mgrTip.openAdEvent(adEventId, null, true, bSuccess => {
    if (bSuccess) onWatched();
    else mgrTip.showMsgTip('触发广告失败');
  });
}
