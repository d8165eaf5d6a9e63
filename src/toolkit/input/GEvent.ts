import { Vec2 } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import type { NodeEvent } from '@/engine/nodeEvents';
import type { ScrollPane } from '../components/ScrollPane';
import type { UiObject } from '../objects/UiObject';
import { ownerOf } from '../stage';
import type { GInputProcessor } from './GInputProcessor';

export type PointerEventName =
  `fui_${'touch_begin' | 'touch_move' | 'touch_end' | 'click' | 'roll_over' | 'roll_out' | 'mouse_wheel'}`;
type DragEventName = `fui_${'drag_start' | 'drag_move' | 'drag_end'}`;
type ObjectEventName =
  | `fui_${'display' | 'undisplay' | 'gear_stop' | 'status_changed' | 'xy_changed' | 'size_changed' | 'size_delay_change' | 'drop'}`
  | 'title-changed';
type ScrollEventName = `fui_${'scroll' | 'scroll_end' | 'pull_down_release' | 'pull_up_release'}`;

declare module '@/engine/nodeEvents' {
  interface NodeEvents
    extends Record<PointerEventName | DragEventName, [event: GEvent]>,
      Record<ObjectEventName, [object: UiObject]>,
      Record<ScrollEventName, [pane: ScrollPane]> {
    fui_text_link: [link: string];
    fui_click_item: [cell: UiObject, event: GEvent];
  }
}

export type TouchPhaseName = 'BEGAN' | 'MOVED' | 'ENDED' | 'CANCELLED' | 'MOUSE-WHEEL';

const pool: GEvent[] = [];

/** An event of a UI object. Events are pooled: copy what you need of one before its listener returns. */
export class GEvent implements NodeEvent {
  static readonly TOUCH_BEGIN = 'fui_touch_begin';
  static readonly TOUCH_MOVE = 'fui_touch_move';
  static readonly TOUCH_END = 'fui_touch_end';
  static readonly CLICK = 'fui_click';
  static readonly ROLL_OVER = 'fui_roll_over';
  static readonly ROLL_OUT = 'fui_roll_out';
  static readonly MOUSE_WHEEL = 'fui_mouse_wheel';
  static readonly DISPLAY = 'fui_display';
  static readonly UNDISPLAY = 'fui_undisplay';
  static readonly GEAR_STOP = 'fui_gear_stop';
  static readonly LINK = 'fui_text_link';
  static readonly Submit = 'editing-return';
  static readonly TEXT_CHANGE = 'text-changed';
  static readonly TITLE_CHANGE = 'title-changed';
  static readonly STATUS_CHANGED = 'fui_status_changed';
  static readonly XY_CHANGED = 'fui_xy_changed';
  static readonly SIZE_CHANGED = 'fui_size_changed';
  static readonly SIZE_DELAY_CHANGE = 'fui_size_delay_change';
  static readonly DRAG_START = 'fui_drag_start';
  static readonly DRAG_MOVE = 'fui_drag_move';
  static readonly DRAG_END = 'fui_drag_end';
  static readonly DROP = 'fui_drop';
  static readonly SCROLL = 'fui_scroll';
  static readonly SCROLL_END = 'fui_scroll_end';
  static readonly PULL_DOWN_RELEASE = 'fui_pull_down_release';
  static readonly PULL_UP_RELEASE = 'fui_pull_up_release';
  static readonly CLICK_ITEM = 'fui_click_item';

  static EnableMouseWheelEvent = true;

  propagationStopped = false;
  currentTarget: Node | null = null;
  /** The object that the event was raised for. */
  initiator: UiObject | undefined;
  /** In the root's coordinates. */
  readonly pos = new Vec2();
  /** As the engine reported it: screen pixels from the bottom left. */
  readonly originScreenPos = new Vec2();
  touchId = 0;
  clickCount = 0;
  /** 0 left, 1 middle, 2 right. */
  button = 0;
  keyModifiers = 0;
  mouseWheelDelta = 0;
  _processor: GInputProcessor | undefined;
  /** Set on the end of a touch that the system took away. */
  bInterrupted = false;
  /** Set on the end of a tap: the object on which it began, and all around that. */
  tapped: readonly UiObject[] = [];
  /** Written by the touch and drag handlers. */
  name: TouchPhaseName | undefined;

  constructor(
    public type: PointerEventName,
    public bubbles = false,
  ) {}

  static fgui_borrowEvent(type: PointerEventName, bubbles = false): GEvent {
    const event = pool.pop() ?? new GEvent(type);
    event.type = type;
    event.bubbles = bubbles;
    return event;
  }

  static fgui_returnEvent(event: GEvent): void {
    event.initiator = undefined;
    event._processor = undefined;
    event.currentTarget = null;
    event.propagationStopped = false;
    event.bInterrupted = false;
    event.tapped = [];
    event.name = undefined;
    pool.push(event);
  }

  /** The object whose listeners run just now. */
  get sender(): UiObject | undefined {
    return this.currentTarget ? ownerOf(this.currentTarget) : undefined;
  }

  get isShiftDown(): boolean {
    return false;
  }

  get isCtrlDown(): boolean {
    return false;
  }

  get bLeftMouse(): boolean {
    return this.button === 0;
  }

  get bMiddleMouse(): boolean {
    return this.button === 1;
  }

  get bRightMouse(): boolean {
    return this.button === 2;
  }

  get bBegin(): boolean {
    return this.name === 'BEGAN';
  }

  get bMove(): boolean {
    return this.name === 'MOVED';
  }

  get bEnd(): boolean {
    return this.name === 'ENDED';
  }

  get bCancel(): boolean {
    return this.name === 'CANCELLED';
  }

  get bMouseWheel(): boolean {
    return this.name === 'MOUSE-WHEEL';
  }

  /** Lets the sender hear the moves and the end of this touch, wherever the finger goes. */
  captureTouch(): void {
    const { sender } = this;
    if (sender) this._processor?.addTouchMonitor(this.touchId, sender);
  }
}
