/*
 * Plays the side game in a browser at two window sizes, first by touch and then by keyboard, and
 * reads the places of the stick and the hero back from the page. Both runs share one site, but
 * each opens and closes a visit of its own.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Site } from '../../tools/browser/Site';
import type * as sideGamePage from './pages/sideGame';

let site: Site<typeof sideGamePage>;

beforeAll(async () => {
  site = await Site.open({ script: 'tests/browser/pages/sideGame.ts' });
});

afterAll(() => site?.close());

test.each([
  [360, 840],
  [800, 640],
])('in a window of %i × %i the stick is under the finger, and a drag or a key steers', async (width, height) => {
  const game = await site.visit({ size: [width, height] });
  await game.call('open');

  const finger = { x: width / 2 - 60, y: height - 200 };
  await game.touch('touchStart', finger);
  expect(await game.call('stickSpot')).toEqual({ x: expect.closeTo(finger.x, 0), y: expect.closeTo(finger.y, 0) });
  await game.touch('touchMove', { x: finger.x + 80, y: finger.y - 60 });
  await game.step(59 / 60);
  await game.touch('touchEnd');
  await game.step(0.5);
  // The drag goes 80 right and 60 up, a length of 100, so about one second at 170 units brings 170
  // × 0.8 = 136 and 170 × 0.6 = 102. The hero's y grows upwards, the window's downwards.
  expect(await game.call('heroSpot')).toEqual({ x: expect.closeTo(136, -1), y: expect.closeTo(102, -1) });

  await game.page.keyboard.down('s');
  await game.step(1);
  expect((await game.call('heroSpot')).y).toBeCloseTo(102 - 170, -1);

  // Another window takes the focus, and with it the key's release.
  await game.page.evaluate("dispatchEvent(new Event('blur'))");
  await game.step(1);
  expect((await game.call('heroSpot')).y).toBeCloseTo(102 - 170, -1);
  expect(game.errors).toEqual([]);
  await game.close();
});
