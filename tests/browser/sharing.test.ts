/*
 * Checks what the game gives to the browser for sharing: a recorded battle as a download, and an
 * invitation through the clipboard or the share sheet. Each test visits with its own start script,
 * which can remove or replace `navigator.share` before the game looks at it. The game's clock is
 * stepped by hand while the browser works in real time, so results are polled with a step before
 * each reading.
 */
import { readFileSync } from 'node:fs';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import type { GamePage } from '../../tools/browser/GamePage';
import { Site } from '../../tools/browser/Site';
import type * as sharingPage from './pages/sharing';

const DAY_MS = 86_400_000;

let site: Site<typeof sharingPage>;
let game: GamePage<typeof sharingPage>;

beforeAll(async () => {
  site = await Site.open({ script: 'tests/browser/pages/sharing.ts' });
});

afterAll(() => site?.close());
afterEach(() => game?.close());

/** At half the design size, so that there is little to encode. */
async function visit(script = ''): Promise<void> {
  // The script is added before the page loads, so it runs ahead of the game's own code, and again
  // at each reload.
  game = await site.visit({ size: [360, 640], prepare: page => page.addInitScript(script) });
  await game.call('loaded');
}

/** Not so soon after the last tap that it would count as its repetition. */
async function tap(path: string): Promise<void> {
  await game.step(0.5);
  const { x, y } = await game.call('placeOf', path);
  // The window is 360 wide for a design of 720, so a place at x 500 is tapped at 250.
  await game.tap({ x: x / 2, y: y / 2 });
}

/** The browser answers in its own time, and the game hears it only when it is stepped. */
const soon = <Value>(read: () => Promise<Value>) => expect.poll(() => game.step(0.25).then(read));

async function inviteAgain(notice: string, progress: string): Promise<void> {
  await game.call('loaded');
  await game.call('openInvitations');
  // The notice is waited for while the tap is made, as it may be gone again by the time the tap
  // returns.
  await Promise.all([game.page.getByText(notice).waitFor(), tap('CC_listItems/1/CC_buttonInvite')]);
  await game.step(1);
  await soon(() => game.call('textsIn', 'CC_listItems/1')).toContain(progress);
}

test('a battle is recorded, and handed over as a video file', async () => {
  await visit();
  await game.call('enterBattle');
  await tap('CC_buttonStart');
  for (let second = 0; second < 4; second++) {
    await game.step(1);
    await game.shot();
  }
  await tap('CC_buttonStop');
  await soon(() => game.call('shows', 'CC_buttonShare')).toBe(true);

  // The download may start during the tap, so the listener has to be there before it.
  const [download] = await Promise.all([game.page.waitForEvent('download'), tap('CC_buttonShare')]);
  expect(download.suggestedFilename()).toMatch(/^vesqora\.(mp4|webm)$/);
  // An empty or black recording has a few hundred bytes.
  expect(readFileSync(await download.path()).length).toBeGreaterThan(5000);
  expect(game.errors).toEqual([]);
});

test('without a share sheet an invitation goes to the clipboard, and counts once a day', async () => {
  // With the method gone from the prototype, the page is in a browser that can't share.
  await visit('delete Navigator.prototype.share');
  // Reading is granted for the test's own look at the clipboard below.
  await game.page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await game.call('openInvitations');
  await tap('CC_listItems/0/CC_buttonInvite');
  await soon(() => game.call('shows', 'CC_listItems/0/CC_buttonObtain')).toBe(true);
  expect(await game.page.evaluate('navigator.clipboard.readText()')).toContain(site.address);

  await game.reload();
  // The same day still stands at 1 of 3, although this is the second invitation. After the clock
  // is set a day on, the next one makes it 2.
  await inviteAgain('链接已复制，邀请每天只计一次', '1/3');
  // Set before the reload, so the game starts with tomorrow's date.
  await game.page.clock.setFixedTime(Date.now() + DAY_MS);
  await game.reload();
  await inviteAgain('链接已复制，发给好友吧', '2/3');
});

test.each([
  ['is closed again', 'AbortError'],
  ['is still open from an earlier tap', 'InvalidStateError'],
])('a share sheet that %s pays nothing', async (_, error) => {
  // The sheet leaves a mark before it fails. Without it, a tap that missed the button would also
  // pay nothing, and the test would pass for the wrong reason.
  await visit(
    `navigator.share = async () => { globalThis.wasOffered = true; throw new DOMException('', '${error}'); }`,
  );
  await game.call('openInvitations');
  const before = await game.call('coins');
  await tap('CC_listItems/0/CC_buttonInvite');
  await soon(() => game.page.evaluate('globalThis.wasOffered')).toBe(true);
  // A reward would have this second to arrive in before the coins are compared.
  await game.step(1);
  expect([await game.call('coins'), await game.call('shows', 'CC_buttonObtain')]).toEqual([before, false]);
});
