import { input } from '../input/input';
import type { Point } from '../math/Vec2';
import { screen } from '../screen';

const WHEEL_LINE_PIXELS = 40;

/** "KeyA" becomes KEY_A, "Numpad1" NUM_1, "ControlLeft" CTRL_LEFT. */
export function keyName(code: string): string {
  const name = code.replace(/([a-z])([A-Z0-9])/g, '$1_$2').toUpperCase();
  return name.replace('NUMPAD', 'NUM').replace('CONTROL', 'CTRL').replace('BROWSER_BACK', 'MOBILE_BACK');
}

/** Feeds the page's pointers and keys to the engine. The left mouse button is a finger too. */
export function listenToInput(canvas: HTMLCanvasElement): void {
  const pointOf = ({ clientX, clientY }: MouseEvent): Point => {
    const { left, bottom, width, height } = canvas.getBoundingClientRect();
    const { frameSize } = screen;
    return { x: ((clientX - left) / width) * frameSize.width, y: ((bottom - clientY) / height) * frameSize.height };
  };
  // Fingers are numbered from 0, and a number is free again when its finger lifts. Each has its latest event here.
  const fingers: (PointerEvent | null)[] = [];

  canvas.addEventListener('pointerdown', event => {
    if (event.button !== 0) return;
    const finger = fingers.includes(null) ? fingers.indexOf(null) : fingers.length;
    fingers[finger] = event;
    input.feedTouch('start', pointOf(event), finger);
  });
  // After a quick tap this may throw, so it comes by itself. A finger is captured anyway.
  canvas.addEventListener('pointerdown', ({ pointerType, pointerId }) => {
    if (pointerType !== 'touch') canvas.setPointerCapture(pointerId);
  });
  for (const [type, phase] of [
    ['pointermove', 'move'],
    ['pointerup', 'end'],
    ['pointercancel', 'cancel'],
  ] as const) {
    canvas.addEventListener(type, event => {
      const finger = fingers.findIndex(latest => latest?.pointerId === event.pointerId);
      if (finger < 0) return;
      fingers[finger] = phase === 'move' ? event : null;
      input.feedTouch(phase, pointOf(event), finger);
    });
  }
  // In some apps' web views a finger's end comes only as a touch event. Each touch that is left then belongs to the held
  // finger nearest to it, and the others have lifted. Where the pointer tells it too, whichever comes first counts.
  const onTouchEnd = ({ type, touches }: TouchEvent) => {
    const lifted = fingers.filter(latest => latest !== null).filter(({ pointerType }) => pointerType === 'touch');
    for (const { clientX, clientY } of touches) {
      const distance = (latest: PointerEvent) => Math.hypot(latest.clientX - clientX, latest.clientY - clientY);
      lifted.sort((one, other) => distance(one) - distance(other)).shift();
    }
    for (const latest of lifted) {
      const finger = fingers.indexOf(latest);
      fingers[finger] = null;
      input.feedTouch(type === 'touchcancel' ? 'cancel' : 'end', pointOf(latest), finger);
    }
  };
  window.addEventListener('touchend', onTouchEnd, true);
  window.addEventListener('touchcancel', onTouchEnd, true);
  for (const [type, action] of [
    ['pointerdown', 'down'],
    ['pointermove', 'move'],
    ['pointerup', 'up'],
  ] as const) {
    canvas.addEventListener(type, event => {
      if (event.pointerType === 'mouse') input.feedMouse(action, pointOf(event), Math.max(event.button, 0));
    });
  }

  const onWheel = (event: WheelEvent) => {
    event.preventDefault();
    input.feedMouse('wheel', pointOf(event), 0, -event.deltaY * (event.deltaMode === 0 ? 1 : WHEEL_LINE_PIXELS));
  };
  canvas.addEventListener('wheel', onWheel, { passive: false });
  // A pinch on a touchpad comes as this. Over a dialog it would zoom the page, and the canvas would not let it back.
  window.addEventListener('wheel', event => event.ctrlKey && event.preventDefault(), { passive: false });
  canvas.addEventListener('contextmenu', event => event.preventDefault());
  // The mouse events that follow a tap would take the focus from a field that the tap has just opened.
  canvas.addEventListener('touchend', event => event.cancelable && event.preventDefault());

  listenToKeys();
}

function listenToKeys(): void {
  const held = new Set<string>();
  const release = (code: string) => {
    held.delete(code);
    input.feedKey('up', keyName(code));
  };
  window.addEventListener('keydown', event => {
    const key = keyName(event.code);
    if (input.claimedKeys.has(key)) event.preventDefault();
    held.add(event.code);
    input.feedKey(event.repeat ? 'repeat' : 'down', key);
  });
  window.addEventListener('keyup', ({ code }) => release(code));
  // A key that is let go in another window would stay down here for good.
  window.addEventListener('blur', () => held.forEach(release));
}
