/*
 * Sends touches to a page and checks what its buttons, handle, list and input field report. The
 * first group installs a fault once the page has opened and plays one fixed sequence under it, in
 * a visit of its own. The second group opens one visit per window size and shares it among its
 * tests, so each test has to take what was heard and lift its fingers before the next one starts.
 */
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import type { GamePage } from '../../tools/browser/GamePage';
import { Site } from '../../tools/browser/Site';
import type * as touchesPage from './pages/touches';

let site: Site<typeof touchesPage>;

beforeAll(async () => {
  site = await Site.open({ script: 'tests/browser/pages/touches.ts' });
});

afterAll(() => site?.close());

/**
 * Keeps a real pointerup from later listeners and stores a function that sends a copy of it. The
 * copy comes from a script, so its isTrusted is false and the first check lets it pass; without
 * that check it would be held back again. A newer pointerup overwrites heldBack, so just the
 * latest one is kept.
 */
const HOLD_BACK = `addEventListener('pointerup', event => {
  if (!event.isTrusted) return;
  event.stopImmediatePropagation();
  const { pointerId, pointerType, clientX, clientY, target } = event;
  globalThis.heldBack = () => target.dispatchEvent(new PointerEvent(event.type, { pointerId, pointerType, clientX, clientY }));
}, true);`;

// On the slow phone a setTimeout without a wait takes 5000 ms for the first two calls, as ++calls
// gives 1 and 2, and 0 ms from the third on. Calls that name their wait keep it.
test.each([
  ['throws when a quick tap is to be captured', `Element.prototype.setPointerCapture = () => { throw new Error(); }`],
  ["tells a finger's end only by a touch event", HOLD_BACK],
  [
    'does so on a slow phone, where the next finger comes before a timeout',
    `${HOLD_BACK} const later = setTimeout; let calls = 0;
    globalThis.setTimeout = (run, wait) => later(run, wait ?? (++calls < 3 ? 5000 : 0));`,
  ],
  ["tells the pointer's end after that of the touch", `${HOLD_BACK} addEventListener('touchend', () => heldBack())`],
  [
    "tells the pointer's end after the next has come",
    `${HOLD_BACK} addEventListener('pointerdown', () => heldBack?.())`,
  ],
])('a browser that %s loses no tap, also beside a resting thumb, and lists scroll', async (_, fault) => {
  const game = await site.visit({ size: [360, 640] });
  await game.call('open');
  // heldBack has to exist before the first pointerup: heldBack?.() copes with undefined, but
  // throws a ReferenceError for a name that was not declared.
  await game.page.evaluate(`globalThis.heldBack = undefined; ${fault}`);
  const button = await game.call('spotOf', 'CC_buttonOk');
  // The thumb has its own id 1 and rests on the handle while another finger taps the button. The
  // touchEnd without a spot lifts it later, which is heard as 'handle clicked'.
  await game.touch('touchStart', { ...(await game.call('spotOf', 'CC_handle')), id: 1 });
  await game.touch('touchStart', button);
  await game.touch('touchEnd', button);
  expect(await game.call('takeHeard')).toEqual(['handle BEGAN', 'ok 1']);
  await game.touch('touchEnd');
  const { x, y } = await game.call('spotOf', 'CC_list');
  await game.tap({ x, y });
  await game.drag({ x, y: y + 100 }, { x, y: y - 100 });
  await game.step(4);
  expect(await game.call('takeHeard')).toEqual(['handle clicked', expect.stringContaining('row')]);
  expect((await game.call('state')).rows[0]).toBeGreaterThan(8);
  await game.close();
});

// Each window shows a design unit as half a pixel: the smallest design, both limits, and beyond each of them.
describe.each([
  [360, 640],
  [480, 640],
  [360, 840],
  [800, 640],
  [360, 960],
])('fingers in a window of %i × %i', (width, height) => {
  let game: GamePage<typeof touchesPage>;

  beforeAll(async () => {
    game = await site.visit({ size: [width, height] });
    await game.call('open');
  });

  afterAll(() => game?.close());

  test('two quick taps are a double click, and a touch that the system cancels is none', async () => {
    const spot = await game.call('spotOf', 'CC_buttonOk');
    await game.tap(spot);
    await game.tap(spot);
    await game.step(1);
    await game.touch('touchStart', spot);
    await game.touch('touchCancel');
    await game.tap(spot);
    // The pause of a second ends the count of clicks, so the last tap is number 1 again, and the
    // cancelled touch before it adds nothing.
    expect(await game.call('takeHeard')).toEqual(['ok 1', 'ok 2', 'ok 1']);
  });

  test('a pressed shape changes its size until it is let go', async () => {
    await game.touch('touchStart', await game.call('spotOf', 'CC_buttonShape'));
    await game.step(0.3);
    expect((await game.call('state')).shapeScale).not.toBe(1);
    await game.touch('touchEnd');
    await game.step(0.5);
    expect((await game.call('state')).shapeScale).toBeCloseTo(1);
    expect(await game.call('takeHeard')).toEqual(['shape']);
  });

  test('a handle follows a finger that has left it, and a drag is no click', async () => {
    const spot = await game.call('spotOf', 'CC_handle');
    await game.tap(spot);
    await game.drag(spot, { x: spot.x + 100, y: spot.y + 60 });
    expect((await game.call('state')).handleX).toBeCloseTo(250);
    expect(await game.call('takeHeard')).toEqual([
      'handle BEGAN',
      'handle clicked',
      'handle BEGAN',
      'handle CANCELLED',
    ]);
  });

  test('a list of 1,000 rows scrolls on after the finger, with only the rows in sight', async () => {
    const spot = await game.call('spotOf', 'CC_list');
    await game.drag({ x: spot.x, y: spot.y + 100 }, { x: spot.x, y: spot.y - 100 });
    await game.step(4);
    const { rows } = await game.call('state');
    expect(rows[0]).toBeGreaterThan(8);
    expect(rows.length).toBeLessThan(16);
    expect(await game.call('takeHeard')).toEqual([]);

    // The path names the sixth item that the list holds, not row 5 of the data, so the expected
    // row is read from rows[5].
    await game.tap(await game.call('spotOf', 'CC_list/5'));
    expect(await game.call('takeHeard')).toEqual([`row ${rows[5]}`]);
  });

  test('a Chinese word counts as text only once it is composed', async () => {
    await game.tap(await game.call('spotOf', 'CC_input'));
    await game.devTools.send('Input.imeSetComposition', { text: 'yunqi', selectionStart: 5, selectionEnd: 5 });
    expect((await game.call('state')).typed).toBe('');
    await game.devTools.send('Input.insertText', { text: '云起' });
    expect((await game.call('state')).typed).toBe('云起');
    expect(game.errors).toEqual([]);
  });
});
