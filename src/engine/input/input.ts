import { Camera } from '../Camera';
import { director } from '../director';
import { rootsInDrawOrder } from '../draw/drawOrder';
import { Emitter } from '../Emitter';
import { type Point, Vec2 } from '../math/Vec2';
import type { Node } from '../Node';
import { type MouseAction, type PointerEvents, PointerInput, type PointerType, type TouchPhase } from './PointerInput';

export interface KeyInput {
  /** Such as KEY_A, DIGIT_1, NUM_1, CTRL_LEFT, ESCAPE. */
  key: string;
}

export type KeyAction = 'down' | 'repeat' | 'up';

type InputEvents = PointerEvents & Record<`key-${KeyAction}`, [event: KeyInput]>;

interface Touch {
  start: Vec2;
  last: Vec2;
  /** The nodes that took the touch when it began; they hear the rest wherever it goes. */
  holders: Node[];
}

const TOUCH_TYPES: PointerType[] = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'];

/** Raw input. Its own listeners hear everything first; then the topmost listening node under the pointer does. */
class Input extends Emitter<InputEvents> {
  /** Keys on which the browser must not act itself, as it would with Ctrl and a digit. */
  readonly claimedKeys = new Set<string>();
  private readonly touches = new Map<number, Touch>();
  private lastMouse = new Vec2();

  /** For the world, like `feedMouse` and `feedKey`. */
  feedTouch(phase: TouchPhase, point: Point, id = 0): void {
    const location = new Vec2(point.x, point.y);
    if (phase === 'start') this.touches.set(id, { start: location, last: location, holders: [] });
    const touch = this.touches.get(id);
    if (!touch) return;
    const event = new PointerInput(`touch-${phase}`, id, location, touch.start, touch.last);
    touch.last = location;
    if (phase === 'end' || phase === 'cancel') this.touches.delete(id);

    this.emit(event.type, event);
    if (phase === 'start') touch.holders = this.offer(event, TOUCH_TYPES);
    else this.tellHolders(touch.holders, event);
  }

  feedMouse(action: MouseAction, point: Point, button = 0, scrollY = 0): void {
    const location = new Vec2(point.x, point.y);
    const event = new PointerInput(`mouse-${action}`, 0, location, location, this.lastMouse);
    event.button = button;
    event.scrollY = scrollY;
    this.lastMouse = location;
    this.emit(event.type, event);
    this.offer(event, [event.type]);
  }

  feedKey(action: KeyAction, key: string): void {
    this.emit(`key-${action}`, { key });
  }

  reset(): void {
    this.touches.clear();
    this.claimedKeys.clear();
    this.removeAllListeners();
  }

  /** Answers the nodes that took the event. */
  private offer(event: PointerInput, types: PointerType[]): Node[] {
    if (event.swallowed) return [];
    const listening: Node[] = [];
    for (const root of rootsInDrawOrder(director.scene)) {
      root.walk(node => {
        if (node.activeInHierarchy && types.some(type => node.hasListener(type))) listening.push(node);
      });
    }
    const takers: Node[] = [];
    for (const node of listening.reverse()) {
      if (!Camera.hitTest(node, event.location)) continue;
      takers.push(node);
      this.tell(node, event);
      if (!event.preventSwallow) break;
    }
    return takers;
  }

  /** For a node, a touch that ends outside it is cancelled. */
  private tellHolders(holders: Node[], event: PointerInput): void {
    const ends = event.type === 'touch-end';
    for (const node of holders) {
      if (!node.activeInHierarchy) continue;
      if (ends) event.type = Camera.hitTest(node, event.location) ? 'touch-end' : 'touch-cancel';
      this.tell(node, event);
    }
  }

  private tell(node: Node, event: PointerInput): void {
    event.preventSwallow = false;
    event.propagationStopped = false;
    node.dispatchEvent(event.type, event);
  }
}

export const input = new Input();
