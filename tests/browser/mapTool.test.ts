/*
 * Opens the map tool in the game and works it with real mouse and keyboard events. A routed
 * WebSocket takes the place of the file server and collects in `sent` what the tool would have it
 * write, so nothing reaches a disk. The steps build on each other, from the moved view to the
 * saved map to the taps on the road.
 */
import sharp from 'sharp';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { FILE_SERVER } from '@/battle/actor/mapTool/link/frames';
import { Site } from '../../tools/browser/Site';
import type * as mapToolPage from './pages/mapTool';

let site: Site<typeof mapToolPage>;

beforeAll(async () => {
  site = await Site.open({ script: 'tests/browser/pages/mapTool.ts' });
});

afterAll(() => site?.close());

async function magentaPixels(picture: Buffer): Promise<number> {
  const bytes = await sharp(picture).removeAlpha().raw().toBuffer();
  // Three bytes make a pixel. Taking only places divisible by three picks the reds, and the next
  // two bytes are green and blue, so the length counts pixels.
  return bytes.filter((red, at) => at % 3 === 0 && red > 240 && bytes[at + 1] < 15 && bytes[at + 2] > 240).length;
}

test('the map tool, opened from the settings, hears the wheel, a drag, Ctrl+1 and two taps', async () => {
  const sent: string[] = [];
  const game = await site.visit({
    size: [800, 640],
    prepare: page =>
      page.routeWebSocket(`ws://${FILE_SERVER.host}:${FILE_SERVER.port}`, link => {
        link.onMessage(frame => sent.push(`${frame}`));
      }),
  });
  const { mouse, keyboard } = game.page;
  await game.call('open', '地图模版2');
  await game.call('watchKeys');

  await mouse.move(400, 320);
  await mouse.down();
  await mouse.move(430, 280, { steps: 4 });
  await mouse.up();
  await mouse.wheel(0, 120);
  // The drag goes 30 pixels right and 40 up and comes out as -60 and -80, two units a pixel
  // against the hand.
  await expect.poll(() => game.call('view')).toEqual({ x: -60, y: -80, orthoHeight: 704, isUiShown: false });

  await keyboard.press('Control+1');
  await keyboard.press('Control+2');
  expect(await game.call('keysKeptFromBrowser')).toEqual(['Digit1']);
  await game.step(5);
  await expect.poll(() => sent).toEqual([expect.stringContaining('.build/maps/Map2.json')]);

  const before = await magentaPixels(await game.shot());
  for (const { x, y } of await game.call('spotsOnRoad')) await mouse.click(x, y);
  expect(await magentaPixels(await game.shot())).toBeGreaterThan(before + 200);
  expect(game.errors.filter(text => !text.startsWith('迭代'))).toEqual([]);
});
