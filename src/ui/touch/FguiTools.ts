/*
 * Static helpers that attach touch, drag and wheel callbacks to UI objects and work out their
 * position, bounds, parentage and opacity. The class keeps no state: a registration lives in the
 * object's own listeners, and touch tracking lives in the TouchHandler it returns. Several methods
 * take a missing or disposed object and then do nothing, while others expect a live one.
 */
import type { Node } from '@/engine/Node';
import { type Tween, type TweenOptions, tween } from '@/engine/tween/Tween';
import { log } from '@/foundation/log';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { GEvent } from '@/toolkit/input/GEvent';
import { getGlobalBoundingBox, isGlobalPosInCom } from '@/toolkit/objects/bounds';
import { UiObject } from '@/toolkit/objects/UiObject';
import { FguiScaleButton } from './FguiScaleButton';
import type { FguiDragEvent } from './FguiTouchEvent';
import { type TouchCallback, TouchHandler } from './TouchHandler';

type MaybeObject = UiObject | null | undefined;

/**
 * Registering and unregistering both walk this table, so a phase added here is also removed again.
 */
const DRAG_PHASES = [
  [GEvent.DRAG_START, 'BEGAN'],
  [GEvent.DRAG_MOVE, 'MOVED'],
  [GEvent.DRAG_END, 'ENDED'],
] as const;

/**
 * As a type guard it lets callers use the object without further null checks. The order matters:
 * the node is read only once the object is known to exist and not be disposed.
 */
const isValid = (object: MaybeObject): object is UiObject => !!object && !object.isDisposed && object.node.isValid;

function isCallback(callback: unknown, operation: string): boolean {
  if (typeof callback !== 'function') log.warn(`FguiTools.${operation} callback not function!`);
  return typeof callback === 'function';
}

/** Touches, drags and geometry of UI objects, for screens. */
export class FguiTools {
  static readonly getGlobalBoundingBox = getGlobalBoundingBox;
  static readonly isGlobalPosInCom = isGlobalPosInCom;

  /** The callback gets each touch that begins on the object, wherever the finger goes. */
  static registerTouchHandler(object: MaybeObject, callback: TouchCallback): TouchHandler | undefined {
    // Callers must expect undefined here. The returned handler is the way to end just this
    // registration, through its `remove`.
    if (!isValid(object) || !isCallback(callback, 'registerTouchHandler')) return undefined;
    return new TouchHandler(object, callback);
  }

  /** Removes all touch listeners of the object, whoever added them. */
  static unregisterTouchHandler(object: MaybeObject): void {
    if (!isValid(object)) return;
    object.off(GEvent.TOUCH_BEGIN);
    object.off(GEvent.TOUCH_MOVE);
    object.off(GEvent.TOUCH_END);
  }

  /**
   * Makes the object touchable and draggable, then adds one listener per phase. Registering again
   * adds a second callback rather than replacing the first, and the closures are not handed back,
   * so they can't be taken off singly.
   */
  static registerDragHandler(object: MaybeObject, callback: (event: FguiDragEvent) => void): void {
    if (!isValid(object) || !isCallback(callback, 'registerDragHandler')) return;
    object.touchable = true;
    object.draggable = true;
    for (const [type, name] of DRAG_PHASES) object.on(type, event => callback(Object.assign(event, { name })));
  }

  static unregisterDragHandler(object: MaybeObject): void {
    if (!isValid(object)) return;
    object.draggable = false;
    for (const [type] of DRAG_PHASES) object.off(type);
  }

  /**
   * A wheel turn has no finger history, so the deltas are fixed at 0 and it never counts as a
   * click. The fields are written onto the event itself.
   */
  static registerMouseWheel(object: UiObject, callback: TouchCallback): void {
    object.on(GEvent.MOUSE_WHEEL, event => {
      const bInComArea = isGlobalPosInCom(object, event.pos);
      const name = 'MOUSE-WHEEL' as const;
      callback(Object.assign(event, { name, bInComArea, bClicked: false, _deltaX: 0, _deltaY: 0, button: 1 }));
    });
  }

  /**
   * The box is measured once, at this call; if the area moves or resizes later, call this again.
   */
  static setDragBoundsTo(object: UiObject, area: UiObject): void {
    object.dragBounds = getGlobalBoundingBox(area);
  }

  /** Visits all objects below a component, each before its own children. */
  static recursionChildren(component: MaybeObject, visit: ((child: UiObject) => void) | undefined): void {
    if (!isValid(component) || !(component instanceof UiComponent) || !visit) return;
    // Walks a copy, so `visit` may remove or dispose children without upsetting the loop. The
    // validity check then skips siblings that an earlier visit disposed.
    for (const child of [...component.children]) {
      if (!isValid(child)) continue;
      visit(child);
      FguiTools.recursionChildren(child, visit);
    }
  }

  static changeParentAndKeepPos(object: MaybeObject, parent: UiComponent | null | undefined): void {
    if (!isValid(object) || !isValid(parent) || !object.parent) return;
    // Must run before `addChild`, while `object.parent` is still the old one. The toolkit's y has
    // the opposite sign to the node's, hence the negation here and again when the position is set.
    const place = object.parent.container.convertToWorldSpace({ x: object.x, y: -object.y });
    parent.addChild(object);
    parent.container.convertToNodeSpace(place, place);
    object.setPosition(place.x, -place.y);
  }

  /** Adds a jump from where the object is now to a tween, or to a new one, and leaves starting it to the caller. */
  static jumpTo(
    steps: Tween<UiObject> | null | undefined,
    object: UiObject,
    seconds: number,
    x: number,
    y: number,
    height: number,
    easing?: TweenOptions<UiObject>['easing'],
  ): Tween<UiObject> {
    const { x: startX, y: startY } = object;
    const onUpdate = (_object: UiObject, ratio: number) => {
      const arc = ratio % 1;
      // The lift is a parabola that peaks halfway: with height 100, ratio 0.5 gives 4 * 100 * 0.5
      // * 0.5 = 100, and ratio 1 gives 0, landing exactly on x, y. Taking the ratio modulo 1 makes
      // an overshoot to 1.1 a small hop of 36 instead of a dip.
      object.setPosition(startX + (x - startX) * ratio, startY + (y - startY) * ratio - 4 * height * arc * (1 - arc));
    };
    // No properties are tweened; `onUpdate` alone moves the object. The start was read when
    // `jumpTo` was called, so earlier steps that move the object don't shift it.
    return (steps ?? tween(object)).to(seconds, {}, { easing, onUpdate });
  }

  static setButtonClickAudioEnabled(object: UiObject, enabled: boolean): void {
    object.node.getComponent(FguiScaleButton)?.setClickAudioEnabled(enabled);
  }

  /** The alpha of the object times that of all its ancestors. */
  static calcRecursiveAlpha(object: UiObject): number {
    // An alpha of 0.5 inside a parent of 0.8 whose own parent has 1 gives 0.4.
    return object.alpha * (object.parent ? FguiTools.calcRecursiveAlpha(object.parent) : 1);
  }

  /** The object that owns a node or its nearest ancestor. */
  static findGObjectParent(node: Node | null | undefined): UiObject | undefined {
    return node ? (UiObject.of(node) ?? FguiTools.findGObjectParent(node.parent)) : undefined;
  }
}
