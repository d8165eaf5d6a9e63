import { Site } from '../browser/Site';
import { median } from './cpuTime';
import type { Measure } from './main';
import { muteLog, threadTime } from './pageTime';

/** The collector runs during some of them. */
const OPENINGS = 9;
const LISTED = 4;
/** The screens of the two kinds of battle, and the one that the game can open only once. */
const LEFT_OUT = ['PanelGame', 'PanelSecondaryGame', 'PanelLoading'];

/**
 * What it costs the page's thread to open a panel again: building, binding, filling, and one update. `panel` also reads
 * and decodes the pictures that were released when it closed. `panel-soon` finds them still there, as a player does who
 * comes back before others have taken their room.
 */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/reopening')>({ script: 'tools/bench/pages/reopening.ts' });
  try {
    const page = await site.visit({ size: [180, 320], prepare: muteLog });
    await page.startFrom(await page.call('grow', 'mid'));
    const openings: Measure[] = [];
    const soon: number[] = [];
    for (const name of await page.call('panelNames')) {
      if (LEFT_OUT.includes(name)) continue;
      await page.reload();
      await page.call('meet', name);
      const reopen = async () => {
        const times: number[] = [];
        for (let round = 0; round < OPENINGS; round++) {
          await page.call('clearScreen');
          times.push(await threadTime(page, () => page.call('reopen', name)));
          await page.step(0.3);
        }
        return median(times);
      };
      soon.push(await reopen());
      await page.call('leaveNoPictures');
      openings.push({ name: `opening ${name}`, figure: await reopen(), unit: 'ms' });
      if (page.errors.length > 0) throw new Error(`${name}: ${page.errors.join('\n')}`);
    }

    openings.sort((first, second) => second.figure - first.figure);
    const figure = median(openings.map(opening => opening.figure));
    return [
      { ...openings[0], name: 'panel' },
      ...openings.slice(0, LISTED),
      { name: 'panel-median', figure, unit: `ms, of ${openings.length} panels` },
      { name: 'panel-soon', figure: Math.max(...soon), unit: 'ms' },
    ];
  } finally {
    await site.close();
  }
}
