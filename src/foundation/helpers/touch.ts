import { ENVENT_TOUCH_NAME, type PointerInput, type TouchPhase } from '@/engine/input/PointerInput';
import type { Node } from '@/engine/Node';

/** Gets each event with the name of its phase in `name`. */
type PointerHandler = (event: PointerInput) => void;

const { began, moved, ended, cancelled } = ENVENT_TOUCH_NAME;
const TOUCH_PHASES: readonly TouchPhase[] = ['start', 'move', 'end', 'cancel'];
const MOUSE_ACTIONS = ['down', 'move', 'up', 'wheel'] as const;

/** Hands a node's touches to one handler. Without `multiTouch`, a second finger waits until the first is lifted. */
export function registerTouchHandler(node: Node | null | undefined, handler: PointerHandler, multiTouch = false): void {
  if (node) followTouches(node, handler, multiTouch, { start: began, move: moved, end: ended, cancel: cancelled });
}

/** The same with the phases `BEGIN`, `MOVE`, `END` and `CANCEL`, and with the mouse as `MOUSE_DOWN` and so on. */
export function registerPointerHandler(
  node: Node | null | undefined,
  handler: PointerHandler,
  multiTouch = false,
): void {
  if (!node) return;
  followTouches(node, handler, multiTouch, { start: 'BEGIN', move: 'MOVE', end: 'END', cancel: 'CANCEL' });
  for (const action of MOUSE_ACTIONS) {
    node.on(`mouse-${action}`, event => {
      event.name = `MOUSE_${action.toUpperCase()}`;
      handler(event);
    });
  }
}

/** Removes every touch listener of the node, whoever added it. */
export function unregisterTouchHandler(node: Node): void {
  for (const phase of TOUCH_PHASES) node.off(`touch-${phase}`);
}

function followTouches(
  node: Node,
  handler: PointerHandler,
  multiTouch: boolean,
  names: Record<TouchPhase, string>,
): void {
  let followedId: number | null = null;
  for (const phase of TOUCH_PHASES) {
    node.on(`touch-${phase}`, event => {
      if (!multiTouch && followedId !== (phase === 'start' ? null : event.id)) return;
      if (phase === 'start') event.propagationStopped = true;
      followedId = phase === 'start' || phase === 'move' ? event.id : null;
      event.name = names[phase];
      handler(event);
    });
  }
}
