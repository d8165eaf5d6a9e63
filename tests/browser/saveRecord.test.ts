/*
 * Checks when a tab writes its record to local storage, and which of two tabs may do so. Every
 * test gets a freshly visited, loaded page in `first`, and further tabs open in the same browser
 * context, so they share its storage. Earned coins wait in memory until the page is stepped or
 * goes away, and the tests choose which of these happens. The last test uses the same page to hold
 * the safe area against the insets the browser reports.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { GamePage } from '../../tools/browser/GamePage';
import { Site } from '../../tools/browser/Site';
import type * as saveRecordPage from './pages/saveRecord';

type Tab = GamePage<typeof saveRecordPage>;

let site: Site<typeof saveRecordPage>;
let first: Tab;

beforeAll(async () => {
  site = await Site.open({ script: 'tests/browser/pages/saveRecord.ts' });
});

afterAll(() => site?.close());

beforeEach(async () => {
  first = await site.visit({ size: [360, 780] });
  await first.call('loaded');
});

afterEach(() => first?.close());

/**
 * Being in the context of `first` is what makes the two tabs rivals for one record.
 */
async function openAnother(): Promise<Tab> {
  const tab: Tab = await GamePage.openTab(first.page.context(), site.address);
  await tab.call('loaded');
  return tab;
}

const storedRecord = (tab: Tab) => tab.page.evaluate<string>("localStorage.getItem('vesqora')");

test('what was earned in the last moment is written when the page is hidden', async () => {
  await first.call('earn', 70707);
  // Shows that the amount is still unwritten, so the check at the end can be put down to the
  // hiding alone.
  expect(await storedRecord(first)).not.toContain('70707');

  // A page under test always counts as visible, so the browser's word for it is given here.
  await first.page.evaluate(`
    Object.defineProperty(document, 'hidden', { value: true });
    document.dispatchEvent(new Event('visibilitychange'));`);
  expect(await storedRecord(first)).toContain('70707');
});

test('what was earned in the last moment outlasts a reload and a closed tab', async () => {
  await first.call('earn', 5);
  await first.reload();
  await first.call('loaded');
  expect(await first.call('coins')).toBe(5);

  await first.call('earn', 7);
  await first.page.close();
  // The new tab knows the coins from storage alone: 5 from before the reload and 7 from just
  // before the close.
  expect(await (await openAnother()).call('coins')).toBe(12);
});

test('an idle tab stops and says so when a later one opens, and can take the game back', async () => {
  const second = await openAnother();
  await second.call('earn', 30);
  // This step lets the second tab write its 30 coins, and the next one lets the first tab notice
  // that it has been overtaken.
  await second.step(0.1);
  await first.step(1);
  expect(await first.page.getByRole('alert').textContent()).toContain('另一个页面');
  expect([await first.call('isRunning'), await second.call('isRunning')]).toEqual([false, true]);

  // The wait for the load starts before the click, or a quick reload could be over before anyone
  // listened.
  await Promise.all([first.page.waitForEvent('load'), first.page.getByRole('button', { name: '在这里继续' }).click()]);
  await first.until('globalThis.vesqoraTest');
  await first.call('loaded');
  await second.step(1);
  // The 30 coins were earned in the other tab, so the first must have read the record anew.
  expect([await first.call('coins'), await first.call('isRunning')]).toEqual([30, true]);
  expect(await second.call('isRunning')).toBe(false);
  expect([...first.errors, ...second.errors]).toEqual([]);
});

test('a tab that has not yet noticed a later one writes nothing over it, not even when it is closed', async () => {
  const second = await openAnother();
  await second.call('earn', 30);
  await second.step(0.1);
  // The first tab isn't stepped after the second opens, so it has had no tick in which to notice.
  // Closing it would write 70707, as the reload test shows, if nothing held it back.
  await first.call('earn', 70707);
  await first.page.close();

  await second.reload();
  await second.call('loaded');
  expect(await second.call('coins')).toBe(30);
});

test("a notch and the system's bar are left out of the safe area, also when they are told late", async () => {
  // The window is 360 by 780 pixels and the design 720 units wide, so a pixel is two units and the
  // height is 1560.
  expect(await first.call('safeArea')).toEqual({ x: 0, y: 0, xMax: 720, yMax: 1560 });
  expect(await first.call('spanOfMainScreen')).toEqual([0, 1560]);
  await first.devTools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 30, bottom: 10 } });
  // No reload here: the open screen has to move by itself. 30 pixels on top make 60 units, and 10
  // at the bottom leave 1560 - 20 = 1540.
  await expect.poll(() => first.call('spanOfMainScreen')).toEqual([60, 1540]);

  await first.devTools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 44, bottom: 20 } });
  await first.reload();
  await first.call('loaded');
  // Here the insets are known from the start: 44 * 2 = 88, and 1560 - 20 * 2 = 1520.
  expect(await first.call('safeArea')).toEqual({ x: 0, y: 88, xMax: 720, yMax: 1520 });
});
