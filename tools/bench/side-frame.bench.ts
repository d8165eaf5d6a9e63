import { Site } from '../browser/Site';
import type { Measure } from './main';
import { frameTime } from './pageTime';

/** The side game at its fullest in the browser: the CPU time of the page's thread for a frame, drawing included. */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/melee')>({ script: 'tools/bench/pages/melee.ts' });
  try {
    const page = await site.visit({ size: [180, 320] });
    await page.call('startBrawl');
    return [{ name: 'side-frame', figure: await frameTime(page), unit: 'ms' }];
  } finally {
    await site.close();
  }
}
