import type { UiComponent } from '@/toolkit/components/UiComponent';
import type { UiObject } from '@/toolkit/objects/UiObject';

/** Widgets that come and go all the time. Those that rest stay hidden in their parent, and so end with it. */
export class WidgetPool<Widget extends UiObject> {
  private readonly resting: Widget[] = [];

  constructor(private readonly kind: new () => Widget) {}

  take(parent: UiComponent): Widget {
    const widget = this.resting.pop() ?? parent.addChild(new this.kind());
    widget.visible = true;
    return widget;
  }

  put(widget: Widget): void {
    widget.visible = false;
    this.resting.push(widget);
  }
}
