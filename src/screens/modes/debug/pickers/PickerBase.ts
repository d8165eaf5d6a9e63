/*
 * Holds what the pickers share: it fills a virtual list with entries, places the panel near a
 * point and runs the entry that is tapped. Subclasses supply the entries and say whether a tap
 * leaves the panel open.
 */
import { clamp } from '@/engine/math/scalar';
import type { Point } from '@/engine/math/Vec2';
import type { UiList } from '@/toolkit/components/UiList';
import type { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { PanelBase } from '@/ui/view/PanelBase';
import { PickerRow } from './PickerRow';

export interface PickerEntry {
  name: string;
  callback: () => void;
  bSelect?: boolean;
  /** The big picker stays open when this entry is tapped. */
  bBanClose?: boolean;
}

export interface PanelPickerContext {
  title: string;
  /** The point of the screen that the list opens at. */
  location: Point;
  datas: PickerEntry[];
}

/** A pop-up list of things to do. What lies behind it stays in plain sight. */
export abstract class PickerBase<Context extends { title: string; location?: Point }> extends PanelBase<Context> {
  declare labelTitle: UiText;
  declare listItems: UiList;

  override readonly PANEL_NAME = '无效';

  override getShadowAlpha(): number {
    return 0;
  }

  override isClickShadowClose(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Asked for once, so the rows and the count rest on the same array.
    const datas = this.getEntries();
    this.labelTitle.text = this.context.title;
    this.listItems.setVirtual();
    this.listItems.setRenderer(PickerRow, (index, row) => {
      const entry = datas[index];
      row.fillData(entry.name, entry.bSelect === true, () => this.pick(entry));
    });
    this.listItems.numItems = datas.length;
  }

  override adapterResolution(): void {
    // Without a location, the point is halfway across and a third of the way down. On a screen 900
    // wide and 1200 high that is (450, 400), and a panel of 300 by 500 gets its corner at (300,
    // 300). The point (0, 0) gives negative values, which are clamped to the upper left corner.
    const { x, y } = this.context.location ?? { x: ViewManager.width / 2, y: ViewManager.height / 3 };
    this.setCorner(
      clamp(x - this.width / 2, 0, ViewManager.width - this.width),
      clamp(y - this.height / 5, 0, ViewManager.height - this.height),
    );
    this.fitShadow();
  }

  abstract getEntries(): PickerEntry[];

  abstract staysOpenAfter(entry: PickerEntry): boolean;

  private pick(entry: PickerEntry): void {
    // Closing comes first, because the callback may open the next menu in the same kind of panel,
    // as `pickMap` does.
    if (!this.staysOpenAfter(entry)) this.close(true);
    entry.callback();
  }
}
