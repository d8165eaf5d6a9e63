/*
 * Shows a list of ready entries in which each entry decides for itself whether a tap closes the
 * menu. `PickerBase` draws the rows and runs the callbacks; the close button leaves without
 * running one.
 */
import { Panels } from '@/config/Panels';
import type { Point } from '@/engine/math/Vec2';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { type PanelPickerContext, PickerBase, type PickerEntry } from './PickerBase';

/** The pop-up list of the debug menus and the training tools. */
export class PanelPickerBig extends defineView(PickerBase<PanelPickerContext>, 'ui://base/PanelPickerBig', () => ({
  CC_buttonClose: UiButton,
  CC_labelTitle: UiText,
  CC_listItems: UiList,
})) {
  static open(title: string, location: Point, datas: PickerEntry[]): void {
    ViewManager.openPanel(Panels.PanelPickerBig, { title, location, datas });
  }

  override getEntries(): PickerEntry[] {
    return this.context.datas;
  }

  /**
   * A missing `bBanClose` counts as false, so only entries made to be repeated keep the menu open.
   */
  override staysOpenAfter(entry: PickerEntry): boolean {
    return entry.bBanClose === true;
  }

  onClickButtonClose(): void {
    this.close();
  }
}
