/*
 * Keeps one ScrollAxis for each direction and turns touches, the wheel and calls from code into
 * positions on them. After a change of position, #show places the owner's container and reports
 * the scroll. Anything that goes on over time needs the pane in stage.ticking: while a finger
 * holds it, tick only measures the speed, and after the release it lets both axes glide until they
 * rest. The grip marks the one touch that is being followed.
 */
import { clamp } from '@/engine/math/scalar';
import { Vec2 } from '@/engine/math/Vec2';
import { GEvent } from '../input/GEvent';
import type { ScrollDirection } from '../packageData';
import { stage, type Ticking } from '../stage';
import { ScrollAxis } from './ScrollAxis';
import type { UiComponent } from './UiComponent';

/** A finger must move this far before it scrolls rather than taps. */
export const SCROLL_DISTANCE = 24;
/**
 * Measured on the stretched content: at a stretch of 0.4, the drag must aim more than 100 beyond
 * the end.
 */
const PULL_DISTANCE = 40;
/** A touch that stops a glide faster than this is not meant as a tap. */
const CATCHING_SPEED = 300;
const WHEEL_STEP = 90;

interface Grip {
  touchId: number;
  /** Where the finger was, in the owner's coordinates, and the position at that time. */
  x: number;
  y: number;
  posX: number;
  posY: number;
  /**
   * Until this is true the touch may still become a tap, and the content stays where it is.
   */
  dragging: boolean;
}

/** Moves a component's children behind its view: by finger, with a glide and a bounce, by wheel, and by code. */
export class ScrollPane implements Ticking {
  /**
   * When off, new touches are ignored; the wheel and code still scroll.
   */
  touchEffect = true;
  #contentWidth = 0;
  #contentHeight = 0;
  readonly #across: ScrollAxis;
  readonly #down: ScrollAxis;
  #grip: Grip | undefined;
  readonly #finger = new Vec2();
  readonly #lastTick = new Vec2();

  constructor(
    readonly owner: UiComponent,
    direction: ScrollDirection,
  ) {
    // Any direction but the two single ones enables both axes.
    this.#across = new ScrollAxis(direction !== 'vertical');
    this.#down = new ScrollAxis(direction !== 'horizontal');
    owner.on(GEvent.TOUCH_BEGIN, event => this.#onTouchBegin(event));
    owner.on(GEvent.TOUCH_MOVE, event => this.#onTouchMove(event));
    owner.on(GEvent.TOUCH_END, event => this.#onTouchEnd(event));
    if (GEvent.EnableMouseWheelEvent) owner.on(GEvent.MOUSE_WHEEL, event => this.#onWheel(event));
  }

  get contentWidth(): number {
    return this.#contentWidth;
  }

  get contentHeight(): number {
    return this.#contentHeight;
  }

  get posX(): number {
    return this.#across.position;
  }

  set posX(x: number) {
    this.scrollTo(x, this.posY);
  }

  get posY(): number {
    return this.#down.position;
  }

  set posY(y: number) {
    this.scrollTo(this.posX, y);
  }

  get percX(): number {
    // Clamped, so that a pull beyond an end still gives a share from 0 to 1.
    return this.#across.limit > 0 ? this.#across.clamp(this.posX) / this.#across.limit : 0;
  }

  set percX(share: number) {
    this.posX = share * this.#across.limit;
  }

  get percY(): number {
    return this.#down.limit > 0 ? this.#down.clamp(this.posY) / this.#down.limit : 0;
  }

  set percY(share: number) {
    this.posY = share * this.#down.limit;
  }

  scrollTop(animate = false): void {
    this.scrollTo(this.posX, 0, animate);
  }

  scrollTo(x: number, y: number, animate = false): void {
    this.#across.moveTo(x, animate);
    this.#down.moveTo(y, animate);
    if (animate) stage.ticking.add(this);
    this.#show();
  }

  setContentSize(width: number, height: number): void {
    this.#contentWidth = width;
    this.#contentHeight = height;
    // Content 1000 wide in a view of 300 can scroll by 700; content smaller than the view, not at
    // all.
    this.#across.limit = Math.max(0, width - this.owner.width);
    this.#down.limit = Math.max(0, height - this.owner.height);
    const isOutside = this.#across.overshoot !== 0 || this.#down.overshoot !== 0;
    // While it moves, being outside is the bounce.
    if (isOutside && !stage.ticking.has(this)) this.scrollTo(this.posX, this.posY);
  }

  /** Lets go of the finger and comes to rest at once. */
  cancel(): void {
    this.#grip = undefined;
    // Jumps to the goal of a running animation, or else back inside the ends. No SCROLL_END is
    // sent.
    if (stage.ticking.delete(this)) this.scrollTo(this.#across.goal ?? this.posX, this.#down.goal ?? this.posY);
  }

  tick(seconds: number): void {
    if (this.#grip) {
      // Without time passed, the division would give no usable speed.
      if (seconds > 0) this.#measureSpeed(seconds);
      return;
    }
    this.#across.glide(seconds);
    this.#down.glide(seconds);
    this.#show();
    if (this.#across.isMoving || this.#down.isMoving) return;
    stage.ticking.delete(this);
    this.owner.node.emit(GEvent.SCROLL_END, this);
  }

  #measureSpeed(seconds: number): void {
    // The mean of the old speed and the newest one: from rest, 10 in 0.02 seconds gives 250. A
    // finger that stops halves it with each tick, so a pause before letting go takes the glide
    // away.
    this.#across.speed = (this.#across.speed + (this.posX - this.#lastTick.x) / seconds) / 2;
    this.#down.speed = (this.#down.speed + (this.posY - this.#lastTick.y) / seconds) / 2;
    this.#lastTick.set(this.posX, this.posY);
  }

  #show(): void {
    this.owner.placeContainer();
    this.owner.node.emit(GEvent.SCROLL, this);
  }

  #onTouchBegin(event: GEvent): void {
    // A second finger is ignored while the first holds the content.
    if (!this.touchEffect || this.#grip) return;
    // Must come before the halts, which set the speed to 0.
    if (Math.hypot(this.#across.speed, this.#down.speed) > CATCHING_SPEED) event._processor?.cancelClick(event.touchId);
    this.#across.halt();
    this.#down.halt();
    const { x, y } = this.owner.globalToLocal(event.pos.x, event.pos.y, this.#finger);
    this.#grip = { touchId: event.touchId, x, y, posX: this.posX, posY: this.posY, dragging: false };
    this.#lastTick.set(this.posX, this.posY);
    event.captureTouch();
  }

  #onTouchMove(event: GEvent): void {
    const grip = this.#grip;
    // Also returns when there is no grip at all.
    if (grip?.touchId !== event.touchId) return;
    const { x, y } = this.owner.globalToLocal(event.pos.x, event.pos.y, this.#finger);
    if (!grip.dragging) {
      if (!this.#wants(Math.abs(x - grip.x), Math.abs(y - grip.y))) return;
      // Of nested panes the innermost that wants the touch has it.
      if (!event._processor?.claimTouch(event.touchId)) return;
      grip.dragging = true;
      stage.ticking.add(this);
    }
    // It would start with a jerk if it made up that whole way at once.
    const share = clamp(1.5 - SCROLL_DISTANCE / Math.hypot(x - grip.x, y - grip.y), 0.5, 1);
    // At a distance of 24 the share is 0.5, so the content has moved 12; from 48 on it is 1 and
    // the content has caught up with the finger. Moving the finger left or up raises the position.
    this.#across.dragTo(grip.posX + share * (grip.x - x));
    this.#down.dragTo(grip.posY + share * (grip.y - y));
    this.#show();
  }

  #wants(across: number, down: number): boolean {
    if (Math.max(across, down) < SCROLL_DISTANCE) return false;
    // The stronger direction decides alone. A mostly sideways move over a pane that only scrolls
    // down is not claimed, which leaves it to others.
    return across > down ? this.#across.canScroll : this.#down.canScroll;
  }

  #onTouchEnd(event: GEvent): void {
    if (this.#grip?.touchId !== event.touchId) return;
    // From here on tick glides instead of measuring, with the speed measured last.
    this.#grip = undefined;
    // Negative before the start, positive beyond the end; both axes are added up.
    const pull = this.#across.overshoot + this.#down.overshoot;
    if (pull < -PULL_DISTANCE) this.owner.node.emit(GEvent.PULL_DOWN_RELEASE, this);
    if (pull > PULL_DISTANCE) this.owner.node.emit(GEvent.PULL_UP_RELEASE, this);
  }

  #onWheel(event: GEvent): void {
    // The wheel moves the vertical axis if that can scroll, otherwise the horizontal one.
    const axis = this.#down.canScroll ? this.#down : this.#across;
    if (!axis.canScroll || this.#grip) return;
    // Counts from the goal, so quick steps add up: a second one during the way to 90 aims at 180.
    // moveTo keeps the goal inside the ends.
    axis.moveTo((axis.goal ?? axis.position) - Math.sign(event.mouseWheelDelta) * WHEEL_STEP, true);
    stage.ticking.add(this);
  }
}
