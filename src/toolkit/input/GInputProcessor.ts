/*
 * Each raw touch or mouse event updates a reused TouchState record, and from that record a pooled
 * GEvent is filled, dispatched on UI nodes and given back. A touch begin picks the target and
 * fixes the chain of pressed objects; moves go to the monitors and the root; an end sends
 * TOUCH_END, then perhaps CLICK, and frees the record. Roll-over state is brought up to date along
 * the way. A touch that comes too soon after another change of view is marked idle and goes to the
 * root alone. The scratch vector and the two roll chains are shared by all touches.
 */
import { Camera } from '@/engine/Camera';
import { Component } from '@/engine/Component';
import { director } from '@/engine/director';
import { input } from '@/engine/input/input';
import type { PointerInput, PointerType } from '@/engine/input/PointerInput';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { screen } from '@/engine/screen';
import { world } from '@/engine/world';
import type { UiObject } from '../objects/UiObject';
import { ownerOf } from '../stage';
import { GRichTextField } from '../text/GRichTextField';
import { appearanceOf, isPlayed, isSeen } from './Appearance';
import { GEvent, type PointerEventName } from './GEvent';
import { findTarget } from './nearMisses';
import { QuickTaps } from './QuickTaps';
import { NO_TOUCH, TouchState } from './TouchState';

/**
 * The mouse uses the record with id 0, so a raw input whose id is 0 lands in the same record.
 */
const MOUSE_ID = 0;
const MOUSE_DEAD_ZONE = 1;

/**
 * Clearing `propagationStopped` lets one event be sent several times: a listener that stops it on
 * one object does not silence the next dispatch. The type is read from the event, so set it
 * beforehand.
 */
function dispatch(object: UiObject, event: GEvent, bubbles: boolean): void {
  event.bubbles = bubbles;
  event.propagationStopped = false;
  object.node.dispatchEvent(event.type, event);
}

/** Turns the engine's raw touches and mouse events into the events of UI objects. It sits on the root's node. */
export class GInputProcessor extends Component {
  /** Sees every touch begin before its target does. */
  captureCallback: ((event: GEvent) => void) | undefined;
  /**
   * Records are never removed. A freed one has the id NO_TOUCH and waits for reuse, so lookups for
   * live touches must skip it.
   */
  private readonly touches: TouchState[] = [];
  private readonly quickTaps = new QuickTaps();
  private readonly rollOutChain: UiObject[] = [];
  private readonly rollOverChain: UiObject[] = [];
  /**
   * Scratch result of `toUiPosition`; the next call overwrites it, so copy the numbers out at
   * once.
   */
  private readonly point = new Vec2();
  /**
   * The methods are not bound here. `input.on` and `input.off` get `this` separately, and both
   * must be given the same function and context.
   */
  private readonly handlers: [PointerType, (raw: PointerInput) => void][] = [
    ['touch-start', this.onTouchBegin],
    ['touch-move', this.onTouchMove],
    ['touch-end', this.onTouchEnd],
    ['touch-cancel', this.onTouchCancel],
    ['mouse-down', this.onMouseButton],
    ['mouse-up', this.onMouseButton],
    ['mouse-move', this.onMouseMove],
    ['mouse-wheel', this.onMouseWheel],
  ];

  override onEnable(): void {
    for (const [type, handler] of this.handlers) {
      // The wheel flag is read only here, so changing it takes effect at the next enable.
      if (type !== 'mouse-wheel' || GEvent.EnableMouseWheelEvent) input.on(type, handler, this);
    }
  }

  override onDisable(): void {
    for (const [type, handler] of this.handlers) input.off(type, handler, this);
  }

  getAllTouches(ids: number[] = []): number[] {
    for (const { touchId } of this.touches) {
      if (touchId !== NO_TOUCH) ids.push(touchId);
    }
    return ids;
  }

  /**
   * Without an id the first live touch answers. The result is the record's own vector, which later
   * input moves, so copy it to keep it.
   */
  getTouchPosition(touchId = NO_TOUCH): Readonly<Vec2> {
    const isWanted = (touch: TouchState) => touchId === NO_TOUCH || touch.touchId === touchId;
    return this.touches.find(touch => touch.touchId !== NO_TOUCH && isWanted(touch))?.pos ?? new Vec2();
  }

  getTouchTarget(): UiObject | undefined {
    return this.touches.find(touch => touch.touchId !== NO_TOUCH)?.target;
  }

  addTouchMonitor(touchId: number, object: UiObject): void {
    const touch = this.findInfo(touchId);
    // Only a touch that has begun can be monitored, not a hovering mouse, and an object is listed
    // once, so it hears each move once.
    if (touch?.began && !touch.touchMonitors.includes(object)) touch.touchMonitors.push(object);
  }

  removeTouchMonitor(object: UiObject): void {
    for (const { touchMonitors } of this.touches) {
      const index = touchMonitors.indexOf(object);
      if (index >= 0) touchMonitors.splice(index, 1);
    }
  }

  /** Whether a touch that began at this point now would act, rather than come before its target has been seen. */
  isAwaited(point: Point, target = findTarget(this.owner, point)): boolean {
    if (isPlayed(target)) return true;
    // Say a tap on a button opens a panel over it. A quick second tap there finds the earlier one,
    // which is not for the panel, and the button is no longer met at the earlier place, so the
    // touch is not awaited.
    const earlier = this.quickTaps.find(point);
    // A neighbour may be tapped soon after, as long as what was tapped first is still there.
    const isFresh = !earlier || earlier.isFor(target) || earlier.isFor(findTarget(this.owner, earlier.place));
    return isFresh && isSeen(target);
  }

  cancelClick(touchId: number): void {
    const touch = this.findInfo(touchId);
    // The flag holds until the next `begin()`. It makes `isTap` false, which suppresses both the
    // click and the `tapped` list of the end event.
    if (touch) touch.clickCancelled = true;
  }

  /** Takes a touch for scrolling or dragging, so that it clicks nothing. False when somebody else was first. */
  claimTouch(touchId: number): boolean {
    const touch = this.findInfo(touchId);
    if (!touch || touch.claimed) return false;
    touch.claimed = true;
    touch.clickCancelled = true;
    return true;
  }

  /** Raises a whole tap on an object without a finger. */
  simulateClick(object: UiObject): void {
    // This record never joins `touches`, so lookups by id cannot find it. Target and position must
    // be set before `begin()`, which copies the position and collects the target's ancestors.
    const touch = new TouchState();
    touch.clickCount = 1;
    touch.button = 0;
    touch.target = object;
    object.localToGlobal(0, 0, touch.pos);
    touch.begin();
    const event = this.getEvent(touch, object, GEvent.TOUCH_BEGIN);
    // Without a processor nobody can capture, stop or claim a real touch through this event.
    event._processor = undefined;
    event.tapped = touch.downTargets;
    this.captureCallback?.(event);
    // One event serves all three types in the order of a real tap, after the capture callback has
    // seen it as a begin.
    for (const type of [GEvent.TOUCH_BEGIN, GEvent.TOUCH_END, GEvent.CLICK] as const) {
      event.type = type;
      dispatch(object, event, true);
    }
    GEvent.fgui_returnEvent(event);
  }

  private get owner(): UiObject {
    const owner = ownerOf(this.node);
    if (!owner) throw new Error('The input processor belongs on the node of the UI root.');
    return owner;
  }

  private onTouchBegin(raw: PointerInput): void {
    const touch = this.updateInfo(raw.id, raw);
    // `updateInfo` has set the target by a plain hit test; here it is replaced by one that also
    // reaches small targets close by.
    const met = findTarget(this.owner, touch.pos) ?? this.owner;
    // Ask this before `join`, which may record a tap for this very target. The target would then
    // match its own record and always count as fresh.
    touch.isIdle = !this.isAwaited(touch.pos, met);
    touch.tap = this.quickTaps.join(touch.pos, met, touch.isIdle);
    const target = touch.isIdle ? this.owner : met;
    touch.target = target;
    touch.begin();
    // Judged by what was met, not by the final target, so an idle touch on an object is marked as
    // swallowed too.
    raw.swallowed = met !== this.owner;

    const event = this.getEvent(touch, target, GEvent.TOUCH_BEGIN);
    this.captureCallback?.(event);
    dispatch(target, event, true);
    GEvent.fgui_returnEvent(event);
    this.handleRollOver(touch, target);
  }

  private onTouchMove(raw: PointerInput): void {
    const touch = this.updateInfo(raw.id, raw);
    this.handleRollOver(touch, touch.target);
    // A mouse that moves without a press gets roll events but no TOUCH_MOVE.
    if (!touch.began) return;

    const { owner } = this;
    const event = this.getEvent(touch, touch.target ?? owner, GEvent.TOUCH_MOVE);
    for (const monitor of touch.touchMonitors) {
      if (monitor.node.activeInHierarchy) dispatch(monitor, event, false);
    }
    // The root hears every move of a begun touch, but just once, even if it is a monitor as well.
    if (!touch.touchMonitors.includes(owner)) dispatch(owner, event, false);
    GEvent.fgui_returnEvent(event);
  }

  private onTouchEnd(raw: PointerInput): void {
    const touch = this.updateInfo(raw.id, raw);
    // Counted before the end event is filled, so that the event carries the number. Ends at 10.0,
    // 10.3 and 10.6 seconds on one record give 1, 2 and 1, because a count of 2 starts over.
    touch.countClick(world.clock.elapsed() / 1000);
    // The pause for quick taps thus runs from the lift of the finger, not from its press.
    if (touch.tap) touch.tap.lastFrame = director.totalFrames;
    // Decided before any listener runs, so that what the end event itself changes on the stage
    // does not count as covering.
    const isCovered = this.isCovered(touch);
    this.sendEnd(touch, isCovered);

    // Looked up after the end event, so its listeners can still cancel or claim the touch.
    // `free()` must come last, as it clears the pressed objects.
    const clicked = isCovered ? undefined : touch.findClickTarget();
    if (clicked) this.send(touch, clicked, GEvent.CLICK, true);
    // On mobile nothing stays under a lifted finger, so everything is rolled out. Elsewhere the
    // clicked object stays rolled over.
    this.handleRollOver(touch, world.platform.isMobile ? undefined : clicked);
    touch.free();
  }

  /** Something else has come into view where the finger went down. */
  private isCovered({ began, isIdle, downPos, downTargets, tap }: TouchState): boolean {
    if (!began || isIdle) return false;
    // For a touch that is not idle, the tap holds the look its target had at the begin, since
    // `join` continues a known tap only if the looks match. A difference means the target has
    // changed since.
    if (appearanceOf(downTargets[0]) !== tap?.appearance) return true;
    const met = appearanceOf(findTarget(this.owner, downPos));
    // A pressed button shrinks, and may bare the panel on which it stands.
    return met !== tap?.appearance && !downTargets.some(({ appearance }) => appearance && appearance === met);
  }

  /**
   * A cancelled touch ends as interrupted, clicks nothing and does not count towards a double
   * click.
   */
  private onTouchCancel(raw: PointerInput): void {
    const touch = this.updateInfo(raw.id, raw);
    this.sendEnd(touch, true);
    this.handleRollOver(touch, undefined);
    touch.free();
  }

  private sendEnd(touch: TouchState, isInterrupted: boolean): void {
    // This is the object under the finger at the end, which may differ from the one pressed.
    const target = touch.target ?? this.owner;
    const event = this.getEvent(touch, target, GEvent.TOUCH_END);
    event.bInterrupted = isInterrupted;
    if (touch.isTap) event.tapped = touch.downTargets;
    // The target and its ancestors hear the end as it bubbles.
    for (const monitor of touch.touchMonitors) {
      if (monitor.node.activeInHierarchy && !target.node.isChildOf(monitor.node)) dispatch(monitor, event, false);
    }
    // Monitoring lasts for one touch; `free()` does not empty this list.
    touch.touchMonitors.length = 0;

    if (target instanceof GRichTextField && !isInterrupted) target.handleTouchEnd(touch.pos);
    dispatch(target, event, true);
    GEvent.fgui_returnEvent(event);
  }

  private onMouseButton(raw: PointerInput): void {
    this.getInfo(MOUSE_ID).button = raw.button;
  }

  private onMouseMove(raw: PointerInput): void {
    // Ignored moves leave the stored position alone, so slow motion adds up: from x = 100, moves
    // to 100.4 and 100.8 are dropped, and 101.1 passes.
    const last = this.findInfo(MOUSE_ID)?.pos;
    const { x, y } = this.toUiPosition(raw.location);
    if (last && Math.abs(x - last.x) < MOUSE_DEAD_ZONE && Math.abs(y - last.y) < MOUSE_DEAD_ZONE) return;
    this.onTouchMove(raw);
  }

  private onMouseWheel(raw: PointerInput): void {
    const touch = this.updateInfo(MOUSE_ID, raw);
    touch.mouseWheelDelta = raw.scrollY;
    this.send(touch, touch.target ?? this.owner, GEvent.MOUSE_WHEEL, true);
  }

  private handleRollOver(touch: TouchState, target: UiObject | undefined): void {
    if (touch.lastRollOver === target) return;
    const { rollOutChain, rollOverChain } = this;
    for (let object = touch.lastRollOver; object; object = object.parent) rollOutChain.push(object);
    for (let object = target; object; object = object.parent) {
      // Going from button A to button B in panel P under root R, the out chain is A, P, R. B is
      // new, then P is found at index 1, which cuts the out chain to A. So A rolls out, B rolls
      // over, and P and R hear nothing.
      const shared = rollOutChain.indexOf(object);
      if (shared >= 0) {
        rollOutChain.length = shared;
        break;
      }
      rollOverChain.push(object);
    }
    touch.lastRollOver = target;
    this.sendAlong(touch, rollOutChain, GEvent.ROLL_OUT);
    this.sendAlong(touch, rollOverChain, GEvent.ROLL_OVER);
  }

  /** Empties the chain. */
  private sendAlong(touch: TouchState, chain: UiObject[], type: PointerEventName): void {
    // Inactive objects are taken off the chain too, only without an event, so the shared array is
    // empty for the next use.
    for (let object = chain.shift(); object; object = chain.shift()) {
      if (object.node.activeInHierarchy) this.send(touch, object, type, false);
    }
  }

  private send(touch: TouchState, object: UiObject, type: PointerEventName, bubbles: boolean): void {
    const event = this.getEvent(touch, object, type);
    dispatch(object, event, bubbles);
    GEvent.fgui_returnEvent(event);
  }

  /**
   * Borrows an event and copies the touch's present values into it. The caller must return it
   * after the last dispatch.
   */
  private getEvent(touch: TouchState, initiator: UiObject, type: PointerEventName): GEvent {
    const event = GEvent.fgui_borrowEvent(type, true);
    event.initiator = initiator;
    event.pos.set(touch.pos.x, touch.pos.y);
    event.originScreenPos.set(touch.originScreenPos.x, touch.originScreenPos.y);
    event.touchId = touch.touchId;
    event.clickCount = touch.clickCount;
    event.button = touch.button;
    event.mouseWheelDelta = touch.mouseWheelDelta;
    event._processor = this;
    return event;
  }

  private toUiPosition(location: Point): Vec2 {
    const { point } = this;
    // Without a camera, or when it gives no result, the screen scale is used. Then y is flipped:
    // at scale 2 and a root height of 1000, a raw y of 600 becomes 300, then 700.
    if (!Camera.of(this.node)?.screenToWorld(location, point)) {
      point.set(location.x / screen.scale, location.y / screen.scale);
    }
    point.y = this.owner.height - point.y;
    return point;
  }

  private updateInfo(touchId: number, raw: PointerInput): TouchState {
    const { x, y } = this.toUiPosition(raw.location);
    const touch = this.getInfo(touchId);
    touch.pos.set(x, y);
    touch.originScreenPos.set(raw.location.x, raw.location.y);
    // An idle touch keeps the root as its target until it is freed, whatever lies under the
    // finger.
    touch.target = (touch.isIdle ? undefined : this.owner.hitTest(x, y)) ?? this.owner;
    touch.button = raw.button;
    return touch;
  }

  private findInfo(touchId: number): TouchState | undefined {
    return this.touches.find(touch => touch.touchId === touchId);
  }

  /** The record of a touch; a new touch takes the last free one. */
  private getInfo(touchId: number): TouchState {
    // A freed record keeps its click count and last click time, so a second tap that reuses it can
    // become a double click even under a new id.
    let touch = this.findInfo(touchId) ?? this.touches.findLast(other => other.touchId === NO_TOUCH);
    if (!touch) {
      touch = new TouchState();
      this.touches.push(touch);
    }
    touch.touchId = touchId;
    return touch;
  }
}
