/*
 * Covers the two aids that ads buy in battle, higher speed and auto skill. The tests save a state
 * in mgrGame, open a training battle and compare the battle's time scale and pause with what
 * mgrGame keeps. Ads end either by themselves, with ads.bWatched as their result, or when a test
 * calls the callback it has collected.
 */
import { expect, test } from 'vitest';
import { rewardedAds } from '@/host/rewardedAds';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import type { Game } from '../../../tools/headless/Game';
import { battleOn, openTraining, startPlayer } from './openScreen';

/**
 * The saved fields must be in the record before the game starts, since the battle takes its speed
 * and auto skill from them.
 */
async function trainWith(saved: object) {
  const { game, ads } = await startPlayer({ record: { mgrGame: saved } });
  return { game, ads, ...(await openTraining(game)) };
}

/**
 * Needs an open offer. One panel left means that the ad has ended and the offer has closed.
 */
async function watchAd(game: Game): Promise<void> {
  await game.tap('CC_buttonAd');
  await game.until(() => game.panels.length === 1);
}

test('the battle waits for the offer of speed; a failed ad keeps it open, a watched one buys ten minutes', async () => {
  const { game, ads, battle } = await trainWith({ gameSpeedAdCount: 3 });
  await game.tap('CC_buttonGameSpeed');
  expect(game.texts('PanelGameSpeed')).toEqual(expect.arrayContaining(['获取10分钟1.5倍速', '3/10']));
  // Set before the tap, as the ad reports this value when it ends.
  ads.bWatched = false;
  await game.tap('CC_buttonAd');
  await game.until(() => game.texts().includes('触发广告失败'));
  expect(battle.bPause).toBe(true);

  ads.bWatched = true;
  await watchAd(game);
  // The count went from 3 to 4, so the failed ad was not counted.
  expect([battle.timeScale, battle.bPause, mgrGame.getGameSpeedAdCount()]).toEqual([1.5, false, 4]);
  game.step(10);
  // Ten minutes less ten seconds, although the battle ran at 1.5: the bought time is not scaled by
  // the speed.
  expect(game.texts('CC_nodeGameSpeedCountdown')).toEqual(['09:50']);
  await game.tap('CC_buttonGameSpeed');
  expect([battle.timeScale, game.panels]).toEqual([1, ['PanelGame']]);
  expect(game.errors).toEqual([]);
});

test('an ad that ends after the player has declined pays all the same, and leaves the next dialog its pause', async () => {
  // Collects the callbacks, so an ad stays unfinished until the test ends it.
  const ends: ((bWatched: boolean) => void)[] = [];
  const { game } = await startPlayer({ host: [rewardedAds(end => ends.push(end))] });
  const { battle } = await openTraining(game);
  await game.tap('CC_buttonGameSpeed');
  await game.tap('CC_buttonAd');
  await game.tap('CC_buttonNo');
  expect([battle.timeScale, battle.bPause]).toEqual([1, false]);
  // The bag now holds the battle. The late ad may raise the speed to 1.5 but must not lift this
  // pause.
  await game.tap('CC_buttonBag');
  ends.pop()?.(true);
  game.step(1);
  expect([battle.timeScale, battle.bPause, mgrGame.getGameSpeedAdCount()]).toEqual([1.5, true, 1]);
});

test('an ad that ends in the next battle pays there', async () => {
  const ends: ((bWatched: boolean) => void)[] = [];
  const { game } = await startPlayer({ host: [rewardedAds(end => ends.push(end))] });
  const { panel } = await openTraining(game);
  await game.tap('CC_buttonAdAuto');
  await game.tap('CC_buttonAd');
  await game.tap('CC_buttonNo');
  panel.close();
  const next = await openTraining(game);
  ends.pop()?.(true);
  game.step(1);
  // The ad has paid 600 seconds, and this tap sets them running. Five seconds later 595 are left;
  // had they run from the ad's end, the tap would have switched them off.
  await game.tap('CC_buttonAdAuto');
  game.step(5);
  next.panel.close();
  expect(mgrGame.getRestAutoSkillTime()).toBeCloseTo(595, 0);
});

test('double speed is declined back to normal, and when bought survives a page that is closed', async () => {
  // Ten ads have been watched for 1.5, so the offer is now for double speed and its own count
  // starts at 0/10.
  const { game, battle } = await trainWith({ gameSpeedAdCount: 10, gameSpeedType: 2 });
  expect(game.isShown('CC_nodeGameSpeedCountdown')).toBe(false);
  await game.tap('CC_buttonGameSpeed');
  expect(game.texts('PanelGameSpeed')).toEqual(expect.arrayContaining(['获取10分钟2倍速', '0/10']));
  await game.tap('CC_buttonNo');
  expect([battle.timeScale, battle.bPause]).toEqual([1, false]);

  // Declining put the speed back to 1, so the offer comes with the second tap, not the first.
  await game.tap('CC_buttonGameSpeed');
  await game.tap('CC_buttonGameSpeed');
  await watchAd(game);
  expect(battle.timeScale).toBe(2);
  expect(mgrGame.getGameSpeedTimeLevel3()).toBeCloseTo(600, 0);
});

// Two saved seconds end between the looks at 1.5 and 3 seconds. At double speed the battle has run
// 3 seconds by the first look, yet the time is not used up. When it ends, the speed falls to 1, or
// to 1.5 once ten ads have been counted. With twenty, double speed stays without any time left.
test.each([
  [{ gameSpeedType: 2 }, 1, 1],
  [{ gameSpeedType: 2, restGameSpeedTime: 2 }, 1.5, 1],
  [{ gameSpeedType: 3, restGameSpeedTimeLevel3: 2, gameSpeedAdCount: 11 }, 2, 1.5],
  [{ gameSpeedType: 3, gameSpeedAdCount: 20 }, 2, 2],
])('%j runs at %d, and after three seconds at %d', async (saved, first, later) => {
  const { game, battle } = await trainWith(saved);
  game.step(1.5);
  expect(battle.timeScale).toBe(first);
  game.step(1.5);
  expect(battle.timeScale).toBe(later);
});

test('auto skill is bought, runs down only while it is on, and is kept for the next battle', async () => {
  const { game, panel } = await trainWith({});
  expect(panel.controllerAuto.selectedPage).toBe('ad');
  await game.tap('CC_buttonAdAuto');
  await watchAd(game);
  expect(panel.bAutoSkill).toBe(true);
  game.step(5);
  // Switches the skill off; the five seconds that follow cost nothing, hence 595 and not 590.
  await game.tap('CC_buttonAdAuto');
  game.step(5);
  expect([panel.controllerAuto.selectedPage, game.isShown('CC_nodeAutoSkillCountdown')]).toEqual(['close', false]);
  // Switched on again before leaving, because the next battle must begin with it on.
  await game.tap('CC_buttonAdAuto');
  panel.close();
  expect(mgrGame.getRestAutoSkillTime()).toBeCloseTo(595, 0);

  // One second is left for the next battle, so after 1.1 the button is back at its offer.
  mgrGame.setRestAutoSkillTime(1);
  const next = await openTraining(game);
  expect(next.panel.bAutoSkill).toBe(true);
  game.step(1.1);
  expect([next.panel.bAutoSkill, next.panel.controllerAuto.selectedPage]).toEqual([false, 'ad']);
});

// The save has auto skill switched on, so on stages 1 and 2 it is the stage that holds it back.
test.each([
  [1, false, false],
  [2, true, false],
  [3, true, true],
])('on stage %i, speed shows: %s, auto skill: %s', async (stage, bSpeed, bAuto) => {
  const { game } = await startPlayer({ stage, record: { mgrGame: { bOpenAutoSkill: true, autoSkillAdCount: 10 } } });
  mgrGameStage.startStage();
  const { panel } = await battleOn(game);
  expect(game.isShown('CC_buttonGameSpeed')).toBe(bSpeed);
  expect([game.isShown('CC_buttonAdAuto'), panel.bAutoSkill]).toEqual([bAuto, bAuto]);
});
