import { Site } from '../browser/Site';
import type { Measure } from './main';

const WARM_UP_FRAMES = 200;
const FRAMES = 400;

/** The side game at its fullest in the browser: the CPU time of the page's thread for a frame, drawing included. */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/melee')>({ script: 'tools/bench/pages/melee.ts' });
  try {
    const page = await site.visit({ size: [180, 320] });
    await page.call('startBrawl');
    await page.call('playFrames', WARM_UP_FRAMES);

    await page.devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
    const cpuSeconds = async () => {
      const { metrics } = await page.devTools.send('Performance.getMetrics');
      return metrics.find(({ name }) => name === 'ThreadTime')?.value ?? Number.NaN;
    };
    const before = await cpuSeconds();
    await page.call('playFrames', FRAMES);
    return [{ name: 'side-frame', figure: (1000 * ((await cpuSeconds()) - before)) / FRAMES, unit: 'ms' }];
  } finally {
    await site.close();
  }
}
