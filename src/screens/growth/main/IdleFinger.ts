/*
 * Counts the time without a touch, shows the finger once that is long enough, and fades it out
 * after two seconds or at the next reset. The owner drives it: tryAutoGuide() adds the frame's
 * time, and resetAutoGuideCd() starts the count again.
 */
import { Tween, tween } from '@/engine/tween/Tween';
import { Timer } from '@/foundation/Timer';
import { mgrEquipment } from '@/systems/mgrEquipment';
import type { UiObject } from '@/toolkit/objects/UiObject';

const SHOWN_SECONDS = 2;
const FADE_SECONDS = 0.3;

/** The finger that points an idle player to the next fight. It waits longer each time. */
export class IdleFinger {
  private noOperateTime = 0;
  private readonly triggerAutoGuideTime = 5;
  private triggerAutoGuideCount = 0;
  private hideTimer: Timer | null = null;

  constructor(private readonly finger: UiObject) {
    finger.visible = false;
  }

  tryAutoGuide(dt: number): void {
    if (this.finger.visible) return;
    this.noOperateTime += dt;
    // The finger shows after 5 s, then after 10 s, then 15 s, as the count of showings grows.
    if (this.noOperateTime < this.triggerAutoGuideTime * (1 + this.triggerAutoGuideCount)) return;

    this.noOperateTime = 0;
    // With a full bag the wait starts over, but it doesn't count as a showing, so the next wait is
    // no longer.
    if (mgrEquipment.isBagFull()) return;
    this.triggerAutoGuideCount += 1;
    this.showAutoGuide();
  }

  resetAutoGuideCd(): void {
    this.noOperateTime = 0;
    // The timer exists only while the finger is fully shown. This keeps repeated resets from
    // starting the fade again.
    if (this.hideTimer) this.hideAutoGuide();
  }

  private showAutoGuide(): void {
    Tween.stopAllByTarget(this.finger);
    this.finger.visible = true;
    this.finger.alpha = 1;
    this.hideTimer = Timer.callLater(SHOWN_SECONDS, () => this.hideAutoGuide(), this.finger.node);
  }

  private hideAutoGuide(): void {
    this.hideTimer?.destroy();
    this.hideTimer = null;
    tween(this.finger).to(FADE_SECONDS, { alpha: 0 }).set({ visible: false }).start();
  }
}
