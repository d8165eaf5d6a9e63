/*
 * Shows an entry's name, green if selected and white if not, and runs its callback on a tap.
 */
import { Color } from '@/engine/math/Color';
import type { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** One entry of a pop-up list. */
export class PickerRow extends CustomComponentBase {
  declare labelName: UiText;
  /**
   * Replaced at each fill, so a reused row runs the entry it now shows.
   */
  private callback: (() => void) | undefined;

  @requireResourceLoaded
  fillData(name: string, bSelect: boolean, callback: () => void): void {
    this.labelName.text = name;
    this.labelName.color = bSelect ? Color.GREEN : Color.WHITE;
    this.callback = callback;
  }

  onClickButtonBg(): void {
    this.callback?.();
  }
}
