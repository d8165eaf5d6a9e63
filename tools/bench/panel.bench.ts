import { Site } from '../browser/Site';
import { median } from './cpuTime';
import type { Measure } from './main';
import { muteLog, threadTime } from './pageTime';

const OPENINGS = 9;
const LISTED = 4;

/** What it costs the browser to open each panel once its package is loaded: building, binding, filling, one update. */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/panels')>({ script: 'tools/bench/pages/panels.ts' });
  try {
    const page = await site.visit({ size: [180, 320], prepare: muteLog });
    const times = new Map((await page.call('prepare')).map((name): [string, number[]] => [name, []]));
    await page.call('keepPackages');
    // The first round loads the packages, and is not counted.
    for (let round = 0; round <= OPENINGS; round++) {
      for (const [name, ofPanel] of times) {
        const milliseconds = await threadTime(page, () => page.call('open', name));
        if (round > 0) ofPanel.push(milliseconds);
        await page.step(0.3);
        await page.call('closeAll');
      }
    }
    if (page.errors.length > 0) throw new Error(page.errors.join('\n'));

    const heaviest = [...times]
      .map(([name, ofPanel]) => ({ name: `opening ${name}`, figure: median(ofPanel), unit: 'ms' }))
      .sort((first, second) => second.figure - first.figure);
    return [{ ...heaviest[0], name: 'panel' }, ...heaviest.slice(0, LISTED)];
  } finally {
    await site.close();
  }
}
