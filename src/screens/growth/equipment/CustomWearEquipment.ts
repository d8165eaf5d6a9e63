/*
 * Shows one equipment part and passes clicks on it to its owner. The touch handler is set up in
 * onResourceLoaded and looks up the stored callback at the moment of the click, so fillData can
 * swap the callback without registering another handler.
 */
import type { EQUIPMENT_PART } from '@/config/Const';
import type { EquipmentData } from '@/config/ItemData';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { FguiTools } from '@/ui/touch/FguiTools';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { showInCell } from './equipmentCell';

/** One of a hero's eight parts: what is worn there, and how far the part is strengthened. */
export class CustomWearEquipment extends defineView(CustomComponentBase, 'ui://mainPlayer/CustomWearEquipment', () => ({
  CC_loaderIcon: UiLoader,
  CC_loaderKuang: UiLoader,
  CC_labelLvl: UiText,
  CC_labelStrengthLvl: UiText,
  CC_loadEffKuang: UiLoader,
  CC_loadEffLiZi: UiLoader,
})) {
  /**
   * Replaced by every fill; a fill without a callback makes the cell ignore clicks.
   */
  private clickAction: (() => void) | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    FguiTools.registerTouchHandler(this, event => {
      if (event.bClicked) this.clickAction?.();
    });
  }

  @requireResourceLoaded
  fillData(
    part: EQUIPMENT_PART,
    unit: EquipmentData | undefined,
    slotLevels: Readonly<Partial<Record<string, number>>>,
    clickAction?: () => void,
  ): void {
    // A part that is missing from the levels counts as 0 and leaves the strengthening label empty;
    // level 3 reads "+3".
    const slotLevel = slotLevels[part] ?? 0;
    this.clickAction = clickAction;
    this.setPage('part', part);
    showInCell(this, unit);
    this.labelStrengthLvl.text = slotLevel > 0 ? `+${slotLevel}` : '';
  }
}
