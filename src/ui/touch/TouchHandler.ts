import type { Vec2 } from '@/engine/math/Vec2';
import { MsgHandler } from '@/foundation/MsgHandler';
import { GEvent, type TouchPhaseName } from '@/toolkit/input/GEvent';
import { TOUCH_REACH } from '@/toolkit/input/nearMisses';
import { isGlobalPosInCom } from '@/toolkit/objects/bounds';
import type { UiObject } from '@/toolkit/objects/UiObject';
import type { FguiTouchEvent } from './FguiTouchEvent';

export type TouchCallback = (event: FguiTouchEvent) => void;

/** What one finger on the object has told so far. */
interface Hold {
  button: number;
  /** How far beside the object it may stray: further if it came down there. */
  margin: number;
  last: Vec2;
}

/** One registration of a callback for the touches on an object. */
export class TouchHandler {
  /** By touch id. */
  private readonly holds = new Map<number, Hold>();

  constructor(
    private readonly object: UiObject,
    private readonly callback: TouchCallback,
  ) {
    object.touchable = true;
    object.on(GEvent.TOUCH_BEGIN, this.onBegin, this);
    object.on(GEvent.TOUCH_MOVE, this.onMove, this);
    object.on(GEvent.TOUCH_END, this.onEnd, this);
  }

  /** Ends this registration and leaves the object's other listeners alone. */
  remove(): void {
    this.object.off(GEvent.TOUCH_BEGIN, this.onBegin, this);
    this.object.off(GEvent.TOUCH_MOVE, this.onMove, this);
    this.object.off(GEvent.TOUCH_END, this.onEnd, this);
  }

  private onBegin(event: GEvent): void {
    const margin = isGlobalPosInCom(this.object, event.pos) ? TOUCH_REACH : 2 * TOUCH_REACH;
    this.holds.set(event.touchId, { button: event.button, margin, last: event.pos.clone() });
    MsgHandler.sendMsg('DO_TOUCH_BEGIN');
    event.captureTouch();
    this.report(event, 'BEGAN', true, false);
  }

  private onMove(event: GEvent): void {
    this.report(event, 'MOVED', this.isInside(event), false);
  }

  private onEnd(event: GEvent): void {
    const isInside = this.isInside(event);
    const hasEnded = isInside && !event.bInterrupted;
    this.report(event, hasEnded ? 'ENDED' : 'CANCELLED', isInside, hasEnded && event.tapped.includes(this.object));
    this.holds.delete(event.touchId);
  }

  private isInside({ touchId, pos }: GEvent): boolean {
    return isGlobalPosInCom(this.object, pos, this.holds.get(touchId)?.margin);
  }

  /** Leaves out a touch that began elsewhere. */
  private report(event: GEvent, name: TouchPhaseName, bInComArea: boolean, bClicked: boolean): void {
    const hold = this.holds.get(event.touchId);
    if (!hold) return;
    const { button, last } = hold;
    const _deltaX = event.pos.x - last.x;
    const _deltaY = event.pos.y - last.y;
    last.set(event.pos);
    this.callback(Object.assign(event, { name, bInComArea, bClicked, _deltaX, _deltaY, button }));
  }
}
