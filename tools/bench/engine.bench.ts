import { median } from './cpuTime';
import type { Measure } from './main';
import { onDrawingPage } from './pages/onDrawingPage';

/** Each time a page loads, its code is compiled a little differently. */
const LOADS = 7;

/** What our layer costs: 2,000 moving sprites through our nodes against the same in bare PixiJS. */
export default async (): Promise<Measure[]> => {
  const races: number[][] = [];
  await onDrawingPage(async page => {
    for (let load = 0; load < LOADS; load++) {
      races.push(await page.call('movingSprites', 2000));
      await page.reload();
    }
  });
  return [
    { name: 'engine', figure: median(races.map(([ours, bare]) => ours / bare)), unit: 'times bare PixiJS' },
    { name: 'engine-frame', figure: median(races.map(([ours]) => ours)), unit: 'ms' },
    { name: 'engine-bare-frame', figure: median(races.map(([, bare]) => bare)), unit: 'ms' },
  ];
};
