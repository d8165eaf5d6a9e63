import { Vec2 } from '@/engine/math/Vec2';
import { MsgHandler } from '@/foundation/MsgHandler';
import { GEvent, type TouchPhaseName } from '@/toolkit/input/GEvent';
import { TOUCH_REACH } from '@/toolkit/input/nearMisses';
import { isGlobalPosInCom } from '@/toolkit/objects/bounds';
import type { UiObject } from '@/toolkit/objects/UiObject';
import type { FguiTouchEvent } from './FguiTouchEvent';

/** A touch that moves this far on either axis is no click. */
const CLICK_DISTANCE = 6;

export type TouchCallback = (event: FguiTouchEvent) => void;

/** One registration of a callback for the touches on an object. */
export class TouchHandler {
  private touching = false;
  private button = 0;
  /** A finger that came down beside a small object holds it all the same. */
  private margin = 0;
  private readonly start = new Vec2();
  private readonly last = new Vec2();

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
    this.touching = true;
    this.button = event.button;
    this.start.set(event.pos);
    this.margin = isGlobalPosInCom(this.object, event.pos) ? 0 : 2 * TOUCH_REACH;
    this.last.set(event.pos);
    MsgHandler.sendMsg('DO_TOUCH_BEGIN');
    event.captureTouch();
    this.report(event, 'BEGAN', true, false);
  }

  private onMove(event: GEvent): void {
    this.report(event, 'MOVED', isGlobalPosInCom(this.object, event.pos, this.margin), false);
  }

  private onEnd(event: GEvent): void {
    if (!this.touching) return;
    this.touching = false;
    const { pos } = event;
    const isInside = isGlobalPosInCom(this.object, pos, this.margin);
    const hasEnded = isInside && !event.bInterrupted;
    const isNear = Math.abs(pos.x - this.start.x) < CLICK_DISTANCE && Math.abs(pos.y - this.start.y) < CLICK_DISTANCE;
    this.report(event, hasEnded ? 'ENDED' : 'CANCELLED', isInside, hasEnded && isNear);
  }

  private report(event: GEvent, name: TouchPhaseName, bInComArea: boolean, bClicked: boolean): void {
    const _deltaX = event.pos.x - this.last.x;
    const _deltaY = event.pos.y - this.last.y;
    this.last.set(event.pos);
    this.callback(Object.assign(event, { name, bInComArea, bClicked, _deltaX, _deltaY, button: this.button }));
  }
}
