/*
 * Drives the shop through its buttons and compares labels, messages and balances. The first test
 * covers prices, limits, restocking and the arena page. The second rewrites a row of the shop
 * table to sell for advertisements, and the last two look at a closed arena page and at the
 * layout.
 */
import { expect, test } from 'vitest';
import { db } from '@/config/db';
import { rewardedAds } from '@/host/rewardedAds';
import { mgrItems } from '@/systems/mgrItems';
import { startGame } from '../../../tools/headless/startGame';
import { SHADE, sees, takeItems } from '../taps';

const COIN = '2';
const ARENA_COIN = '31';

test('sells up to the limit, and has new stock from five in the morning', async () => {
  // Two minutes before the change of day, so the skip of 120,000 ms below lands on 05:00.
  const now = new Date(2027, 0, 15, 4, 58).getTime();
  // 5000 coins are too few for the egg at 12000, but pay for three of the first good.
  const game = await startGame({ stage: 30, now, items: { [COIN]: 5000 }, switches: { b_close_rank: false } });
  await game.open('PanelShop');
  expect(game.texts('CC_listGoods/2')).toEqual(['霜月蛋', 'x1', '本周剩余:1/1', '12000']);
  await game.tap('CC_listGoods/2/CC_buttonBuy1');
  await sees(game, '金币不足');

  for (const left of [2, 1, 0]) {
    await game.tap('CC_listGoods/0/CC_buttonBuy1');
    await takeItems(game);
    expect(game.find('CC_listGoods/0/CC_labelAmount1').text).toBe(`今日剩余:${left}/3`);
  }
  // Three purchases took 4500 coins. The 500 left would hardly pay for a fourth, yet the answer is
  // "sold out", so the limit speaks before the price.
  await game.tap('CC_listGoods/0/CC_buttonBuy1');
  await sees(game, '已售罄');
  expect(game.find('CC_labelCoin').text).toBe('500');

  game.world.clock.skip(120_000);
  game.step(1);
  expect(game.find('CC_listGoods/0/CC_labelAmount1').text).toBe('今日剩余:3/3');
  await game.tap('CC_buttonPvpShop');
  expect(game.find('CC_labelCoin').text).toBe(`${mgrItems.getItemAmount(ARENA_COIN)}`);
  await game.tap('CC_buttonDailyShop');

  await game.tap('CC_listGoods/0/CC_nodeItem1');
  expect(game.panel('PanelItemDetail').context.itemId).toBe(db.get_from_shop_db('gift_shop2')?.items[0][0]);
  await game.tapAt(SHADE);
  expect(game.errors).toEqual([]);
});

test('a good for advertisements counts them, and cools down after each', async () => {
  const game = await startGame({ stage: 30, host: [rewardedAds(end => end(true))] });
  // Changed before the panel opens, so that its first drawing already has the new cost: two ads,
  // and -1 for no limit.
  Object.assign(db.get_shop_db().gift_shop5, { buyLimitCount: -1, cost: ['reward_daily_material', 2] });
  await game.open('PanelShop');
  const button = game.find('CC_listGoods/0/CC_buttonBuy2');
  expect([button.text, game.find('CC_listGoods/0/CC_labelAmount2').text]).toEqual(['0/2', '今日剩余:不限']);

  await game.tap(button);
  // The first ad counts but yields no goods yet. The tap during the countdown must be refused, and
  // the second ad after it completes the price.
  await game.until(() => button.text === '00:58');
  await game.tap(button);
  await sees(game, '冷却中');
  await game.until(() => button.text === '1/2', 60);
  await game.tap(button);
  await takeItems(game);
  expect(game.errors).toEqual([]);
});

// A request for the arena page falls back to the daily one.
test('has no arena page while the rankings are closed', async () => {
  const game = await startGame({ stage: 30, switches: { b_close_rank: true } });
  const shop = await game.open('PanelShop', { shopCategory: 'PVP' });
  expect([shop.pageCtrl.selectedPage, game.isShown('CC_buttonPvpShop')]).toEqual(['DAILY', false]);
});

test('its shelves follow the width of the screen', async () => {
  const game = await startGame({ stage: 30 });
  const { listGoods } = await game.open('PanelShop');
  game.resize(960, 1280);
  game.step(0.2);
  expect([listGoods.width, listGoods.children[0].width]).toEqual([902, 902]);
});
