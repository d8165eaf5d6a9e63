import { Panels } from '@/config/Panels';
import type { Point } from '@/engine/math/Vec2';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PickerBase, type PickerEntry } from './PickerBase';

/** The small pop-up list, which every tap closes. */
export class PanelPicker extends defineView(PickerBase, 'ui://base/PanelPicker', () => ({
  CC_labelTitle: UiText,
  CC_listItems: UiList,
})) {
  static open(title: string, location: Point, datas: PickerEntry[]): void {
    ViewManager.openPanel(Panels.PanelPicker, { title, location, datas });
  }
}
