/*
 * Opens three screens shortly before five in the morning, lets the hour pass and checks that the
 * screen shows the new day's gifts without being opened again. A row supplies a way to open the
 * screen, a function that reads the relevant part of it, and the expected readings before and
 * after.
 */
import { expect, test } from 'vitest';
import { rewardedAds } from '@/host/rewardedAds';
import { mgrItems } from '@/systems/mgrItems';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { wearNewEquipment } from '../systems/growHero';

const COUPON = '16';
const AD_VIEWS = ['1007', '1008', '1009'];

async function openChest(game: Game): Promise<void> {
  await game.open('PanelGemstone');
  await game.tap('CC_buttonMenuBox');
}

test.each<[string, (game: Game) => Promise<unknown>, (game: Game) => unknown, unknown, unknown]>([
  ['the chest', openChest, game => game.find('CC_labelRestBoxAdCount').text, '0', '3'],
  [
    'strengthening',
    game => game.open('PanelEquipmentInfo', { part: 'WEAPON' }),
    game => [game.find('CC_labelHaveQuan').text, game.isShown('CC_buttonFreeAd')],
    ['（拥有:0）', false],
    ['（拥有:2）', true],
  ],
  ['resting', game => game.open('PanelEnergy'), game => game.isShown('CC_buttonFreeAd'), false, true],
])('%s shows what five in the morning brings while it is open', async (_, open, look, before, after) => {
  // Months count from 0, so this is 15 January at 4:59 local time; the skip of 120 seconds below
  // leads to 5:01.
  const now = new Date(2027, 0, 15, 4, 59).getTime();
  const game = await startGame({ stage: 30, now, host: [rewardedAds(end => end(true))] });
  wearNewEquipment('equip_WEAPON_1_1');
  // Adding the negative of what is held brings an amount to 0. Without this, coupons or ad views
  // granted at the start would spoil the "before" reading.
  for (const itemId of [COUPON, ...AD_VIEWS]) mgrItems.addItemAmount(itemId, -mgrItems.getItemAmount(itemId));
  await open(game);
  await game.rest();
  expect(look(game)).toEqual(before);

  game.world.clock.skip(120_000);
  game.step(1);
  expect([look(game), game.errors]).toEqual([after, []]);
});
