import { Site } from '../browser/Site';
import type { Measure } from './main';
import { muteLog } from './pageTime';

const SLOWDOWN = 4;
const SECONDS = 8;

/**
 * A screen full of monsters in real time, with the page's thread slowed down. This browser has no graphics chip and
 * fills its triangles in software, which tells nothing of a phone. So the fight is watched without that, and then with it.
 */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/realTime')>({ script: 'tools/bench/pages/realTime.ts' });
  try {
    const page = await site.visit({ size: [180, 320], query: '', prepare: muteLog });
    await page.call('setFilling', false);
    await page.call('gatherCrowd', 50);
    await page.devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    const { updates, pictures } = await page.call('watch', SECONDS);
    await page.call('setFilling', true);
    const filled = await page.call('watch', SECONDS);
    return [
      { name: 'throttled', figure: updates, unit: 'updates a second, no triangle filled' },
      { name: 'throttled-pictures', figure: pictures, unit: 'pictures a second, no triangle filled' },
      { name: 'throttled-software', figure: filled.updates, unit: 'updates a second, triangles filled in software' },
    ];
  } finally {
    await site.close();
  }
}
