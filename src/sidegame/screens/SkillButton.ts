import { secondsSince, time } from '@/foundation/helpers/clock';
import type { UiButton } from '@/toolkit/components/UiButton';
import { UiImage } from '@/toolkit/objects/UiImage';

/** The cooldown of a skill's button, by the device's clock, and the mask that shows it. */
export class SkillButton {
  private readonly cdMask: UiImage;
  private lastUseTime = 0;

  constructor(
    button: UiButton,
    private readonly cooldown: number,
  ) {
    this.cdMask = button.child('cdMask', UiImage);
    this.cdMask.fillAmount = 0;
  }

  /** Starts the cooldown, unless it still runs. */
  tryUse(): boolean {
    if (secondsSince(this.lastUseTime) < this.cooldown) return false;
    this.lastUseTime = time();
    return true;
  }

  update(): void {
    const rest = Math.max(0, 1 - secondsSince(this.lastUseTime) / this.cooldown);
    if (rest !== this.cdMask.fillAmount) this.cdMask.fillAmount = rest;
  }
}
