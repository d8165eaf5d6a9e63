import { Site } from '../browser/Site';
import type { Measure } from './main';
import { threadTime } from './pageTime';

const WARM_UP_FRAMES = 200;
const FRAMES = 400;

/** The side game at its fullest in the browser: the CPU time of the page's thread for a frame, drawing included. */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/melee')>({ script: 'tools/bench/pages/melee.ts' });
  try {
    const page = await site.visit({ size: [180, 320] });
    await page.call('startBrawl');
    await page.call('playFrames', WARM_UP_FRAMES);

    const milliseconds = await threadTime(page, () => page.call('playFrames', FRAMES));
    return [{ name: 'side-frame', figure: milliseconds / FRAMES, unit: 'ms' }];
  } finally {
    await site.close();
  }
}
