import { type Point, Vec2 } from '../math/Vec2';
import type { Node } from '../Node';
import type { NodeEvent } from '../nodeEvents';
import { screen } from '../screen';

export type TouchPhase = 'start' | 'move' | 'end' | 'cancel';
export type MouseAction = 'down' | 'move' | 'up' | 'wheel';
export type PointerType = `touch-${TouchPhase}` | `mouse-${MouseAction}`;
export type PointerEvents = Record<PointerType, [event: PointerInput]>;

export const ENVENT_TOUCH_NAME = { began: 'began', moved: 'moved', ended: 'ended', cancelled: 'cancelled' } as const;

/** A touch that stays within 20 units is a click. */
export const CLICK_RANGE_SQ = 400;

const toDesignUnits = (pixels: Point) => new Vec2(pixels.x / screen.scale, pixels.y / screen.scale);

/** A touch or a mouse event. Locations are screen pixels from the bottom left; the `ui` ones are design units. */
export class PointerInput implements NodeEvent {
  /** Free for whoever passes the event on; touch handlers write the phase here. */
  name = '';
  /** 0 left, 1 middle, 2 right. */
  button = 0;
  /** Positive when the wheel turns away from the user; a notch is about 120. */
  scrollY = 0;
  bubbles = true;
  propagationStopped = false;
  /** Set by a node's listener to let the nodes underneath have the touch too. */
  preventSwallow = false;
  /** Set by a listener of `input` to keep the event from all nodes. */
  swallowed = false;
  currentTarget: Node | null = null;

  constructor(
    public type: PointerType,
    readonly id: number,
    readonly location: Vec2,
    readonly startLocation = location,
    readonly previousLocation = location,
  ) {}

  get delta(): Vec2 {
    return this.location.clone().subtract(this.previousLocation);
  }

  get uiLocation(): Vec2 {
    return toDesignUnits(this.location);
  }

  get uiStartLocation(): Vec2 {
    return toDesignUnits(this.startLocation);
  }

  isInClickRange(): boolean {
    return Vec2.squaredDistance(this.uiLocation, this.uiStartLocation) <= CLICK_RANGE_SQ;
  }

  isClick(): boolean {
    return (this.type === 'touch-end' || this.type === 'touch-cancel') && this.isInClickRange();
  }

  isLeftMouse(): boolean {
    return this.button === 0;
  }

  isMiddleMouse(): boolean {
    return this.button === 1;
  }

  isRightMouse(): boolean {
    return this.button === 2;
  }
}
