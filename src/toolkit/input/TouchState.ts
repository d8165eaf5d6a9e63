import { Vec2 } from '@/engine/math/Vec2';
import type { UiObject } from '../objects/UiObject';
import type { QuickTap } from './QuickTaps';

export const NO_TOUCH = -1;

const DOUBLE_CLICK_SECONDS = 0.45;

/** What is known of one finger, or of the mouse. */
export class TouchState {
  target: UiObject | undefined;
  readonly pos = new Vec2();
  readonly originScreenPos = new Vec2();
  touchId = 0;
  clickCount = 0;
  mouseWheelDelta = 0;
  button = -1;
  readonly downPos = new Vec2();
  began = false;
  /** It came before its target had been seen, so nobody but the root hears of it. */
  isIdle = false;
  tap: QuickTap | undefined;
  clickCancelled = false;
  /** A scroll pane or a dragged object has taken the touch for itself. */
  claimed = false;
  lastClickTime = 0;
  lastRollOver: UiObject | undefined;
  /** The object hit at the begin, then its ancestors. */
  readonly downTargets: UiObject[] = [];
  readonly touchMonitors: UiObject[] = [];

  begin(): void {
    this.began = true;
    this.clickCancelled = false;
    this.claimed = false;
    this.downPos.set(this.pos.x, this.pos.y);
    this.downTargets.length = 0;
    for (let object = this.target; object; object = object.parent) this.downTargets.push(object);
  }

  /** Whether it has stayed close to its beginning, and nobody has taken it for scrolling or dragging. */
  get isTap(): boolean {
    const { pos, downPos } = this;
    const distance = Math.min(...this.downTargets.map(({ tapDistance }) => tapDistance));
    return !this.clickCancelled && Math.abs(pos.x - downPos.x) <= distance && Math.abs(pos.y - downPos.y) <= distance;
  }

  countClick(now: number): void {
    const isSoon = now - this.lastClickTime < DOUBLE_CLICK_SECONDS;
    this.clickCount = isSoon && this.clickCount === 1 ? 2 : 1;
    this.lastClickTime = now;
  }

  /** The object that the end of this touch clicks, if any. */
  findClickTarget(): UiObject | undefined {
    const { downTargets } = this;
    if (downTargets.length === 0 || !this.isTap) return undefined;
    // Else a second finger could press a button of a panel that the first has just closed.
    if (downTargets.some(pressed => !pressed.touchable)) return undefined;
    if (downTargets[0].node.activeInHierarchy) return downTargets[0];

    let object = this.target;
    while (object && !(downTargets.includes(object) && object.node.activeInHierarchy)) object = object.parent;
    return object;
  }

  free(): void {
    this.began = false;
    this.isIdle = false;
    this.tap = undefined;
    this.target = undefined;
    this.downTargets.length = 0;
    this.touchId = NO_TOUCH;
    this.button = -1;
  }
}
