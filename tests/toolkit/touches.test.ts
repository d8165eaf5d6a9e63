/*
 * Drives simulated fingers over small mounted layouts and compares the recorded events with the
 * expected order. Two ways of listening are covered: pointer events, which climb from the touched
 * object to its ancestors, and the handlers of FguiTools, which report phases with a bClicked
 * flag. The rules in between decide what still counts as a tap: the distance from beginning to
 * end, whether the object can still be touched, and how far a small button reaches. Expected
 * numbers follow from the coordinates of the two mount functions, whose y grows downwards.
 */
import { describe, expect, test } from 'vitest';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { GEvent, type PointerEventName } from '@/toolkit/input/GEvent';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiScaleButton } from '@/ui/touch/FguiScaleButton';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { component, image, panel } from '../../content/ui/kit/objects';
import { mount } from './mount';

const { TOUCH_BEGIN, TOUCH_MOVE, TOUCH_END, CLICK, ROLL_OVER, ROLL_OUT } = GEvent;

/** `inner` covers 100 to 200 on both axes, inside `outer`; `other` lies beside them. */
function mountBoxes() {
  // The panel is not opaque, so a touch beside the boxes falls through it; the test on the nodes
  // of the scene relies on that.
  const ui = mount(
    panel({ opaque: false }, [
      component('outer', { size: 300 }, [component('inner', { at: [100, 100], size: 100 })]),
      component('other', { at: [400, 0], size: 100 }),
    ]),
  );
  const [outer, inner, other] = ['outer', 'inner', 'other'].map(name => ui.view.child(name, UiComponent));
  const heard: string[] = [];
  const listen = (objects: UiObject[], ...types: PointerEventName[]) => {
    for (const object of objects) {
      // The sender is the object whose listener runs, not the one that was touched, so an event
      // that climbs from inner is noted once for inner and once for outer.
      for (const type of types) object.on(type, event => heard.push(`${event.sender?.name} ${type.slice(4)}`));
    }
  };
  return { ...ui, outer, inner, other, heard, listen };
}

test('a tap raises its events in order', () => {
  const { outer, inner, heard, listen, tap } = mountBoxes();
  listen([outer, inner], TOUCH_BEGIN, TOUCH_END, CLICK, ROLL_OVER, ROLL_OUT);
  tap(150, 150);
  const phases = ['touch_begin', 'roll_over', 'touch_end', 'click', 'roll_out'];
  expect(heard).toEqual(phases.flatMap(phase => [`inner ${phase}`, `outer ${phase}`]));
});

// Moves of 36 and 37 end at x 146 and 147, both still on inner, so distance alone separates them.
// A move of 120 ends at 230, past inner's right edge at 200, and is reported as cancelled instead
// of ended.
test.each([
  [36, 'ENDED true', 1],
  [37, 'ENDED false', 0],
  [120, 'CANCELLED false', 0],
])('a finger that moves %i ends as %s with %i clicks', (distance, end, clicks) => {
  const { inner, heard, listen, drag } = mountBoxes();
  const phases: string[] = [];
  listen([inner], CLICK);
  FguiTools.registerTouchHandler(inner, event => phases.push(`${event.name} ${event.bClicked}`));
  drag(110, 110, 110 + distance, 115);
  expect([phases, heard.length]).toEqual([['BEGAN false', 'MOVED false', end], clicks]);
});

test('quick taps count 1, 2, 1, and a slow one 1', () => {
  const { inner, tap, world } = mountBoxes();
  const counts: number[] = [];
  inner.onClick(event => counts.push(event.clickCount));
  // The second tap follows after 0.4 seconds and counts as a double. The third is just as quick
  // but starts over at 1, and the fourth comes after 0.5 seconds, too late to make it 2.
  for (const pause of [1, 0.4, 0.4, 0.5]) {
    world.advance(pause);
    tap(150, 150);
  }
  expect(counts).toEqual([1, 2, 1, 1]);
});

test('an object that captured a touch hears its end once, wherever it is', () => {
  const { outer, inner, other, heard, listen, drag } = mountBoxes();
  // Capturing has to happen while the touch begins. From then on outer hears the moves and the end
  // even when the finger is over other. In the second drag outer is both captor and ancestor of
  // inner, and must still hear the end once.
  outer.on(TOUCH_BEGIN, event => event.captureTouch());
  listen([outer, inner, other], TOUCH_MOVE, TOUCH_END);
  drag(10, 10, 450, 50);
  drag(10, 10, 150, 150);
  expect(heard).toEqual([
    ...['outer touch_move', 'outer touch_end', 'other touch_end'],
    ...['outer touch_move', 'inner touch_end', 'outer touch_end'],
  ]);
});

test.each([
  ['vanishes its ancestor is clicked', 'visible', ['outer click']],
  ['takes no more touches nobody is clicked', 'touchable', []],
] as const)('when the pressed object %s', (_, property, clicks) => {
  const { outer, inner, heard, listen, touch } = mountBoxes();
  listen([outer, inner], CLICK);
  touch('start', 150, 150);
  // The property changes between press and release. Hiding inner passes the click on to outer,
  // whereas making it untouchable loses the click altogether.
  inner[property] = false;
  touch('end', 150, 150);
  expect(heard).toEqual(clicks);
});

test('a touch that the system cancels is no click for anybody', () => {
  const { inner, heard, listen, touch } = mountBoxes();
  listen([inner], CLICK);
  FguiTools.registerTouchHandler(inner, event => heard.push(`${event.name} ${event.bClicked}`));
  touch('start', 150, 150);
  touch('cancel', 150, 150);
  expect(heard).toEqual(['BEGAN false', 'CANCELLED false']);
});

test('only touches beside the UI reach the nodes of the scene', () => {
  const { root, tap } = mountBoxes();
  const reached: number[] = [];
  // The listener sits on the root's own node, so it hears what the UI has not kept for itself.
  root.node.on('touch-start', event => reached.push(event.location.x));
  tap(150, 150);
  tap(600, 600);
  expect(reached).toEqual([600]);
});

describe('a small button', () => {
  /**
   * On a card that can be tapped too: two signs with a gap of 16, a large button, one under the corner of a bubble, and
   * a list's view, which hides one sign, half of another, and most of a row that goes on behind the button below.
   */
  function mountCard() {
    const ui = mount(
      panel({ opaque: false }, [
        component('card', { at: [0, 200], size: [720, 400] }, [
          component('left', { at: [100, 100], size: 40 }),
          component('right', { at: [156, 100], size: 40 }),
          component('large', { at: [400, 100], size: 100 }, [
            image('', 'art/common/button-jade', { fill: true, outset: [4, 4, 4, 10] }),
          ]),
          component('covered', { at: [600, 100], size: 40 }),
          component('bubble', { at: [560, 20], size: [80, 100] }),
          component('view', { at: [0, 290], size: [720, 60], clip: true, opaque: false }, [
            component('hidden', { at: [100, 62], size: 40 }),
            component('half', { at: [200, 30], size: 60 }),
            component('row', { at: [300, 50], size: [400, 60] }),
          ]),
          component('below', { at: [480, 352], size: 40 }),
        ]),
      ]),
    );
    const heard: string[] = [];
    for (const name of ['card', 'left', 'right', 'large', 'covered', 'hidden', 'half', 'row', 'below']) {
      const part = ui.view.child(name, UiComponent);
      // The card gets no touch handler, and its click counts only if it was itself the initiator;
      // otherwise a click that climbs from a part inside would add its name too.
      if (name !== 'card') FguiTools.registerTouchHandler(part, event => event.bClicked && heard.push(name));
      part.onClick(event => {
        if (event.initiator === part) heard.push(name);
      });
    }
    return { ...ui, heard };
  }

  // The card starts at y 200, so left covers 100 to 140 by 300 to 340. A tap 11 above it (289)
  // counts and one 13 above (287) does not. The gap to right runs from 140 to 156 and is split at
  // 148. The large button ends at 400, but its picture is painted 10 further, to 410. The list's
  // view shows y 490 to 550: hidden starts at 552, half is cut at 550, and row shows from 540,
  // which is why a tap at 545 belongs to row although below begins 7 further down.
  test.each([
    ['reaches beyond its edge', 120, 289, 'left'],
    ['ends there', 120, 287, 'card'],
    ['shares the gap with its neighbour', 147, 320, 'left'],
    ['shares it by halves', 149, 320, 'right'],
    ['takes nothing from its neighbour', 157, 320, 'right'],
    ['is painted as far as it can be touched, like a large one', 450, 409, 'large'],
    ['that is large enough reaches no further', 450, 411, 'card'],
    ['that is scrolled out of view has no reach', 120, 548, 'card'],
    ['that is half out of view has none on that side', 230, 555, 'card'],
    ['has none through what covers it', 610, 310, ''],
    ['takes nothing from a row that is cut off before it', 500, 545, 'row'],
  ])('%s', (_, x, y, name) => {
    const { heard, tap } = mountCard();
    tap(x, y);
    // A part that is tapped can note its name twice, through its handler and through its click, so
    // the set also shows that both agree on who was meant.
    expect([...new Set(heard)].join()).toBe(name);
  });

  test('hears a quick tap that follows one on its neighbour', () => {
    const { heard, tap } = mountCard();
    tap(120, 320);
    tap(176, 320);
    expect(new Set(heard)).toEqual(new Set(['left', 'right']));
  });
});

test('a simulated click needs no finger', () => {
  const { root, other, heard, listen } = mountBoxes();
  listen([other], TOUCH_BEGIN, TOUCH_END, CLICK);
  root.inputProcessor.simulateClick(other);
  expect(heard).toEqual(['other touch_begin', 'other touch_end', 'other click']);
});

test('each registration hears the whole touch, and none that began elsewhere', () => {
  const { inner, heard, drag } = mountBoxes();
  for (const id of ['a', 'b']) FguiTools.registerTouchHandler(inner, event => heard.push(`${id}${event._deltaX}`));
  // Begins on other and ends on inner, so neither registration may hear it. The next drag takes
  // two steps from 110 to 150, and _deltaX is the way since the previous event: 0, 20, 20, 0.
  drag(450, 50, 150, 150);
  drag(110, 150, 150, 150, 2);
  expect(heard.join(' ')).toBe('a0 b0 a20 b20 a20 b20 a0 b0');
});

test('each finger has its own beginning, also beside one that rests on the same object', () => {
  const { outer, heard, touch } = mountBoxes();
  // Finger 1 presses inner, and its touch climbs to outer, where finger 0 already rests. Finger 0
  // ends 40 from its own beginning, too far for a tap, while finger 1 ends 5 from its own and is
  // one.
  FguiTools.registerTouchHandler(outer, ({ name, touchId, _deltaX, bClicked }) => {
    if (name !== 'BEGAN') heard.push(`${touchId} ${name} ${_deltaX} ${bClicked}`);
  });
  touch('start', 20, 20, 0);
  touch('start', 150, 150, 1);
  touch('move', 60, 20, 0);
  touch('end', 155, 150, 1);
  touch('end', 60, 20, 0);
  expect(heard).toEqual(['0 MOVED 40 false', '1 ENDED 5 true', '0 ENDED 0 false']);
});

test('an object that was hidden under a finger takes no tap that begins on its neighbour', () => {
  const { inner, other, heard, touch, drag } = mountBoxes();
  // Puts other directly beside inner, at 200 to 300, so that a short drag can cross from one to
  // the other.
  other.setPosition(200, 100);
  for (const object of [inner, other]) {
    FguiTools.registerTouchHandler(object, ({ bClicked }) => bClicked && heard.push(object.name));
  }
  touch('start', 190, 150);
  inner.visible = false;
  touch('end', 190, 150);
  inner.visible = true;
  // Moves 20 from other onto inner, which still counts as a tap on other. If inner had kept its
  // press from before it was hidden, it would report a tap here as well.
  drag(210, 150, 190, 150);
  expect(heard).toEqual(['other']);
});

test('a finger rolls less far on what asks for it, and on what it drags', () => {
  const { inner, heard, drag } = mountBoxes();
  FguiTools.registerTouchHandler(inner, ({ bClicked }) => heard.push(String(bClicked)));
  inner.onClick(() => heard.push('click'));
  // Empties the record for the next drag and drops its first two entries, the beginning and the
  // move, so the end and a possible click remain.
  const ends = () => heard.splice(0).slice(2).join(' ');

  inner.tapDistance = 24;
  drag(150, 150, 150, 126);
  expect(ends()).toBe('true click');
  drag(150, 150, 150, 125);
  expect(ends()).toBe('false');

  // The limit is back at 36, yet a move of 24 is no tap any more, because a draggable object
  // allows less.
  inner.tapDistance = 36;
  inner.draggable = true;
  drag(150, 150, 150, 126);
  expect(ends()).toBe('false');
});

test('a dragged object follows the finger inside its bounds', () => {
  const { outer, inner, heard, listen, drag } = mountBoxes();
  listen([inner], CLICK);
  FguiTools.registerDragHandler(inner, event => heard.push(event.name));
  FguiTools.setDragBoundsTo(inner, outer);
  // Moves by 30 right and 30 up, from (100, 100) to (130, 70), and raises no click. The next drag
  // would carry inner far outside, but outer is 300 wide and inner 100, so x stops at 200 and y at
  // 0.
  drag(150, 150, 180, 120);
  expect([inner.x, inner.y, heard]).toEqual([130, 70, ['BEGAN', 'MOVED', 'ENDED']]);
  drag(150, 150, 700, 0);
  expect([inner.x, inner.y]).toEqual([200, 0]);
});

test('boxes, moves between parents and jumps', () => {
  const { inner, other, world } = mountBoxes();
  // Mirrored around its left edge at 100, inner covers 0 to 100, and its box must stay there under
  // the new parent with a positive width.
  inner.scaleX = -1;
  FguiTools.changeParentAndKeepPos(inner, other);
  expect(FguiTools.getGlobalBoundingBox(inner)).toMatchObject({ x: 0, y: 100, width: 100, height: 100 });

  // One second from (400, 0) to (500, 0) with a height of 80: halfway other is at 450 and 80 above
  // the line. The second advance overshoots the end, and other must still land exactly.
  FguiTools.jumpTo(undefined, other, 1, 500, 0, 80).start();
  world.advance(0.5);
  expect([other.x, other.y]).toEqual([expect.closeTo(450), expect.closeTo(-80)]);
  world.advance(0.6);
  expect([other.x, other.y]).toEqual([500, 0]);
});

test('a scale button gives way, sounds once, and leaves other handlers when switched off', () => {
  const { inner, heard, touch, tap, world } = mountBoxes();
  inner.setPivot(0.5, 0.5);
  inner.setScale(2);
  ViewManager.setButtonClickSoundHandler(() => heard.push('sound'));
  const button = inner.node.addComponent(FguiScaleButton);
  FguiTools.registerTouchHandler(inner, event => event.bClicked && heard.push('clicked'));

  // The finger leaves for 600, comes back and ends 10 from where it began, which is still a click.
  // The button's scale starts at 2, not 1, so pressed means 2 × 0.85 = 1.7.
  const path = [
    ['start', 150],
    ['move', 600],
    ['move', 150],
    ['end', 160],
  ] as const;
  const scales = path.map(([phase, x]) => {
    touch(phase, x, 150);
    world.advance(0.3);
    return inner.scaleX;
  });
  expect([scales, heard]).toEqual([[1.7, 2, 1.7, 2].map(scale => expect.closeTo(scale)), ['sound', 'clicked']]);

  touch('start', 150, 150);
  world.advance(0.05);
  // Switched off in the middle of shrinking, the button must go back to its full scale of 2. The
  // cancelled touch adds nothing, and the tap made while it is off still gives the sound and
  // reaches the other handler.
  button.enabled = false;
  touch('cancel', 150, 150);
  tap(150, 150);
  button.enabled = true;
  expect([inner.scaleX, heard]).toEqual([2, ['sound', 'clicked', 'sound', 'clicked']]);
});
