/*
 * Counts the updates and pictures a second that the running battle reaches in two window sizes,
 * each on a fresh visit to one site.
 */
import { Site } from '../browser/Site';
import type { Measure } from './main';
import { muteLog } from './pageTime';

const SECONDS = 6;
const WINDOWS = {
  laptop: { size: [1440, 800] },
  phone: { size: [390, 844], pixelRatio: 3 },
} as const;

/** The first stage as a machine without a graphics chip plays it. Full speed is 60 updates a second. */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/realTime')>({ script: 'tools/bench/pages/realTime.ts' });
  try {
    const measures: Measure[] = [];
    for (const [name, window] of Object.entries(WINDOWS)) {
      // The empty query drops `manual` from the address, so the game goes by the real clock
      // instead of waiting to be stepped.
      const page = await site.visit({ ...window, query: '', prepare: muteLog });
      await page.call('enterFirstStage');
      const { updates, pictures } = await page.call('watch', SECONDS);
      // Closed before the next window opens, so that two games never compete for the processor.
      await page.close();
      measures.push(
        { name: `${name}-pictures`, figure: pictures, unit: 'a second' },
        { name: `${name}-updates`, figure: updates, unit: 'a second' },
      );
    }
    return measures;
  } finally {
    await site.close();
  }
}
