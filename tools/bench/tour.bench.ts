import { Site } from '../browser/Site';
import type { Measure } from './main';
import { threadTime } from './pageTime';

/** One in each land. */
const STAGES = [3, 8, 13, 18, 23];

/**
 * A visit to every heavy screen and every land: the longest first drawing, in which pictures are uploaded, glyphs are
 * drawn and the ground is cut, and the memory of the pictures that stay loaded. The graphics card holds those of them
 * that were drawn in the last minute, with a third more for their smaller copies.
 */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/panels')>({ script: 'tools/bench/pages/panels.ts' });
  try {
    const page = await site.visit({ size: [360, 640] });
    let mostBytes = 0;
    const visit = async (open: () => Promise<unknown>) => {
      await open();
      await page.step(1);
      const milliseconds = await threadTime(page, () => page.call('draw'));
      mostBytes = Math.max(mostBytes, await page.call('pictureBytes'));
      await page.call('closeAll');
      return milliseconds;
    };

    const panels = await page.call('prepare');
    const ofPanels: number[] = [];
    const ofBattles: number[] = [];
    await visit(() => page.call('open', 'PanelPrompt'));
    for (const name of panels) ofPanels.push(await visit(() => page.call('open', name)));
    for (const stage of STAGES) ofBattles.push(await visit(() => page.call('openBattle', stage)));
    if (page.errors.length > 0) throw new Error(page.errors.join('\n'));
    return [
      { name: 'first-drawing-panel', figure: Math.max(...ofPanels), unit: 'ms' },
      { name: 'first-drawing-battle', figure: Math.max(...ofBattles), unit: 'ms' },
      { name: 'pictures-most', figure: mostBytes / 1e6, unit: 'MB' },
      { name: 'pictures-kept', figure: (await page.call('pictureBytes')) / 1e6, unit: 'MB' },
    ];
  } finally {
    await site.close();
  }
}
