/*
 * Shows a small list from either of two kinds of request and turns both into the entries that
 * `PickerBase` draws and runs. A request with `datas` brings ready entries, while one with `conf`
 * brings bare names and a single shared callback.
 */
import { Panels } from '@/config/Panels';
import type { Point } from '@/engine/math/Vec2';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import type { PickerRequest } from '@/ui/tips/TipManager';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { type PanelPickerContext, PickerBase, type PickerEntry } from './PickerBase';

type Context = PanelPickerContext | PickerRequest;

/** The small pop-up list. Every tap closes it, unless the framework's tip manager has asked otherwise. */
export class PanelPicker extends defineView(PickerBase<Context>, 'ui://base/PanelPicker', () => ({
  CC_labelTitle: UiText,
  CC_listItems: UiList,
})) {
  static open(title: string, location: Point, datas: PickerEntry[]): void {
    ViewManager.openPanel(Panels.PanelPicker, { title, location, datas });
  }

  override getEntries(): PickerEntry[] {
    const { context } = this;
    if ('datas' in context) return context.datas;
    // With `conf` of ["A", "B"], a tap on the second row calls the callback with 1 and "B".
    return context.conf.map((name, index) => ({ name, callback: () => context.callback?.(index, name) }));
  }

  /**
   * The answer holds for the whole list; an entry's own `bBanClose` has no effect here.
   */
  override staysOpenAfter(): boolean {
    return 'bKeepDialogOpen' in this.context && this.context.bKeepDialogOpen;
  }
}
