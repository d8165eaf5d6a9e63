/*
 * Adds up what the browser downloads on the way to the first stage, and what an empty page with
 * PixiJS takes, for comparison. Both pages are built minified, driven to the point of interest,
 * and only then asked for their timings, which become kilobytes in the end. The script in WATCH
 * has to be in place before the page's own code runs, because the mark it sets tells the downloads
 * of the start from later ones.
 */
import type { Page } from 'playwright-core';
import { Site } from '../browser/Site';
import type { Measure } from './main';

interface Download {
  address: string;
  began: number;
  bytes: number;
}

const MUSIC = /sound-\w*bgm/;
/**
 * Counted in the seconds that the waiting loop steps the game, half a second at a time, not by the
 * wall clock.
 */
const LONGEST_STORY = 120;

/** Notes when the game ends the splash, which it does as soon as it has a screen of its own to show. */
const WATCH = `
  performance.setResourceTimingBufferSize(10000);
  globalThis.tavo_splash = { end: () => performance.mark('first-frame') };`;

/** What has come over the line, headers included, as the browser counts it. */
const downloadsOf = (page: Page): Promise<Download[]> =>
  page.evaluate(`['navigation', 'resource']
    .flatMap(type => performance.getEntriesByType(type))
    .map(entry => ({ address: entry.name, began: entry.startTime, bytes: entry.transferSize }))`);

function total(name: string, downloads: Download[]): Measure {
  if (process.env.LIST_DOWNLOADS) console.table(downloads.toSorted((first, second) => second.bytes - first.bytes));
  // A kilobyte is 1,000 bytes here: downloads of 1,500 and 500 bytes make 2 kB, and an empty list
  // makes 0.
  return { name, figure: downloads.reduce((sum, { bytes }) => sum + bytes, 0) / 1000, unit: 'kB' };
}

async function measureGame(): Promise<Measure[]> {
  const script = 'tools/bench/pages/firstStage.ts';
  const site = await Site.open<typeof import('./pages/firstStage')>({ script, minify: true });
  try {
    const game = await site.visit({ size: [180, 320], prepare: page => page.addInitScript(WATCH) });
    for (let waited = 0; !(await game.call('isRunning')); waited += 0.5) {
      if (waited > LONGEST_STORY) throw new Error(`The first stage did not begin.\n${game.errors.join('\n')}`);
      await game.step(0.5);
    }
    const firstFrame: number = await game.page.evaluate(`performance.getEntriesByName('first-frame')[0].startTime`);
    const all = await downloadsOf(game.page);
    // What counts is when a download began, so one that is still running at the first frame
    // belongs to the start with all its bytes.
    const atStart = all.filter(({ began }) => began < firstFrame);
    const music = all.filter(({ address }) => MUSIC.test(address));
    // This still holds the downloads of the start, music aside, so the figures overlap and don't
    // add up to a total.
    const awaited = all.filter(download => !music.includes(download));
    return [total('start-kb', atStart), total('play-kb', awaited), total('play-music-kb', music)];
  } finally {
    await site.close();
  }
}

async function measureEmptyPage(): Promise<Measure> {
  const script = 'tools/bench/pages/empty.ts';
  const site = await Site.open<typeof import('./pages/empty')>({ script, withoutGame: true, minify: true });
  try {
    const empty = await site.visit({ query: '' });
    await empty.call('draw');
    return total('empty-kb', await downloadsOf(empty.page));
  } finally {
    await site.close();
  }
}

/** All that a new player's browser fetches, compressed. Set LIST_DOWNLOADS to see the files. */
export default async (): Promise<Measure[]> => [...(await measureGame()), await measureEmptyPage()];
