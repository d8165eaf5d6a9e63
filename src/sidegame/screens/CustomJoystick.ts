/*
 * Turns touches and held keys into one steering state: a direction with y up and a speed from 0 to
 * 1. Both inputs write the same fields, and publish copies them into StageConfig.joystick, so the
 * latest event of either kind wins. A landing finger only places the stick; the first move sets a
 * direction, and lifting the finger clears it.
 */
import { input, type KeyInput } from '@/engine/input/input';
import { Vec2 } from '@/engine/math/Vec2';
import { angle } from '@/foundation/helpers/geometry';
import { restJoystick, StageConfig } from '@/sidegame/StageConfig';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { GEvent } from '@/toolkit/input/GEvent';
import { Controller } from '@/toolkit/motion/Controller';
import { UiImage } from '@/toolkit/objects/UiImage';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';

/**
 * Scratch space for the touch handlers. Each event overwrites it, so nothing may keep a reference
 * to it.
 */
const finger = new Vec2();

/** Steers the player's hero: a stick whose centre jumps under the finger, or the keys W, A, S and D. */
export class CustomJoystick extends defineView(CustomComponentBase, 'ui://secondaryGame/CustomJoystick', () => ({
  CC_joystick_bg: UiImage,
  CC_bar_center: UiComponent,
  CC_joystick_bar: UiImage,
  CC_ctrl_touch: Controller,
})) {
  /** The unit direction, y up. */
  private readonly direction = new Vec2();
  /**
   * How far the knob is from the centre, never more than maxRadius.
   */
  private curRadius = 0;
  private maxRadius = 1;
  private isWorking = false;
  /** The finger that holds the stick: the last one to land. */
  private touchId: number | null = null;
  private readonly heldKeys = new Set<string>();
  /** Where the layout has the stick, from the lower left corner. */
  private readonly home = new Vec2();

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.maxRadius = Math.round(this.joystick_bg.width / 2);
    // Layout y grows downward, so height minus y is the distance from the lower edge. A stick at y
    // 800 in a height of 1000 is 200 up, and returnHome puts it at y 1000 once the height is 1200.
    this.home.set(this.bar_center.x, this.height - this.bar_center.y);
    this.takesTouchesAtOnce = true;
    this.on(GEvent.SIZE_CHANGED, this.returnHome, this);
    this.on(GEvent.TOUCH_BEGIN, this.onTouchStart, this);
    this.on(GEvent.TOUCH_MOVE, this.onTouchMove, this);
    this.on(GEvent.TOUCH_END, this.onTouchEnd, this);
    input.on('key-down', this.onKeyDown, this);
    input.on('key-up', this.onKeyUp, this);
  }

  override onDestroy(): void {
    super.onDestroy();
    // The input object is shared and outlives this view, so its listeners have to be taken off by
    // hand.
    input.off('key-down', this.onKeyDown, this);
    input.off('key-up', this.onKeyUp, this);
    restJoystick();
  }

  /** The stick rests where a finger has left it, which may lie outside a window of another size. */
  private returnHome(): void {
    if (this.touchId === null) this.bar_center.setPosition(this.home.x, this.height - this.home.y);
  }

  private onTouchStart(event: GEvent): void {
    event.captureTouch();
    this.touchId = event.touchId;
    this.isWorking = true;
    this.globalToLocal(event.pos.x, event.pos.y, finger);
    this.bar_center.setPosition(finger.x, finger.y);
    this.showKnob(0, 0);
    this.ctrl_touch.selectedIndex = 1;
    ViewManager.triggerViewEvent(this, 'touch', 'start');
  }

  private onTouchMove(event: GEvent): void {
    if (event.touchId !== this.touchId || !this.isWorking) return;
    const center = this.bar_center;
    this.globalToLocal(event.pos.x, event.pos.y, finger);
    // The vertical difference is reversed to make up positive. A finger 30 to the right and 40
    // above the centre gives (30, 40), length 50; with a maxRadius of 100 that becomes direction
    // (0.6, 0.8) and speed 0.5.
    this.direction.set(finger.x - center.x, center.y - finger.y);
    // The length has to be read before normalize reduces it to 1.
    this.curRadius = Math.min(this.direction.length(), this.maxRadius);
    this.direction.normalize();
    // Brings a negative angle into the range from 0 up to 360: -90 becomes 270.
    this.showKnob(this.curRadius, (angle(center.x, center.y, finger.x, finger.y) + 360) % 360);
    this.publish();
  }

  /** Also when the system takes the touch away. */
  private onTouchEnd(event: GEvent): void {
    if (event.touchId !== this.touchId) return;
    this.touchId = null;
    this.isWorking = false;
    this.direction.set(0, 0);
    this.curRadius = 0;
    this.showKnob(0, 0);
    this.publish();
    this.ctrl_touch.selectedIndex = 0;
    // touchId is already null here, without which returnHome would do nothing.
    if (this.bar_center.x > this.width || this.bar_center.y > this.height) this.returnHome();
  }

  private onKeyDown({ key }: KeyInput): void {
    this.heldKeys.add(key);
    this.steerByKeys();
  }

  private onKeyUp({ key }: KeyInput): void {
    this.heldKeys.delete(key);
    this.steerByKeys();
  }

  /** A wins over D, and W over S. */
  private steerByKeys(): void {
    const held = this.heldKeys;
    const x = held.has('KEY_A') ? -1 : Number(held.has('KEY_D'));
    // Subtracting from 0 gives a plain 0 while S is up, where a minus sign would give -0.
    const y = held.has('KEY_W') ? 1 : 0 - Number(held.has('KEY_S'));
    // Normalizing keeps a diagonal from being faster: A with W gives about (-0.71, 0.71), not (-1,
    // 1).
    this.direction.set(x, y).normalize();
    this.isWorking = x !== 0 || y !== 0;
    // Keys know no half speed. The speed stays 1 even after the last key is released, so readers
    // must look at work first.
    this.curRadius = this.maxRadius;
    this.publish();
  }

  private showKnob(radius: number, degrees: number): void {
    // The knob only slides along its parent's x axis; turning the parent carries it round towards
    // the finger.
    this.joystick_bar.setPosition(radius, 0);
    this.bar_center.rotation = degrees;
  }

  private publish(): void {
    const { joystick } = StageConfig;
    joystick.work = this.isWorking;
    joystick.x = this.direction.x;
    joystick.y = this.direction.y;
    joystick.speed = this.curRadius / this.maxRadius;
  }
}
