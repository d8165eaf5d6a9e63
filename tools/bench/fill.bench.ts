/*
 * Times how long the game's scenes take to draw, as a multiple of one plain picture drawn in the
 * same page, so that the speed of the machine largely cancels out. Battles, the story, the main
 * pages and some dialogs are each brought up, warmed up where the page is new, and handed to
 * worstOf. The scenes run strictly one after another, because two at once would disturb each
 * other's times. The highest battle and the highest screen become the headline figures, and the
 * single scenes follow them.
 */
import { MAIN_PAGE } from '@/config/kinds';
import type { GamePage } from '../browser/GamePage';
import { Site } from '../browser/Site';
import { median } from './cpuTime';
import type { Measure } from './main';
import { muteLog } from './pageTime';

type Script = typeof import('./pages/fill');

const STORY_SECONDS = 24;
/** Of all dialogs these cover the most, and each other. */
const DIALOGS = ['PanelRoleInfo', 'PanelEquipmentDetail'];
const UNIT = 'times one plain picture';

/**
 * What the pixels of a frame cost. This browser fills them in software, and so stands in for a weak graphics chip.
 * Each scene is timed at several moments, and its worst counts.
 */
export default async function measure(): Promise<Measure[]> {
  const site = await Site.open<Script>({ script: 'tools/bench/pages/fill.ts' });
  // Gathers the plain picture's times from all scenes, for the absolute figure at the end.
  const plainTimes: number[] = [];

  async function worstOf(page: GamePage<Script>, moments: number, secondsBetween: number): Promise<number> {
    let worst = 0;
    for (let moment = 0; moment < moments; moment++) {
      await page.step(secondsBetween);
      const { game, plain } = await page.call('timeDrawing');
      plainTimes.push(...plain);
      // Medians keep a single slow drawing from counting: with medians of 30 ms for the game and
      // 10 ms for the plain picture, this moment scores 3.
      worst = Math.max(worst, median(game) / median(plain));
    }
    // An error in the page fails the benchmark, since a broken scene might draw less and look
    // cheap.
    if (page.errors.length > 0) throw new Error(page.errors.join('\n'));
    return worst;
  }

  async function battle(enter: (page: GamePage<Script>) => Promise<void>): Promise<number> {
    const page = await site.visit({ prepare: muteLog });
    await enter(page);
    await page.call('warmUp');
    return worstOf(page, 8, 0.5).finally(() => page.close());
  }

  async function over(dialog: string): Promise<number> {
    const page = await site.visit({ prepare: muteLog });
    // The grown state is handed over before the reload, so the dialog opens on a freshly loaded
    // page.
    await page.startFrom(await page.call('grow', 'mid'));
    await page.reload();
    await page.call('show', dialog);
    await page.call('warmUp');
    return worstOf(page, 1, 1).finally(() => page.close());
  }

  try {
    const battles = {
      stage: await battle(page => page.call('enterFirstStage')),
      crowd: await battle(page => page.call('gatherCrowd', 50)),
      melee: await battle(page => page.call('startBrawl')),
    };

    const page = await site.visit({ prepare: muteLog });
    await page.call('prepare');
    await page.call('open', 'PanelStartPlot');
    await page.call('warmUp');
    // Twelve moments, 1.8 seconds apart, reach 21.6 seconds into the story.
    const screens: Record<string, number> = { story: await worstOf(page, STORY_SECONDS / 2, 1.8), main: 0 };
    for (const mainPage of Object.values(MAIN_PAGE)) {
      await page.call('closeAll');
      await page.call('showMainPage', mainPage);
      // All main pages share one figure, the highest, which is why it starts from 0.
      screens.main = Math.max(screens.main, await worstOf(page, 1, 1));
    }
    await page.close();
    for (const dialog of DIALOGS) screens[dialog] = await over(dialog);

    return [
      { name: 'fill-battle', figure: Math.max(...Object.values(battles)), unit: UNIT },
      { name: 'fill-screen', figure: Math.max(...Object.values(screens)), unit: UNIT },
      ...Object.entries({ ...battles, ...screens }).map(([name, figure]) => ({
        name: `filling ${name}`,
        figure,
        unit: 'times',
      })),
      { name: 'fill-plain', figure: median(plainTimes), unit: 'ms' },
    ];
  } finally {
    await site.close();
  }
}
