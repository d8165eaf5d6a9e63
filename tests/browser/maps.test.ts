/*
 * Draws maps without the rest of the game and compares raw pixels. The first test sets sprites
 * packed into the dynamic atlas against the same view without it; the second returns to its
 * starting view after a walk, a lost context and a resize, and demands the same picture to the
 * byte.
 */
import sharp from 'sharp';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Site } from '../../tools/browser/Site';

type Script = typeof import('./pages/maps');

let site: Site<Script>;

beforeAll(async () => {
  site = await Site.open<Script>({ script: 'tests/browser/pages/maps.ts', withoutGame: true });
});
afterAll(() => site.close());

const pixelsOf = (picture: Buffer) => sharp(picture).removeAlpha().raw().toBuffer();

test('a map fills the screen without a crack, and looks the same through the dynamic atlas', async () => {
  const page = await site.visit();
  await page.call('showMap', 'Map2', 0, -460.5);
  await page.step(0.1);
  const packed = await pixelsOf(await page.shot());
  // Three zero bytes in a row are what a black pixel leaves, the colour of a gap between tiles.
  expect(packed.includes(Buffer.from([0, 0, 0]))).toBe(false);
  expect(await page.call('packedSprites')).toBeGreaterThan(0);

  await page.call('stopPacking');
  const plain = await pixelsOf(await page.shot());
  expect(await page.call('packedSprites')).toBe(0);
  // Packing may shift edges a little, so fewer than 200 colour values may be off by more than 40.
  expect(packed.filter((value, at) => Math.abs(value - plain[at]) > 40).length).toBeLessThan(200);

  await page.call('addWalkers', 100);
  await page.step(0.2);
  const crowded = await pixelsOf(await page.shot());
  expect(crowded.filter((value, at) => value !== plain[at]).length).toBeGreaterThan(100_000);
  expect(page.errors).toEqual([]);
  await page.close();
});

test('a ground looks the same after a walk across its tiles, a resize and a lost context', async () => {
  const page = await site.visit({ size: [270, 480] });
  await page.call('showMap', 'Map2', 30.3, 200.6);
  await page.step(0.1);
  const fresh = await pixelsOf(await page.shot());
  const looksFresh = async () => (await pixelsOf(await page.shot())).equals(fresh);

  const walk = [
    [-250, -900],
    [200, -300],
    [-100, 0],
    [30.3, 200.6],
  ];
  const sights = [];
  for (const [x, y] of walk) {
    await page.call('lookAt', x, y);
    sights.push(await looksFresh());
  }
  // The three false results prove that the comparison notices a change. The last place is the
  // starting point.
  expect(sights).toEqual([false, false, false, true]);

  await page.call('loseAndRestoreContext');
  expect(await looksFresh()).toBe(true);

  for (const height of [700, 480]) {
    await page.page.setViewportSize({ width: 270, height });
    // Draws at each poll, since the canvas takes its new height only with a drawing.
    await page.until(`vesqoraTest.draw(), document.querySelector('canvas').height === ${height}`);
  }
  expect(await looksFresh()).toBe(true);
  expect(page.errors).toEqual([]);
  await page.close();
});
