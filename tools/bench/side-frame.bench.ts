import { Site } from '../browser/Site';
import type { Measure } from './main';

/** The side game at its fullest in the browser: the script's time for a frame, drawing included. */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/melee')>({ script: 'tools/bench/pages/melee.ts' });
  try {
    const page = await site.visit({ size: [180, 320] });
    return [{ name: 'side-frame', figure: await page.call('timeMelee'), unit: 'ms' }];
  } finally {
    await site.close();
  }
}
