import { Panels } from '@/config/Panels';
import type { Point } from '@/engine/math/Vec2';
import { Appearance } from '@/toolkit/input/Appearance';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { reportLoadFailure } from '@/ui/view/reportLoadFailure';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** Tells the main screen where, in world space, the icon of a new entry lands, and what to do once it has. */
export type UnlockFlightCallback = (worldPosition: Point, onLanded: () => void) => void;

export interface MainPageContext {
  callback?: UnlockFlightCallback;
}

/** One of the pages of the main screen. It is made when it is first shown and lives as long as the screen. */
export class MainPageBase extends CustomComponentBase<MainPageContext> {
  /** Whether it shows only until the next one has loaded. */
  isLeft = false;

  get bFocus(): boolean {
    return this.visible;
  }

  set bFocus(isShown: boolean) {
    this.visible = isShown;
    if (isShown) this.gainFocus();
  }

  /** Whether the player looks at it, with nothing open over it but a guide's words. */
  get isInSight(): boolean {
    const top = ViewManager.getPanels().findLast(panel => panel.viewName !== Panels.PanelGuide);
    return !this.isDisposed && this.visible && !this.isLeft && top?.viewName === Panels.PanelMain;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillParent();
  }

  /** The main screen makes a new page at the next tap on its tab. */
  override onResourceFailed(): void {
    this.dispose();
    reportLoadFailure();
  }

  fillParent(): void {
    if (this.parent) this.setSize(this.parent.width, this.parent.height);
  }

  /** Runs each time the page is shown, the first time right after it has loaded. */
  onFocus(): void {}

  @requireResourceLoaded
  private gainFocus(): void {
    if (!this.visible) return;
    this.appearance = new Appearance();
    this.onFocus();
  }
}
