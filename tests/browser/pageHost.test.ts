/*
 * Checks how the game gets on with the page and browser around it: sound, ads, clipboard, the back
 * key, leaving, and a host that the page brings itself. The page's script notes what the game is
 * told, and expectHeard compares those notes in order and clears them. `visit` opens the game at
 * its own address and starts it; visitPortal opens a foreign page that runs the same script and
 * leaves the start to the test. The first group shares one page, so each of its tests has to leave
 * the notes and panels empty.
 */
import type { Page, Route } from 'playwright-core';
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import { GamePage } from '../../tools/browser/GamePage';
import { Site } from '../../tools/browser/Site';
import type * as pageHostPage from './pages/pageHost';

let site: Site<typeof pageHostPage>;
let game: GamePage<typeof pageHostPage>;

async function visit(prepare?: (page: Page) => Promise<unknown>): Promise<void> {
  game = await site.visit({ size: [360, 640], prepare });
  await game.call('start');
}

/** Opens a page which isn't the game's own, and which runs the game's script. */
async function visitPortal(origin: string, headers = {}): Promise<void> {
  const html = await (await fetch(site.address)).text();
  // Picks the scripts out of the real start page and gives them full addresses, since relative
  // ones would point into the portal's folder.
  const scripts = [...html.matchAll(/src="\.\/(assets[^"]+)/g)].map(
    ([, file]) => `<script type="module" src="${site.address}${file}"></script>`,
  );
  const body = `<!doctype html><link rel="manifest" href="manifest.json">${scripts.join('')}`;
  const address = `${origin}games/vesqora/`;
  const prepare = async (page: Page) => {
    // The browser takes a page that comes from here for one of the open internet.
    await page.context().grantPermissions(['local-network-access']);
    // The address has no file behind it on the server; the route makes the page up, with whatever
    // headers the test wants.
    await page.route(`${address}*`, route => route.fulfill({ contentType: 'text/html', headers, body }));
  };
  game = await GamePage.open(site.browser, address, { size: [360, 640], prepare });
}

async function expectHeard(...texts: string[]): Promise<void> {
  // Compares the whole list in order, then clears it, so the next check starts from nothing. A
  // note too many fails as well as a missing one.
  await expect.poll(() => game.call('heardSoFar')).toEqual(texts);
  await game.call('forget');
}

async function expectPanels(...names: string[]): Promise<void> {
  // Panels open and close in game time, which passes here by half a second for each look.
  const panels = () => game.step(0.5).then(() => game.call('panels'));
  await expect.poll(panels).toEqual(names);
}

async function leaveByPrompt(): Promise<void> {
  await expectPanels('PanelPrompt');
  const leave = await game.call('spotOf', 'cc_button2');
  await game.page.touchscreen.tap(leave.x, leave.y);
}

async function giveUpAd(): Promise<void> {
  await game.page.getByRole('dialog').waitFor();
  // The card ignores a click that comes right after it opens, so an immediate tap here would be
  // lost.
  await game.page.waitForTimeout(500);
  await game.page.getByText('放弃奖励').tap();
}

beforeAll(async () => {
  site = await Site.open({ script: 'tests/browser/pages/pageHost.ts' });
});

afterAll(() => site?.close());

describe('a plain page without the service', () => {
  beforeAll(async () => {
    await visit();
    // As ad blockers do.
    await game.page.addStyleTag({ content: '.ad { display: none !important }' });
  });
  afterAll(() => game?.close());
  // Errors are not cleared between tests, so one that slips through fails the later tests too.
  afterEach(() => expect(game.errors).toEqual([]));

  test('offers only what a browser can do', async () => {
    const flags = Object.entries(await game.call('channel')).filter(([, value]) => value === true);
    expect(flags.map(([name]) => name)).toEqual([
      'isShareEnabled',
      'isSupportRecordShare',
      'isSupportClipboardData',
      'isShowLicenceInfo',
    ]);
  });

  test('is silent while it is hidden', async () => {
    await game.call('setHidden', true);
    await game.call('setHidden', false);
    await expectHeard('silence', 'sound');
  });

  test('the ad card pays when its countdown has run out, which stands while the page is hidden', async () => {
    const before = await game.call('coins');
    await game.call('openAd');
    await game.call('setHidden', true);
    // Read while the page is hidden. The 1.2 real seconds that follow are longer than one tick, so
    // a countdown that went on would show another number.
    const seconds = await game.page.getByRole('timer').textContent();
    await game.page.waitForTimeout(1200);
    expect(await game.page.getByRole('timer').textContent()).toBe(seconds);
    await game.call('setHidden', false);

    // Opening the card silences the game and so does hiding the page. Showing the page again keeps
    // it silent, because the card is still open. Sound returns when the card closes, and the
    // payment comes last.
    await expectHeard('silence', 'silence', 'silence', 'sound', 'paid true');
    expect(await game.call('coins')).toBe(before + 200);
    await game.call('waitFor', 'PanelGetItemDialog');
    // A tap in the corner closes the dialog with the prize, so that the next test finds no panel.
    await game.tap({ x: 4, y: 4 });
    await expectPanels();
  });

  test('no pinch on the ad card or beside it zooms the page, with fingers or on a touchpad', async () => {
    // Hidden first, so that the countdown stands and the card stays open during all the gestures.
    await game.call('setHidden', true);
    await game.call('openAd');
    // The first height lies on the card, the second beside it.
    for (const y of [320, 100]) {
      for (const [move, type] of (['touchStart', 'touchMove', 'touchMove', 'touchMove'] as const).entries()) {
        // Two fingers on both sides of x = 180 move apart: 30 pixels each at the start, then 60,
        // 90 and 120. The gap grows from 60 to 240, a fourfold zoom if the page allowed it.
        const touchPoints = [-1, 1].map((side, id) => ({ id, x: 180 + side * 30 * (move + 1), y }));
        await game.devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
      }
      await game.touch('touchEnd');
      await game.devTools.send('Input.synthesizePinchGesture', {
        x: 180,
        y,
        scaleFactor: 2,
        gestureSourceType: 'mouse',
      });
    }
    expect(await game.page.evaluate('visualViewport.scale')).toBe(1);
    await game.page.keyboard.press('Escape');
    await game.call('setHidden', false);
    // Hiding and showing have left notes of their own, so only the payment is looked for and the
    // rest is cleared by hand.
    await expect.poll(() => game.call('heardSoFar')).toContain('paid false');
    await game.call('forget');
  });

  test('the ad card takes no click that follows the tap on the game at once', async () => {
    // Clicks the card's first button as soon as the card enters the page, sooner than any finger
    // could. The observer lets go first, so it clicks once.
    await game.page.evaluate(`new MutationObserver((_, observer) => {
      observer.disconnect();
      document.querySelector('dialog button').click();
    }).observe(document.body, { childList: true })`);
    await game.call('openAd');
    // Silence alone means that the card is still open. A click that had counted would have added
    // the sound and the refused payment.
    await expectHeard('silence');
    await giveUpAd();
    await expectHeard('sound', 'paid false');
  });

  test.each([
    ['its button', () => giveUpAd()],
    ['Escape', () => game.page.keyboard.press('Escape')],
  ])('the ad card pays nothing when %s closes it', async (_name, close) => {
    await game.call('openAd');
    await close();
    await expectHeard('silence', 'sound', 'paid false');
    await expectPanels();
    expect(await game.page.getByRole('dialog').count()).toBe(0);
  });

  test('copies and pastes, also where the browser has no clipboard interface', async () => {
    await game.page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
    await game.call('copy', '云起');
    await expectHeard('copied true');
    await game.call('paste');
    await expectHeard('pasted 云起');

    // Keeps the real clipboard under another name, so the test can still read what the game has
    // copied by other means.
    await game.page.evaluate(`{
      globalThis.realClipboard = navigator.clipboard;
      Object.defineProperty(navigator, 'clipboard', { value: undefined });
    }`);
    await game.call('copy', '风来');
    await expectHeard('copied true');
    expect(await game.page.evaluate('realClipboard.readText()')).toBe('风来');
    // Has to be in place before the paste, because the question blocks the page until it is
    // answered.
    game.page.once('dialog', question => question.accept('雨落'));
    await game.call('paste');
    await expectHeard('pasted 雨落');
  });

  test('the back key asks first, and leaves only when the player says so', async () => {
    await game.page.keyboard.press('Escape');
    await expectPanels('PanelPrompt');
    // A second press closes the question and stays in the game.
    await game.page.keyboard.press('Escape');
    await expectPanels();

    await game.tap({ x: 4, y: 4 });
    // The way through the browser's history has to lead to the same question as the key.
    await game.page.evaluate('history.back()');
    await leaveByPrompt();
    await game.page.waitForURL('about:blank');
  });
});

test('the licences of the packages in the script come with it', async () => {
  const licenses = await (await fetch(`${site.address}licenses.txt`)).text();
  expect(licenses).toMatch(/pixi\.js [\d.]+\s+The MIT License/);
});

test('leaving leads back to where the player came from, however slow that page is', async () => {
  const before = `${site.address}licenses.txt`;
  // Visiting this page first puts it into the history before the game.
  await visit(page => page.goto(before));
  // Two seconds of delay, in which the game must not take the slow page for a missing one and go
  // elsewhere.
  await game.page.route(before, async route => {
    await new Promise(resolve => setTimeout(resolve, 2000));
    await route.continue();
  });
  await game.page.keyboard.press('Escape');
  await leaveByPrompt();
  // The game's address carries a query and the page before it has none, so this waits until the
  // game has really been left.
  await game.page.waitForURL(url => !url.search);
  expect(game.page.url()).toBe(before);
  await game.close();
});

test('a player who has come back from another page, with none before the game, leaves to an empty one, however often', async () => {
  await visit();
  // Drops the entries before the game, so that there is nothing to go back to.
  await game.devTools.send('Page.resetNavigationHistory');
  await game.tap({ x: 4, y: 4 });
  // Leaves an entry behind the game, as a visit to another page would. Going back takes a moment,
  // so the script waits for the event before the test goes on.
  await game.page.evaluate(`new Promise(done => {
    addEventListener('popstate', () => done(), { once: true });
    history.pushState(null, '');
    history.back();
  })`);
  for (let visits = 0; visits < 3; visits++) {
    await game.page.keyboard.press('Escape');
    await leaveByPrompt();
    await game.page.waitForURL('about:blank');
    // Comes back to the game from the empty page. It may have been loaded anew, so its script is
    // awaited and started again.
    await game.page.goBack();
    await game.until('globalThis.vesqoraTest');
    await game.call('start');
  }
  await game.close();
});

test('on the home screen, with no page to go back to, the game starts anew, however often it is left', async () => {
  // Claims to run from the home screen for exactly this one query and passes the others to the
  // browser.
  await visit(page =>
    page.addInitScript(`{
      const { matchMedia } = globalThis;
      globalThis.matchMedia = query => query === '(display-mode: standalone)' ? { matches: true } : matchMedia(query);
    }`),
  );
  await game.devTools.send('Page.resetNavigationHistory');
  for (let visits = 0; visits < 3; visits++) {
    await game.tap({ x: 4, y: 4 });
    await game.page.keyboard.press('Escape');
    // Waits for the load from before the tap, since the new start could otherwise be over before
    // anyone listens.
    await Promise.all([game.page.waitForEvent('load'), leaveByPrompt()]);
    await game.until('globalThis.vesqoraTest');
    await game.call('start');
  }
  expect(game.page.url()).toContain(site.address);
  await game.close();
});

describe('the game starts', () => {
  afterEach(() => game?.close());

  test.each<[string, (route: Route) => unknown]>([
    ['never answers', () => {}],
    ['breaks off', route => route.abort()],
    ['answers nonsense', route => route.fulfill({ body: 'null' })],
  ])('when the service gives a session and then %s for the cloud save and the clock', async (_name, answer) => {
    const session = { uid: 'a1', switches: { b_single_player_game: false }, isWhiteUser: false };
    await visit(async page => {
      // Matches the commands but not the session, which the next route answers properly. The game
      // thus knows its player, and then gets nothing useful.
      await page.route('**/api/c/*', answer);
      await page.route('**/api/session', route => route.fulfill({ json: session }));
    });
    expect(await game.call('channel')).toMatchObject({ uuid: 'a1', isSupportUserCloudStorage: true });
    expect(game.errors).toContain('获取云存档失败!');
  });

  test('with the host that its page brings, and ours stays out', async () => {
    const asked: string[] = [];
    // This host answers a single command and ignores the others. No request to our own service may
    // go out, as the empty list below shows.
    await visit(page => {
      page.on('request', request => asked.push(new URL(request.url()).pathname));
      return page.addInitScript(`globalThis.TavoSdkMiddleware = {
        request(text) {
          if (JSON.parse(text).cmd !== '/c/getBaseChannelInfo') return;
          this.onResponse(JSON.stringify({ cmd: '/c/getBaseChannelInfoResult', data: { channelName: 'portal' } }));
        },
      }`);
    });
    expect(await game.call('channel')).toMatchObject({ channelName: 'portal', isSupportClipboardData: false });
    expect([asked.filter(path => path.startsWith('/api')), game.errors]).toEqual([[], []]);
  });

  test('with ours, where its page has frozen the one that it brings, and the log says so once', async () => {
    const warnings: string[] = [];
    // Nothing can be added to a frozen object, so the game could never receive an answer through
    // this one.
    await visit(page => {
      page.on('console', message => message.type() === 'warning' && warnings.push(message.text()));
      return page.addInitScript('globalThis.TavoSdkMiddleware = Object.freeze({ request() {} })');
    });
    expect(await game.call('channel')).toMatchObject({ channelName: 'web', isSupportClipboardData: true });
    expect([warnings.filter(text => text.includes('frozen')).length, game.errors]).toEqual([1, []]);
  });

  test("on another page of its server, whose security policy lets in only the server's own files", async () => {
    await visitPortal(site.address, { 'content-security-policy': "default-src 'self'" });
    await game.call('start');
    expect(await game.call('channel')).toMatchObject({ channelName: 'web' });
    await game.call('openAd');
    // Such a policy refuses styles written into the page, so the computed colour shows that the
    // card's style has still arrived.
    const color = game.page.getByRole('dialog').evaluate(card => getComputedStyle(card).color);
    expect(await color).toBe('rgb(74, 47, 58)');
    // Without its worker the page decodes pictures by itself.
    expect(game.errors).toEqual([expect.stringContaining('Creating a worker')]);
  });

  test('on a page of another origin, which is told when there is a new version', async () => {
    // Both names lead to the same machine, but the browser treats them as two origins.
    await visitPortal(site.address.replace('127.0.0.1', 'localhost'));
    await game.call('start');
    expect(await game.call('channel')).toMatchObject({ channelName: 'web' });
    await game.page.route(/\/res\//, route => {
      const isList = route.request().url().endsWith('/manifest.json');
      // The list needs the header, or a page of another origin could not read it. The old files
      // are simply gone.
      return isList ? route.fulfill({ body: '{}\n', headers: { 'access-control-allow-origin': '*' } }) : route.abort();
    });
    await game.call('openPets');
    expect(await game.page.getByRole('alert').textContent({ timeout: 20_000 })).toContain('新版本');
  });

  test('anew with a host that attaches while it loads, and ours lets go of the page', async () => {
    // Goes without the helper `visit`, which would start the game. The host has to attach while
    // the loading screen is still there.
    game = await site.visit({ size: [360, 640] });
    await game.step(0.3);
    expect(await game.call('panels')).toEqual(['PanelLoading']);
    await game.page.evaluate(`{
      const tell = (cmd, data) => TavoSdkMiddleware.onResponse(JSON.stringify({ cmd, data }));
      globalThis.inits = 0;
      TavoSdkMiddleware.initTavosdk = () => tell('/c/channelInfoResult', { uuid: 'visitor ' + ++inits });
      TavoSdkMiddleware.request = text => {
        if (text.includes('/c/getBaseChannelInfo')) tell('/c/getBaseChannelInfoResult', { channelName: 'portal' });
      };
    }`);
    await game.step(0.1);
    await game.call('start');
    await game.tap({ x: 4, y: 4 });

    // The number counts the calls of `initTavosdk`, so a second one would show as visitor 2.
    const channel = { channelName: 'portal', uuid: 'visitor 1', isSupportClipboardData: false };
    expect(await game.call('channel')).toMatchObject(channel);
    // The tap before gives our host its chance to write into the history; a state of null shows
    // that it no longer does.
    expect([await game.page.evaluate('history.state'), game.errors]).toEqual([null, []]);
  });
});
