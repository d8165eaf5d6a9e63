import type { PointerEvents } from './input/PointerInput';
import type { Node } from './Node';

/** What a node tells its listeners. Other layers add their own by merging into this interface. */
export interface NodeEvents extends PointerEvents {
  'size-changed': [];
  destroyed: [node: Node];
  'text-changed': [text: string];
  'editing-return': [text: string];
}

/** An event that climbs from a node to its ancestors. */
export interface NodeEvent {
  bubbles: boolean;
  propagationStopped: boolean;
  /** The node whose listeners run just now. */
  currentTarget: Node | null;
}
