import { Site } from '../browser/Site';
import type { Measure } from './main';
import { threadTime } from './pageTime';

/** One in each land. */
const STAGES = [3, 8, 13, 18, 23];
const SMALL = { width: 360, height: 640 };
/** The window that needs the most tiles of ground. */
const LARGEST = { width: 1080, height: 2520 };

/**
 * A visit to every heavy screen and every land: the longest first drawing, in which pictures are uploaded, glyphs are
 * drawn and the ground's tiles are made, and the memory of those tiles and of the loaded pictures. The graphics card
 * holds the pictures that were drawn in the last minute, with a third more for their smaller copies.
 */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<typeof import('./pages/panels')>({ script: 'tools/bench/pages/panels.ts' });
  try {
    const page = await site.visit({ size: [SMALL.width, SMALL.height] });
    let mostBytes = 0;
    const drawIn = async (window: typeof SMALL) => {
      await page.page.setViewportSize(window);
      await page.until(`pageScript.draw(), document.querySelector('canvas').width === ${window.width}`);
    };
    const visit = async (open: () => Promise<unknown>, showsGround = false) => {
      await open();
      await page.step(1);
      const milliseconds = await threadTime(page, () => page.call('draw'));
      if (showsGround) await drawIn(LARGEST);
      mostBytes = Math.max(mostBytes, await page.call('pictureBytes'));
      if (showsGround) await drawIn(SMALL);
      await page.call('closeAll');
      return milliseconds;
    };

    const panels = await page.call('prepare');
    const ofPanels: number[] = [];
    const ofBattles: number[] = [];
    await visit(() => page.call('open', 'PanelPrompt'));
    for (const name of panels) ofPanels.push(await visit(() => page.call('open', name)));
    for (const stage of STAGES) ofBattles.push(await visit(() => page.call('openBattle', stage), true));
    if (page.errors.length > 0) throw new Error(page.errors.join('\n'));
    await page.call('draw');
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
