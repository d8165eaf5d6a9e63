import type { Page } from 'playwright-core';
import type { GamePage } from '../browser/GamePage';

/** The milliseconds for which the page's main thread runs during `work`, however busy the machine is. */
export async function threadTime({ devTools }: Pick<GamePage, 'devTools'>, work: () => Promise<unknown>) {
  const seconds = async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'ThreadTime')?.value ?? Number.NaN;
  };
  await devTools.send('Performance.enable');
  const before = await seconds();
  await work();
  return 1000 * ((await seconds()) - before);
}

const WARM_UP_FRAMES = 200;
const FRAMES = 400;

/** The mean CPU time of a frame, drawing included, once the code has warmed up. */
export async function frameTime(page: GamePage<Pick<typeof import('./pages/race'), 'playFrames'>>): Promise<number> {
  await page.call('playFrames', WARM_UP_FRAMES);
  return (await threadTime(page, () => page.call('playFrames', FRAMES))) / FRAMES;
}

/** With a debugger attached, as here, the browser sends it a stack trace for each line. A player's doesn't. */
export const muteLog = (page: Page) => page.addInitScript('console.log = () => {};');
