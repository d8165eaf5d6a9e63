import { Site } from '../browser/Site';
import type { Measure } from './main';
import { frameTime, muteLog } from './pageTime';

/** A battle of 50 fighters in the browser: the CPU time for a frame, and the most draw calls that one took. */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/crowd')>({ script: 'tools/bench/pages/crowd.ts' });
  try {
    // A small window, because this browser fills pixels in software. It shows all that a large one does.
    const page = await site.visit({ size: [180, 320], prepare: muteLog });
    await page.call('gatherCrowd', 50);
    return [
      { name: 'frame', figure: await frameTime(page), unit: 'ms' },
      { name: 'draws', figure: await page.call('playFrames', 60), unit: 'draw calls' },
    ];
  } finally {
    await site.close();
  }
}
