/*
 * Plays the game in a browser while something goes wrong, and checks that it recovers or tells the
 * player in words. The groups share one `site`, opened once, while `game` holds the page of the
 * moment. The helpers read `game` when they are called, so openRoad or a visit has to come before
 * panels, spotOf or enterBattle. Faults that must meet the first load go into the prepare
 * callback; later ones are laid on the open page. The first two groups close their page after each
 * test, but the third hands one page from test to test, so its order matters.
 */
import { join } from 'node:path';
import type { Page, Route } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import { GamePage, type PageOptions } from '../../tools/browser/GamePage';
import { Site } from '../../tools/browser/Site';
import { localService } from '../../tools/headless/localService';
import type * as faultsPage from './pages/faults';

type Script = typeof faultsPage;

/**
 * A tuple, so that it can also be spread into the two arguments of `resize`.
 */
const SIZE = [360, 640] as const;
const HOUR_MS = 3_600_000;
/**
 * Real milliseconds, whatever the page's own clock says. Vitest's poll would otherwise give up
 * after one second, too soon for a page that still has to load.
 */
const PATIENTLY = { timeout: 40_000 };
/** The browser puts its pages together without a graphics card, and may lose its graphics process again and again. */
const NO_CARD = [
  '--disable-gpu-compositing',
  '--disable-gpu-process-crash-limit',
  '--disable-domain-blocking-for-3d-apis',
];

let site: Site<Script>;
/**
 * Set anew by each test of the first two groups, and once for the group at the end, whose last
 * test replaces it with a second tab.
 */
let game: GamePage<Script>;

beforeAll(async () => {
  site = await Site.open({ script: 'tests/browser/pages/faults.ts', service: await localService(), switches: NO_CARD });
});

afterAll(() => site?.close());

/** All but the browser's own lines about requests that failed. */
const gameErrors = () => game.errors.filter(text => !text.startsWith('Failed to load resource'));
const panels = async (): Promise<string[]> => (await game.call('look')).panels;

/**
 * Answers once the road is open, so a fault in `prepare` has to be overcome before this returns. A
 * test that wants its fault later lays its route after this call.
 */
async function openRoad(prepare?: PageOptions['prepare'], address = site.address): Promise<void> {
  game = await GamePage.open(site.browser, address, { size: SIZE, prepare });
  await game.call('openRoad');
}

/**
 * Turns a missing spot into an error that names the path, so that no tap goes out without a place.
 */
async function spotOf(path: string) {
  const spot = await game.call('spotOf', path);
  if (!spot) throw new Error(`There is no ${path}.`);
  return spot;
}

/**
 * Needs the button on the screen, as it is after openRoad. The tap only begins the change; waiting
 * for the panel is what proves that the files of the battle have arrived.
 */
async function enterBattle(): Promise<void> {
  await game.tap(await spotOf('CC_buttonEnter'));
  await game.call('waitFor', 'PanelGame');
}

async function winBattle(): Promise<void> {
  // Gives the battle 60 rounds of two game seconds and takes a fork whenever an arrow shows.
  // Running out of time raises no error here: the check of the stage after the loop has to catch
  // it.
  for (let seconds = 0; seconds < 120 && !(await panels()).includes('PanelGameSettlement'); seconds += 2) {
    const { arrow } = await game.call('look');
    if (arrow) await game.tap(arrow);
    await game.step(2);
  }
  expect(await game.call('belongings')).toMatchObject({ stage: 2 });
}

/**
 * Makes a prepare callback. An init script runs in each new document ahead of the page's own
 * scripts, so the game already finds the changed browser when it starts, and again after a reload.
 */
const runs = (script: string) => (page: Page) => page.addInitScript(script);

/** The first requests for each file that matches meet the fault. */
function failsAtFirst(files: RegExp, fault: (route: Route) => unknown, times = 1) {
  // Counted for each full address apart, so one pattern that matches three files fails three first
  // requests. The map belongs to one call of failsAtFirst, so no count leaks into another test.
  const met = new Map<string, number>();
  return (page: Page) =>
    page.route(files, route => {
      const url = route.request().url();
      const count = met.get(url) ?? 0;
      // Counted before the fault runs, because a fault may take long or never answer. A repeated
      // request for the same file must not pass for the first one meanwhile.
      met.set(url, count + 1);
      // With `times` at 4 the counts 0, 1, 2 and 3 meet the fault, and the fifth request, which
      // finds a count of 4, goes through.
      return count < times ? fault(route) : route.continue();
    });
}

describe('on a bad line', () => {
  afterEach(() => game?.close());

  test('files that are cut off, refused or replaced by a web page are fetched again', async () => {
    await openRoad(async page => {
      await failsAtFirst(/manifest\.|Map1\./, route => route.abort())(page);
      // Four losses in a row for one file: a loader that gave up after three or four attempts
      // would never show the road.
      await failsAtFirst(/fgui-load\..*json/, route => route.abort(), 4)(page);
      await failsAtFirst(/cfg-db|fgui-game\..*webp/, route => route.fulfill({ status: 503 }))(page);
      // Without a status the answer counts as 200, so only its type and body show that this is no
      // JSON.
      await failsAtFirst(/fgui-stage\..*json/, route => route.fulfill({ contentType: 'text/html', body: '<p>' }))(page);
      // Some browsers take half an answer for a whole one.
      await failsAtFirst(/fgui-main\..*json/, route => route.fulfill({ body: '{"half' }))(page);
    });
    await enterBattle();
    expect([await panels(), gameErrors()]).toEqual([['PanelGame'], []]);
  });

  test('a request that is never answered is given up and made again', async () => {
    // Leaves the route without any answer, so the request hangs. Moving the page's clock on by 15
    // seconds makes its own time limit run out at once, with no real waiting.
    const neverAnswer = () => game.page.clock.fastForward(15_000);
    // The clock has to be installed before the page loads, or the game's timers would run on real
    // time and `fastForward` would not reach them.
    await openRoad(page => page.clock.install());
    await failsAtFirst(/Map1\./, neverAnswer)(game.page);
    await enterBattle();
    expect([await panels(), gameErrors()]).toEqual([['PanelGame'], []]);
  });

  test('each file comes once, also where the browser hands out nothing that a page has preloaded', async () => {
    const asked: string[] = [];
    await openRoad(async page => {
      // Listens before the page loads, so that the very first requests are counted too.
      page.on('request', request => asked.push(new URL(request.url()).pathname));
      // A preload is only for requests of its own kind.
      await page.addInitScript(`{
        const { fetch } = window;
        window.fetch = (address, options) => fetch(address, { ...options, credentials: 'omit' });
      }`);
    });
    const files = asked.filter(path => path.startsWith('/res/'));
    // Makes sure that something was recorded at all, since an empty list would pass the next
    // check.
    expect(files).toContainEqual(expect.stringContaining('fgui-load'));
    // A set drops repeats and keeps the order, so the two lists are equal only if no file was
    // asked for twice.
    expect(files).toEqual([...new Set(files)]);
    // WebKit never asks again for a second one, if that is preloaded and fails.
    expect(asked.filter(path => path.startsWith('/assets/'))).toHaveLength(1);
  });

  test('only who waits in front of the screen is told that it loads, and only while he waits', async () => {
    // Requests that are kept without an answer, so that the test decides when loading ends.
    const held = { battle: [] as Route[], pets: [] as Route[] };
    game = await site.visit({
      size: [180, 320],
      query: '',
      prepare: async page => {
        await page.route(/fgui-game\./, route => held.battle.push(route));
        await page.route(/fgui-pet\./, route => held.pets.push(route));
      },
    });
    const notice = game.page.getByText('加载中…');
    // `pageScript` may not exist yet while the page loads, hence the question mark; the condition
    // is then just not met.
    await game.until("globalThis.pageScript?.look().panels.includes('PanelStartPlot')");
    await expect.poll(() => held.battle.length, PATIENTLY).toBeGreaterThan(0);
    // Real time in which a notice could wrongly appear. The battle's files are known to be under
    // way by now, but the player is looking at the story and waits for nothing.
    await game.page.waitForTimeout(2500);
    expect(await notice.count()).toBe(0);

    await game.call('openPets');
    await notice.waitFor(PATIENTLY);
    // Taken away before the held requests go on. A request that was caught after the loop below
    // had ended would hang for good, and the panel with it.
    await game.page.unroute(/fgui-pet\./);
    for (const route of held.pets) await route.continue();
    // The battle's requests are still held at this point, so the notice has to go although
    // something is still loading.
    await notice.waitFor({ state: 'detached', ...PATIENTLY });
    expect(await panels()).toContain('PanelPet');
  });

  test('without a network the game says so, and goes on by itself when that is back', async () => {
    await openRoad();
    await game.page.context().setOffline(true);
    // Not awaited yet: the battle cannot open without its files, and the network comes back only
    // further down. Awaiting here would wait for ever.
    const entering = enterBattle();
    await game.page.getByText('网络已断开').waitFor(PATIENTLY);
    await game.page.context().setOffline(false);
    await entering;
    expect([await panels(), gameErrors()]).toEqual([['PanelGame'], []]);
    expect(await game.page.getByText('网络已断开').count()).toBe(0);
  });

  test('a file that the browser keeps cut off is fetched past its cache', async () => {
    // Acts like a cache that holds the first 999 bytes of these files. Asking again in the usual
    // way gives the same half; a fetch with `cache: 'reload'` gets the whole file.
    const keepHalves = `{
      const { fetch } = window;
      window.fetch = async (address, options) => {
        const response = await fetch(address, options);
        const isKept = /fgui-load|font_boot|cfg-db/.test(address) && options.cache !== 'reload';
        return isKept ? new Response((await response.arrayBuffer()).slice(0, 999)) : response;
      };
    }`;
    await openRoad(runs(keepHalves));
    expect(await panels()).toEqual(['PanelMain']);
  });

  test.each<[string, (route: Route) => unknown]>([
    ['lacks its', route => route.fulfill({ status: 404 })],
    ['still sends an earlier', route => route.fulfill({ body: '{"resources":{}}\n' })],
  ])('a server that %s list of files stops nobody who loses a request twice', async (_, answer) => {
    await openRoad(async page => {
      await page.route(/res\/manifest\.json/, answer);
      // The third request gets through, if the page keeps asking although the list of files is
      // missing or names nothing.
      await failsAtFirst(/cfg-db/, route => route.abort(), 2)(page);
    });
    expect(await panels()).toEqual(['PanelMain']);
  });

  test.each<[string, (route: Route) => unknown]>([
    ['tells that its old files are missing', route => route.fulfill({ status: 404 })],
    ['sends its start page for them', route => route.fulfill({ contentType: 'text/html', body: '<p>' })],
    ['lets no other page know', route => route.abort()],
  ])('a page whose build has been replaced asks for a reload, also where the server %s', async (_, answer) => {
    await openRoad();
    // Laid only when the road is open: the page has started with the true list, and from now on
    // the server names no files and has none of the old ones. That is how a replaced build looks
    // from an open page.
    await game.page.route(/\/res\//, route =>
      route.request().url().endsWith('/manifest.json') ? route.fulfill({ body: '{"resources":{}}\n' }) : answer(route),
    );
    // Its step never ends, since the page waits for good.
    enterBattle().catch(() => {});
    expect(await game.page.getByRole('alert').textContent(PATIENTLY)).toContain('新版本');
  });

  test.each([
    ['a script that does not arrive', /assets\/index/],
    ['a first screen that does not', /fgui-load/],
  ])('%s leaves a button to try again', async (_, file) => {
    game = await site.visit({ size: SIZE, query: '', prepare: page => page.route(file, route => route.abort()) });
    const retry = game.page.getByRole('button', { name: '重试' });
    await retry.waitFor(PATIENTLY);
    // Has to come before the click, or the new attempt would run into the same refusal.
    await game.page.unroute(file);
    await retry.click();
    // A frame that has been counted proves that the game itself runs, not just that the button is
    // gone.
    await game.until('globalThis.pageScript?.frames() > 0');
  });

  test('so does one that stands still on its way, but not before a slow line has had its time', async () => {
    const offers: boolean[] = [];
    const standStill = (page: Page) =>
      page.route(/assets\/index/, async route => {
        // The script stays unanswered while the page's clock moves. After 20 seconds there must be
        // no button; 15 more make 35, and then it must be there. The limit may lie anywhere
        // between.
        for (const milliseconds of [20_000, 15_000]) {
          await page.clock.fastForward(milliseconds);
          offers.push(await page.getByRole('button', { name: '重试' }).isVisible());
        }
        await route.continue();
      });
    // The clock comes first, since the route moves it as soon as the script is asked for.
    game = await site.visit({ size: SIZE, prepare: page => page.clock.install().then(() => standStill(page)) });
    expect(offers).toEqual([false, true]);
  });
});

describe('in a poor home', () => {
  afterEach(() => game?.close());

  test('a static server without the service, at a sub-path and over plain HTTP, is enough', async () => {
    const address = 'http://games.test/rpg/vesqora/';
    const serve = (route: Route) => {
      // Takes the sub-path off, so that `/rpg/vesqora/assets/a.js` becomes `assets/a.js`, and the
      // bare folder, which leaves an empty string, becomes the start page.
      const file = new URL(route.request().url()).pathname.replace('/rpg/vesqora/', '') || 'index.html';
      // A file that does not exist makes `fulfill` reject, which turns into a plain 404. Requests
      // for the service under this path end the same way.
      return route.fulfill({ path: join(site.folder, file) }).catch(() => route.fulfill({ status: 404 }));
    };
    await openRoad(page => page.route(`${address}**`, serve), address);
    await enterBattle();
    // The browser calls its own machine secure even over HTTP, so another host name is needed to
    // get false here. The errors are taken whole, without gameErrors, so even one failed request
    // would show.
    expect([await game.page.evaluate('isSecureContext'), game.errors]).toEqual([false, []]);
  });

  test('a browser that cannot read the script says so', async () => {
    // No browser can parse this, so not one line of the script runs. The message has to come from
    // the page around it.
    const newerLanguage = (route: Route) => route.fulfill({ contentType: 'text/javascript', body: 'one |> other' });
    game = await site.visit({ size: SIZE, query: '', prepare: page => page.route(/assets\/index/, newerLanguage) });
    await game.page.getByRole('button', { name: '重试' }).waitFor(PATIENTLY);
    expect(await game.page.getByRole('status').textContent()).toContain('浏览器太旧');
  });

  test('a game that fails at every frame asks for its script once more at most', async () => {
    const asked: string[] = [];
    const prepare = (page: Page) => {
      page.on('request', request => asked.push(new URL(request.url()).pathname));
      return page.addInitScript('delete Array.prototype.findLast');
    };
    game = await site.visit({ size: SIZE, query: '', prepare });
    // More than nine errors show that the frames go on failing, so the count of requests below is
    // taken after the page has had many occasions to ask again.
    await expect.poll(() => game.errors.length, PATIENTLY).toBeGreaterThan(9);
    // Two at most: the first load and one more attempt.
    expect(asked.filter(path => path.startsWith('/assets/')).length).toBeLessThan(3);
  });

  test.each([
    ['Version/18.0 Safari/605.1.15', true],
    ['Gecko/20100101 Firefox/140.0', false],
  ])('%s is asked to keep the storage, unless it would ask the player: %s', async (name, isAsked) => {
    // Notes the question before it refuses, so the test sees both that it was asked and that a
    // refusal leaves no error behind.
    const script = `
      Object.defineProperty(navigator, 'userAgent', { value: '${name}' });
      globalThis.isAsked = false;
      StorageManager.prototype.persist = async () => { isAsked = true; throw new TypeError('refused'); };`;
    game = await site.visit({ size: SIZE, prepare: runs(script) });
    expect([await game.page.evaluate('isAsked'), game.errors]).toEqual([isAsked, []]);
  });

  test('a browser without sound is played in silence', async () => {
    game = await site.visit({ size: SIZE, prepare: runs('delete globalThis.AudioContext') });
    // The first touch is the moment at which the game would begin to sound.
    await game.page.mouse.click(180, 320);
    await game.step(1);
    expect(game.errors).toEqual([]);
  });

  // Answers only after the event has come, so the game has been told before the test goes on.
  // Asking the canvas for `webgl2` again gives the context that the game draws with, not a second
  // one.
  const loseContext = (page: Page) =>
    page.evaluate(`new Promise(done => {
      const canvas = document.querySelector('canvas');
      canvas.addEventListener('webglcontextlost', () => done());
      canvas.getContext('webgl2').getExtension('WEBGL_lose_context').loseContext();
    })`);

  test('a WebGL context that never comes back is told in words', async () => {
    game = await site.visit({ size: SIZE, prepare: page => page.clock.install() });
    await loseContext(game.page);
    // A context lost through this extension stays lost until `restoreContext` is called, which
    // nobody does here. Ten seconds on the page's clock are enough for the game to give up hope.
    await game.page.clock.fastForward(10_000);
    expect(await game.page.getByRole('alert').textContent()).toContain('画面已中断');
  });

  test('so is one that was lost while the game was still loading', async () => {
    const loseMeanwhile = (page: Page) =>
      page.route(/fgui-load\..*json/, async route => {
        // The route holds back the data of the first screen until the canvas exists and has lost
        // its context, so the loss falls into the loading.
        await page.waitForSelector('canvas');
        await loseContext(page);
        await route.continue();
      });
    game = await site.visit({ size: SIZE, prepare: page => page.clock.install().then(() => loseMeanwhile(page)) });
    await game.page.clock.fastForward(10_000);
    expect(await game.page.getByRole('alert').textContent()).toContain('画面已中断');
  });

  test.each([
    ['full', "Storage.prototype.setItem = () => { throw new DOMException('', 'QuotaExceededError'); }"],
    ['forbidden', "Object.defineProperty(window, 'localStorage', { get() { throw new DOMException('denied'); } })"],
  ])('a storage that is %s is reported once, and the game can be played', async (_, script) => {
    await openRoad(runs(script));
    await enterBattle();
    // The list must have exactly one entry, however often the game tries to save during the
    // battle.
    expect(gameErrors()).toEqual([expect.stringContaining('could not be written')]);
  });
});

describe('in the middle of things', () => {
  const setDate = (shift: number) =>
    game.page.evaluate(`vesqoraTest.clock.setDate(vesqoraTest.clock.now() + ${shift})`);
  // Puts its own property over the one that the document inherits. It has to be configurable, or
  // the second call could not change it back. The event is sent by hand, since the browser itself
  // has noticed nothing.
  const setHidden = (value: boolean) =>
    game.page.evaluate(`
      Object.defineProperty(document, 'hidden', { value: ${value}, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));`);

  // Loses the context and brings it back until it has been restored `times` times. With 2, the
  // first return leaves `left` at 1 and the context is lost again within the event, ahead of the
  // game's ordinary listeners; the second leaves 0 and the loop ends. The listener stays on the
  // canvas, but at zero or below it does nothing more.
  const loseContextAndBack = (times: number) =>
    game.page.evaluate(`(async () => {
      const pause = () => new Promise(done => setTimeout(done, 50));
      const canvas = document.querySelector('canvas');
      const gl = canvas.getContext('webgl2');
      const extension = gl.getExtension('WEBGL_lose_context');
      let left = ${times};
      canvas.addEventListener('webglcontextrestored', () => --left > 0 && extension.loseContext(), { capture: true });
      extension.loseContext();
      while (left > 0) {
        await pause();
        vesqoraTest.draw();
        if (gl.isContextLost()) extension.restoreContext();
      }
      await pause();
    })()`);

  // The keys complete the titles of the tests. The table is run through twice, on the main screen
  // and in a battle, so each entry has to put the page back as it was, apart from the clock.
  const MISHAPS: Record<string, () => Promise<unknown>> = {
    'a lost WebGL context': () => loseContextAndBack(1),
    'a WebGL context that is lost again as it comes back': () => loseContextAndBack(2),
    'the death of the graphics process': async () => {
      // Starts listening before the crash, since the event could otherwise be missed. The
      // `setTimeout` lets the other listeners for the same event finish first.
      const restored = game.page.evaluate(`new Promise(done =>
        document.querySelector('canvas').addEventListener('webglcontextrestored', () => setTimeout(done), { once: true }))`);
      await (await site.browser.newBrowserCDPSession()).send('Browser.crashGpuProcess');
      await restored;
    },
    'a phone that is turned and turned back': async () => {
      await game.resize(640, 360);
      // Shows the game in its turned shape before it is turned back; otherwise the two sizes could
      // cancel out unseen.
      await game.shot();
      await game.resize(...SIZE);
    },
    'an hour in a pocket': async () => {
      await setHidden(true);
      await game.page.evaluate(`vesqoraTest.clock.skip(${HOUR_MS})`);
      await setHidden(false);
    },
    'a clock set back by two days': () => setDate(-48 * HOUR_MS),
    'a clock set forward by a week': () => setDate(7 * 24 * HOUR_MS),
  };

  /** The mean difference of two pictures' colours, from 0 to 255. */
  async function difference(...pictures: Buffer[]): Promise<number> {
    const [first, second] = await Promise.all(pictures.map(picture => sharp(picture).raw().toBuffer()));
    // Compares byte by byte: [10, 20] and [12, 20] differ by 2 in all, so by 1 on average. The
    // pictures must have the same size, or a missing byte makes the result NaN, which fails the
    // check.
    return first.reduce((sum, value, index) => sum + Math.abs(value - second[index]), 0) / first.length;
  }

  async function survive(mishap: string): Promise<void> {
    const before = await game.shot();
    await MISHAPS[mishap]();
    // Small differences in a few pixels pass; a screen that came back black or without a part does
    // not.
    expect(await difference(before, await game.shot())).toBeLessThan(1);
    // Time moves only after the second picture, since a running game would change it. The battle
    // tests count on this being exactly one second.
    await game.step(1);
    expect(gameErrors()).toEqual([]);
  }

  // One player meets them all, in this order.
  beforeAll(() => openRoad());
  afterAll(() => game?.close());

  test.each(Object.keys(MISHAPS))('a screen outlasts %s', survive);

  test('with the service gone, a double tap begins one battle', async () => {
    await game.page.route(/\/api\//, route => route.abort());
    const spot = await spotOf('CC_buttonEnter');
    // Three taps on one spot, with no wait for the panel in between.
    for (let tap = 0; tap < 3; tap++) await game.tap(spot);
    await game.call('waitFor', 'PanelGame');
    await game.step(4);
    expect([await panels(), await game.call('battlesBegun')]).toEqual([['PanelGame'], 1]);
  });

  test.each(Object.keys(MISHAPS))('a battle outlasts %s, and counts only the time that it ran', async mishap => {
    const began = await game.call('battleSeconds');
    await survive(mishap);
    // The mishap itself must add nothing: the second comes from the step in `survive`. The check
    // allows half a second either way, so a counted hour would stand out at once.
    expect((await game.call('battleSeconds')) - began).toBeCloseTo(1, 0);
  });

  test('the battle is won, and a page that is killed over its result has paid once', async () => {
    await winBattle();
    const won = await game.call('belongings');
    const context = game.page.context();
    // A crash tells the page nothing, unlike a reload.
    await Promise.all([game.page.waitForEvent('crash'), void game.devTools.send('Page.crash').catch(() => {})]);
    // A new tab in the same context shares its storage with the dead page, so what was saved
    // before the crash is what counts. Equal belongings mean that the prize was neither lost nor
    // paid again.
    game = await GamePage.openTab(context, site.address);
    await game.call('waitFor', 'PanelMain');
    expect(await game.call('belongings')).toEqual(won);
  });
});

test('on the real clock frames run, sound waits for the first touch, and 120 Hz gives 60 updates', async () => {
  // Counts the sounds that begin, and still plays them.
  const watch = `
    globalThis.sounding = 0;
    const { start } = AudioBufferSourceNode.prototype;
    AudioBufferSourceNode.prototype.start = function (...values) { sounding += 1; start.apply(this, values); };`;
  game = await site.visit({ size: [180, 320], query: '', prepare: runs(watch) });
  await game.until("globalThis.pageScript?.look().panels.includes('PanelStartPlot')");
  expect(await game.page.evaluate('sounding')).toBe(0);
  await game.page.mouse.click(90, 160);
  await game.until('sounding > 0');

  // Takes over the refreshes. One real refresh lets the callback that is already waiting run and
  // queue itself in `waiting`. The first refresh by hand lies a second ahead and swallows that gap
  // before counting starts. Then 60 refreshes at 120 Hz cover half a second, in which 60 updates a
  // second make 30. `splice(0)` empties the queue first, so callbacks added meanwhile wait for the
  // next refresh.
  const updatesInHalfASecond = await game.page.evaluate(`(async () => {
    const waiting = [];
    const nextRefresh = requestAnimationFrame.bind(window);
    window.requestAnimationFrame = callback => waiting.push(callback);
    await new Promise(nextRefresh);
    const refresh = time => waiting.splice(0).forEach(callback => callback(time));
    const began = performance.now() + 1000;
    refresh(began);
    const before = pageScript.frames();
    for (let count = 1; count <= 60; count++) refresh(began + (count * 1000) / 120);
    return pageScript.frames() - before;
  })()`);
  expect([updatesInHalfASecond, game.errors]).toEqual([30, []]);
  await game.close();
});
