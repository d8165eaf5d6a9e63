import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { MsgHandler } from '@/foundation/MsgHandler';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';

/** Something that lies over the panels for a while. It takes its place anew when the window changes. */
export abstract class ScreenTip<Context extends object = object> extends CustomComponentBase<Context> {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    MsgHandler.registerListeners(this, { [BaseMsg.VIEW_MANAGER_RESULATION_CHANGED]: this.place });
    this.place();
  }

  protected abstract place(): void;

  /** In the middle, so far below the screen's upper edge or its notch. */
  protected placeAtTop(distance: number): void {
    this.setPosition((ViewManager.width - this.width) / 2, FrameworkAdapter.getSafeAreaRect().y + distance);
  }
}
