import type { UiObject } from '@/toolkit/objects/UiObject';

/** Gives each of a fixed row of widgets its entry, and hides those that get none. */
export function fillEach<Widget extends UiObject, Entry>(
  widgets: readonly Widget[],
  entries: readonly Entry[],
  fill: (widget: Widget, entry: Entry, index: number) => void,
): void {
  widgets.forEach((widget, index) => {
    widget.visible = index < entries.length;
    if (widget.visible) fill(widget, entries[index], index);
  });
}
