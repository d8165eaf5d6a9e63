import { expect, test } from 'vitest';
import { GAME_MODE, ITEM_ID } from '@/config/Const';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { rewardedAds } from '@/host/rewardedAds';
import { watchAd } from '@/screens/watchAd';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { grantWithTip } from '@/systems/rules/costs';
import { type GameOptions, startGame } from '../../tools/headless/startGame';
import { battleOn } from '../screens/battle/openScreen';
import { openPage, seeUnlocks } from '../screens/mainPages';
import { takeItems } from '../screens/taps';

const { COIN, FREE_LEVEL_UP } = ITEM_ID;

/** A game at a host whose ads last until `endAd`. */
async function startWithSlowAds(options: GameOptions = {}) {
  const ads: ((isWatched: boolean) => void)[] = [];
  const game = await startGame({ stage: 5, host: [rewardedAds(end => ads.push(end))], ...options });
  seeUnlocks();
  const endAd = async () => {
    await game.until(() => ads.length > 0);
    ads.shift()?.(true);
    game.step(0.1);
    await game.rest();
  };
  return { game, endAd };
}

test('a doubling whose ad ends after the result was closed pays, and says so', async () => {
  const { game, endAd } = await startWithSlowAds({ items: { [COIN]: 0, [ITEM_ID.SECRET_DOUBLE_TICKET]: 0 } });
  const accumulateDropItems = [{ itemId: COIN, amount: 3 }];
  await game.open('PanelGameSettlement', { accumulateDropItems, bWin: true, gameMode: GAME_MODE.SECRET_REALM });
  await game.tap('CC_buttonDouble');
  await game.tap('CC_buttonOk');
  await endAd();
  expect(mgrItems.getItemAmount(COIN)).toBe(3);
  await takeItems(game);
});

test('a free level that an ad has paid is a coupon until the player has chosen', async () => {
  const { game, endAd } = await startWithSlowAds({ items: { [FREE_LEVEL_UP]: 0 } });
  await openPage(game, 'ROLE');
  await game.tap('CC_buttonFreeLevelUp');
  await endAd();
  expect(game.panels).toContain('PanelRoleLevelUp');
  await game.restart();
  expect(mgrItems.getItemAmount(FREE_LEVEL_UP)).toBe(1);
});

test('a late ad opens nothing over a running battle; what it paid shows afterwards', async () => {
  const { game, endAd } = await startWithSlowAds({ items: { [FREE_LEVEL_UP]: 0 } });
  await openPage(game, 'ROLE');
  await game.tap('CC_buttonFreeLevelUp');
  mgrGameStage.startStage();
  const { battle } = await battleOn(game);
  await endAd();
  watchAd(AD_EVENT_DB_ID.reward_energy_coupen, () => grantWithTip(ITEM_ID.ENERGY_FILL_COUPEN, 1));
  await endAd();
  game.step(2);
  expect([game.panels, mgrItems.getItemAmount(FREE_LEVEL_UP), battle.bPause]).toEqual([['PanelGame'], 1, false]);
  battle.roleDie();
  await takeItems(game);
});
