/*
 * Checks the main screen as a player meets it: its tabs and pages, the flight of a newly unlocked
 * icon, badges, the power tip and the idle finger. Tests that need open tabs start a veteran at
 * stage 40 with the unlocks marked as seen, so that no announcement gets in the way. Time moves
 * through `game.step` and the waiting helpers, which makes delays part of what is checked.
 */
import { expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { MAIN_PAGE, PLAY_METHOD } from '@/config/kinds';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRole } from '@/systems/mgrRole';
import { startGame } from '../../tools/headless/startGame';
import { wearNewRelic } from '../systems/growHero';
import { openPage, seeUnlocks } from './mainPages';
import { sees } from './taps';

/** A player far down the road who has seen every unlock but one. */
async function startVeteran(unseen?: PLAY_METHOD) {
  // The game has to run before the unlocks are marked, because marking reloads the record of a
  // live manager.
  const game = await startGame({ stage: 40 });
  seeUnlocks(unseen);
  return game;
}

test('a locked tab says so and keeps the page', async () => {
  const game = await startGame();
  const main = await game.open('PanelMain');
  await game.tap('CC_imageCamp');
  await sees(game, '暂未解锁，请先通关主线关卡');
  expect(main.curPage).toBe('ROLE');
});

test('each tab shows its page alone, over the whole screen', async () => {
  const game = await startVeteran();
  wearNewRelic(101, 'relic_CORE_1');
  const main = await game.open('PanelMain');
  // The screen opens on ROLE, so that tab comes last: its tap, too, then has to change the page.
  const tabs = { Rune: 'RUNE_STONE', Camp: 'CAMP', Relic: 'RELIC', Fight: 'STAGE', Role: 'ROLE' };
  for (const [tab, page] of Object.entries(tabs)) {
    await game.tap(`CC_image${tab}`);
    game.step(0.2);
    // Comparing the whole list of focused pages also catches a former page that has kept its
    // focus.
    expect([...main.pages].filter(([, each]) => each.bFocus).map(([name]) => name)).toEqual([page]);
  }
  game.resize(720, 1600);
  // Covers all five pages, so the hidden ones must follow the new size as well.
  expect([...main.pages.values()].map(page => page.height)).toEqual(Array(5).fill(1600));
  expect(game.errors).toEqual([]);
});

test('a page stays visible until the next one has loaded', async () => {
  const game = await startVeteran();
  const main = await game.open('PanelMain');
  // The old page must have loaded first, or its staying visible would say nothing about the
  // switch.
  await game.until(() => main.pages.get('ROLE')?.isResourceLoaded());
  const visible = () => [...main.pages].filter(([, page]) => page.visible).map(([name]) => name);
  main.switchPage('CAMP');
  expect(visible()).toContain('ROLE');
  // No lesson may begin on it any more.
  expect(main.pages.get('ROLE')?.isInSight).toBe(false);
  await game.until(() => main.pages.get('CAMP')?.isResourceLoaded());
  expect(visible()).toEqual(['CAMP']);
});

// Columns: the unlocked method, the page on which the announcement comes up, and the page where
// the icon lands. The last row lands where it started, so no change of page can be relied on
// there.
test.each<[PLAY_METHOD, MAIN_PAGE, MAIN_PAGE]>([
  ['RUNE', 'ROLE', 'RUNE_STONE'],
  ['PET', 'STAGE', 'ROLE'],
  ['WING', 'ROLE', 'CAMP'],
  ['SHOP', 'CAMP', 'CAMP'],
])('the icon of %s flies from page %s to page %s and opens it', async (method, mianPage, landing) => {
  const game = await startVeteran(method);
  const main = await game.open('PanelMain', { mianPage });
  await game.tap('PanelUnlockNewPlayMethod/CC_buttonOk');
  await game.until(() => mgrPlayMethod.isPlayMethodUnlocked(method), 5);

  expect(main.curPage).toBe(landing);
  expect(main.loaderNewIcon.visible).toBe(false);
  // The landing page must not hold on to a callback once the flight is over.
  expect(main.pages.get(landing)?.context.callback).toBeUndefined();
  expect(game.errors).toEqual([]);
});

test('the badge and the power tip follow the hero, but not into a battle', async () => {
  const game = await startGame();
  await game.open('PanelMain');
  game.step(1.1);
  expect([game.isShown('CC_imageRole/CustomRedPoint'), game.isShown('CustomFightPowerChange')]).toEqual([false, false]);

  // Exactly the experience that the first level asks for, enough to light the badge.
  mgrItems.addItemAmount(ITEM_ID.EXP, db.get_from_role_level_db(1)?.needExp ?? 0);
  game.step(1.1);
  expect(game.isShown('CC_imageRole/CustomRedPoint')).toBe(true);
  mgrRole.tryLevelUp(['ATTACK']);
  await game.until(() => game.isShown('CustomFightPowerChange'), 1);
  // The battle starts while the tip is still on show, so the tip has to be taken away and not
  // merely be kept from appearing.
  mgrGameStage.startStage();
  await game.until(() => game.panels.includes('PanelGame'), 1);
  expect(game.isShown('CustomFightPowerChange')).toBe(false);
});

test("a gain that was announced over the pets' screen isn't announced again behind it", async () => {
  const game = await startGame();
  await game.open('PanelMain');
  await game.open('PanelPet');
  game.step(0.1);
  mgrRole.tryLevelUp(['ATTACK'], true);
  await game.until(() => game.isShown('CustomFightPowerChange'), 1);
  // Time for the tip to run out over the pets' screen; if it were still up, the check after going
  // back could not tell it from a second one.
  game.step(3);
  await game.tap('CC_buttonBack');
  game.step(0.5);
  expect([game.panels, game.isShown('CustomFightPowerChange')]).toEqual([['PanelMain'], false]);
});

test("the hero's page shows the power of a wing that was unlocked while it was hidden", async () => {
  const game = await startVeteran();
  await openPage(game, 'ROLE');
  const [before] = game.texts('CC_labelFightPower');
  // Leaves the hero's page for the camp, unlocks the wing there and returns. The half second
  // before each tap lets the previous screen settle.
  for (const target of ['CC_imageCamp', 'CC_buttonWing', 'CC_buttonUnlock', 'CC_buttonBack', 'CC_imageRole']) {
    game.step(0.5);
    await game.tap(target);
  }
  // Compared as numbers, because as strings "99" would be greater than "100".
  expect(Number(game.texts('CC_labelFightPower')[0])).toBeGreaterThan(Number(before));
});

test('the idle finger comes after five seconds, leaves at a touch, and then waits ten', async () => {
  const game = await startGame();
  const { nodeGuideFinger } = await game.open('PanelMain');
  // Each call moves the clock on, so the waits add up: 4.4 and then 4.8 seconds. Array elements
  // are evaluated from left to right, which keeps the calls in order.
  const showsAfter = (seconds: number) => {
    game.step(seconds);
    return nodeGuideFinger.visible;
  };
  expect([showsAfter(4.4), showsAfter(0.4)]).toEqual([false, true]);
  await game.tap('CC_imageRole');
  // Counted from the tap these are 0.4, 9.9 and 10.5 seconds, on both sides of the longer wait.
  expect([showsAfter(0.4), showsAfter(9.5), showsAfter(0.6)]).toEqual([false, false, true]);
});

test('the idle finger leaves for a dialog, and sends nobody to a stage with a full bag', async () => {
  const game = await startGame();
  const { nodeGuideFinger } = await game.open('PanelMain');
  game.step(5);
  expect(nodeGuideFinger.visible).toBe(true);
  await game.open('PanelSetting');
  // Far longer than either wait, so the finger is held back by the dialog and not by its timer.
  game.step(30);
  expect(nodeGuideFinger.visible).toBe(false);

  game.panel('PanelSetting').close(true);
  for (let piece = 0; piece < mgrEquipment.getMaxGridAmount(); piece++) mgrEquipment.addEquipment('equip_WEAPON_1_1');
  // Looks after every second instead of once at the end, so that a finger which shows up briefly
  // is noticed too.
  for (let seconds = 0; seconds < 30; seconds++) {
    game.step(1);
    expect(nodeGuideFinger.visible).toBe(false);
  }
});

test.each([
  [false, 1],
  [true, 508],
])('with the material switch %s the player is at stage %i', async (b_douyin_material, stage) => {
  // The two cases differ in this switch alone, so the starting stage depends on nothing else here.
  const game = await startGame({ switches: { b_douyin_material } });
  await game.open('PanelMain');
  expect(mgrGameStage.curStage).toBe(stage);
});
