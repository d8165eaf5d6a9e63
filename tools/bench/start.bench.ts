import type { Page } from 'playwright-core';
import { Site } from '../browser/Site';
import { median } from './cpuTime';
import type { Measure } from './main';
import { muteLog } from './pageTime';

/** A weak line: 1.6 Mbit a second down, and 150 ms to the server and back. */
const LINE = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 94_000 };
const PHONE = [390, 844] as const;
const VISITS = 3;
const SLOWDOWN = 4;
const PATIENCE_SECONDS = 120;

/** The story asks for its music as it opens, and the battle publishes itself. */
const WATCH = `
  performance.setResourceTimingBufferSize(10000);
  globalThis.tavo_splash = {
    end: () => {
      performance.mark('loading');
      document.getElementById('splash')?.remove();
    },
  };
  const watch = setInterval(() => {
    if (!(globalThis.GameController?._curTime_ > 0)) return;
    performance.mark('battle');
    clearInterval(watch);
  }, 20);`;
const MOMENTS = `[
  performance.getEntriesByName('loading')[0],
  performance.getEntriesByType('resource').find(({ name }) => /sound-\\w*bgm/.test(name)),
  performance.getEntriesByName('battle')[0],
].map(({ startTime }) => startTime / 1000)`;

/** The seconds from the address to each screen of a new player, whose browser knows nothing of the game. */
async function visitFirst(site: Site): Promise<number[]> {
  const prepare = async (page: Page) => {
    await muteLog(page);
    await page.addInitScript(WATCH);
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Network.enable');
    await devTools.send('Network.emulateNetworkConditions', LINE);
  };
  const game = await site.visit({ size: [180, 320], query: '', prepare });
  await game.until("performance.getEntriesByName('battle')[0]", PATIENCE_SECONDS);
  const moments: number[] = await game.page.evaluate(MOMENTS);
  await game.close();
  return moments;
}

async function measureFirstVisits(): Promise<Measure[]> {
  const site = await Site.open();
  try {
    // Only the first player of all waits until the server has packed the files.
    await visitFirst(site);
    const visits: number[][] = [];
    while (visits.length < VISITS) visits.push(await visitFirst(site));
    const names = ['start-loading', 'start-story', 'start-battle'];
    return names.map((name, index) => ({ name, figure: median(visits.map(visit => visit[index])), unit: 's' }));
  } finally {
    await site.close();
  }
}

/** The seconds until a player at the road's end has his main screen again, on a slow processor. */
async function measureSecondVisit(): Promise<Measure> {
  const site = await Site.open<typeof import('./pages/lateVisit')>({
    script: 'tools/bench/pages/lateVisit.ts',
    minify: true,
  });
  try {
    const game = await site.visit({ size: PHONE, query: '', prepare: muteLog });
    await game.until('globalThis.pageScript?.isStoryThere()', PATIENCE_SECONDS);
    await game.call('grow');
    const visits: number[] = [];
    // The visit that fetches what the main screen shows does not count.
    for (let visit = 0; visit <= VISITS; visit++) {
      await game.devTools.send('Emulation.setCPUThrottlingRate', { rate: visit ? SLOWDOWN : 1 });
      await game.page.goto(site.address);
      await game.until('globalThis.pageScript?.isMainScreenThere()', PATIENCE_SECONDS);
      if (visit) visits.push(await game.page.evaluate('performance.now() / 1000'));
    }
    return { name: 'start-again', figure: median(visits), unit: 's, processor slowed four times' };
  } finally {
    await site.close();
  }
}

export default async (): Promise<Measure[]> => [...(await measureFirstVisits()), await measureSecondVisit()];
