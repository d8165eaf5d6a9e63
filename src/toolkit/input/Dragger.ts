/*
 * Follows one touch from its beginning to its end and moves the object with it. Moves count as a
 * drag once the finger has gone far enough and the input processor grants the touch; from then on
 * each one shifts the object, within its drag bounds if it has them, and is announced by an event.
 */
import { clamp } from '@/engine/math/scalar';
import { Vec2 } from '@/engine/math/Vec2';
import type { UiObject } from '../objects/UiObject';
import { GEvent } from './GEvent';

/** A finger must move this far before it drags rather than taps. */
const DRAG_DISTANCE = 10;

/** Lets an object follow the finger that took hold of it, for as long as it is `draggable`. */
export class Dragger {
  private touchId: number | undefined;
  private dragging = false;
  private readonly start = new Vec2();
  /** From the finger to the object's position, in the root's coordinates. */
  private readonly reach = new Vec2();
  private readonly point = new Vec2();

  constructor(private readonly object: UiObject) {}

  listen(): void {
    this.object.on(GEvent.TOUCH_BEGIN, this.onBegin, this);
    this.object.on(GEvent.TOUCH_MOVE, this.onMove, this);
    this.object.on(GEvent.TOUCH_END, this.onEnd, this);
  }

  private onBegin(event: GEvent): void {
    if (!this.object.draggable) return;
    this.touchId = event.touchId;
    this.dragging = false;
    this.start.set(event.pos.x, event.pos.y);
    // Keeps the grip: an object at x 100 taken at 130 has a reach of -30, so a finger at 200 puts
    // it at 170.
    this.object.localToGlobal(0, 0, this.reach).subtract(event.pos);
    event.captureTouch();
  }

  private onMove(event: GEvent): void {
    // Turning draggable off in the middle of a drag stops the movement, yet onEnd still emits
    // DRAG_END.
    if (event.touchId !== this.touchId || !this.object.draggable) return;
    if (!this.dragging) {
      if (Vec2.distance(event.pos, this.start) < DRAG_DISTANCE) return;
      // After a refusal dragging stays false, so the next move asks again.
      if (!event._processor?.claimTouch(event.touchId)) return;
      this.dragging = true;
      this.object.node.emit(GEvent.DRAG_START, event);
    }
    this.moveTo(event.pos.x + this.reach.x, event.pos.y + this.reach.y);
    this.object.node.emit(GEvent.DRAG_MOVE, event);
  }

  private onEnd(event: GEvent): void {
    if (event.touchId !== this.touchId) return;
    this.touchId = undefined;
    if (this.dragging) this.object.node.emit(GEvent.DRAG_END, event);
  }

  private moveTo(globalX: number, globalY: number): void {
    const { object, point } = this;
    const { parent, dragBounds, width, height } = object;
    if (!parent) return;
    point.set(globalX, globalY);
    if (dragBounds) {
      const left = dragBounds.x + width * object.anchorX;
      const top = dragBounds.y + height * object.anchorY;
      // The bounds hold the whole object, whatever its anchor: width 100, anchor 0.5 and bounds
      // from 0 to 300 allow 50 to 250. One wider than its bounds stays at their left edge.
      point.x = clamp(globalX, left, Math.max(left, left + dragBounds.width - width));
      point.y = clamp(globalY, top, Math.max(top, top + dragBounds.height - height));
    }
    // Both points are taken into the parent's coordinates, and only their difference is added to
    // the position, so a scaled parent does not distort the step.
    const now = object.localToGlobal();
    parent.globalToLocal(now.x, now.y, now);
    parent.globalToLocal(point.x, point.y, point);
    object.setPosition(object.x + point.x - now.x, object.y + point.y - now.y);
  }
}
