/*
 * Checks the inventory in a headless game, first switched off as the game ships it, then switched
 * on over small tables installed by startSwitchedOn. The middle tests drive exchanges, payments
 * and timed recovery through the public methods and read back amounts, messages and the stored
 * record. The table of cases at the end calls recover and secondsToRecovery directly with fixed
 * times, so it needs no running game.
 */
import { expect, test } from 'vitest';
import { DbManager } from '@/config/DbManager';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Storage } from '@/foundation/Storage';
import { startGame } from '../../../tools/headless/startGame';
import { type ExchangeResult, ItemManager } from './ItemManager';
import { recover, secondsToRecovery } from './recovery';

/**
 * One unit every 600 seconds up to 7. The calendar cases below reuse it with another mode and
 * recoverTime.
 */
const PERIODIC = {
  itemId: '17',
  condition: '',
  maxAmount: 7,
  mode: 1,
  recoverTime: 600,
  recoverOperation: 1,
  recoverAmount: 1,
};
/**
 * Opening outer surely opens inner, which gives 2 of item 11; item 1 has ratio 0. One trade thus
 * yields 1 + 2 = 3 of item 11.
 */
const TABLES: [name: string, rule: string, datas: object][] = [
  ['item_recover_db', 'ma', { 17: [PERIODIC] }],
  [
    'origin_item_box_db',
    'ma',
    {
      outer: [
        {
          ratioType: 1,
          triggerRatio: 10000,
          ratio_1: 10000,
          boxId_1: 'inner',
          ratio_2: 0,
          itemId_2: '1',
          minAmount_2: 1,
        },
      ],
      inner: [{ ratioType: 3, triggerRatio: 10000, itemId_1: '11', minAmount_1: 2 }],
    },
  ],
  [
    'item_exchange_db',
    'm',
    {
      trade: { costs: [['2', 10]], rewards: [['11', 1]], rewardBoxIds: ['outer'], maxExchangeCount: 3 },
      paid: { rewards: [['1', 60]], payInfo: ['gems'] },
    },
  ],
];

/** The game, with the framework's inventory switched on beside its own. */
async function startSwitchedOn() {
  const { world } = await startGame();
  // The tables must be in place before onLoad, which reads them once into the manager's maps.
  for (const [name, rule, datas] of TABLES) DbManager.install({ [name]: { name, rule, datas, fieldName_2_type: {} } });
  ItemManager.setEnabled(true);
  ItemManager.onLoad();
  return world;
}

test('the game has it off: it answers neutrally, but still combines lists', async () => {
  const { world } = await startGame();
  expect([ItemManager.getItemAmount('17'), ItemManager.requestExchange('trade')]).toEqual([
    0,
    { bSuccess: false, rewards: [] },
  ]);
  expect(world.logs.at(-1)?.text).toContain('ItemManager模块被禁用');
  expect(
    ItemManager.combineItems(
      [['9', 5]],
      [
        ['2', 0],
        ['9', 2],
      ],
    ),
  ).toEqual([
    ['9', 7],
    ['2', 0],
  ]);
});

test('an exchange takes and gives as often as it is counted, or not at all', async () => {
  await startSwitchedOn();
  ItemManager.addItemAmount('2', 45);
  // 4 is above the trade's maximum of 3, so nothing is taken. The next call takes 30 of the 45 and
  // gives 3 × 3 = 9.
  expect(ItemManager.requestExchange('trade', 4).bSuccess).toBe(false);
  expect(ItemManager.requestExchange('trade', 3)).toEqual({ bSuccess: true, rewards: [['11', 9]] });
  const shortfalls: unknown[] = [];
  // 15 are left and two trades cost 20, so 5 are missing.
  expect(ItemManager.checkExchange('trade', 2, (...shortfall) => shortfalls.push(shortfall))).toBe(false);
  expect(shortfalls).toEqual([['2', 5]]);
  // Item 1 is listed despite its ratio of 0, and the unknown box adds nothing.
  expect(ItemManager.calcBoxsPreviewItemIds(['outer', 'none'])).toEqual(['1', '11']);

  // Taking 100 of 15 leaves 0, which is the default amount of item 2, so the record no longer
  // mentions it.
  ItemManager.subItemAmount('2', 100);
  expect(FrameworkAdapter.RecordManager_getData('ItemManager')).toEqual({ items: { 11: 9 }, recoverCostTimes: {} });
});

test('a payment grants once, however often it is reported', async () => {
  await startSwitchedOn();
  const results: ExchangeResult[] = [];
  // An exchange with a pay id refuses the direct call.
  expect(ItemManager.requestExchange('paid').bSuccess).toBe(false);
  ItemManager.requestExchangeAsync('paid', 1, 0, result => results.push(result));
  // The first report uses up the waiting purchase; the second finds none and grants nothing.
  for (const key of [BaseMsg.SDK_PAY_RESULT, BaseMsg.SDK_PRE_PAY_RESULT])
    MsgHandler.sendMsg(key, { bSuccessful: true, userData: '', payId: 'gems' });
  expect(results).toEqual([{ bSuccess: true, rewards: [['1', 60]] }]);
  expect(ItemManager.getItemAmount('1')).toBe(60);
});

test('recovery stores its start at once, and stops at the maximum', async () => {
  const world = await startSwitchedOn();
  ItemManager.refreshRecoverItems();
  expect(Storage.getData('ItemManager')).toMatchObject({ recoverCostTimes: { 17: world.clock.now() / 1000 } });

  // The clock skips in milliseconds, while advance takes seconds and lets the one-second loop
  // fire.
  world.clock.skip(700_000);
  world.advance(1.1);
  expect(ItemManager.getItemAmount('17')).toBe(6);
  // One period of 600 is used up after 701.1 seconds, so 101.1 count towards the next and 498.9
  // remain.
  expect(ItemManager.getRecoverRemainTime('17')).toBeCloseTo(498.9, 0);
  world.clock.skip(7_000_000);
  world.advance(1.1);
  // Eleven more periods are due, but the amount is cut at 7 and the stamp is cleared, hence no
  // remaining time.
  expect([ItemManager.getItemAmount('17'), ItemManager.getRecoverRemainTime('17')]).toEqual([7, undefined]);
});

/** A day of July 2025, whose 7th is a Monday. */
const july = (day: number, hour: number) => new Date(2025, 6, day, hour).getTime() / 1000;

// Columns after the name: mode, last stamp, now, expected amount and hours to the next recovery.
// From the 7th at 5:00 to the 10th at 6:00 are 73 hours, so 3 full days, and the next 5:00 is 23
// hours away.
test.each([
  ['daily, before the hour', 2, july(7, 5), july(8, 4), 0, 1],
  ['daily, after three days', 2, july(7, 5), july(10, 6), 3, 23],
  ['daily, with the clock set back', 2, july(20, 5), july(10, 6), 0, 23],
  ['weekly', 3, july(7, 5), july(15, 5), 1, 6 * 24],
  ['monthly, in the same month', 4, july(7, 5), july(31, 12), 0, 12],
  ['monthly, for the first time', 4, 0, july(31, 12), 1, 12],
])('%s', (_, mode, last, now, held, hoursLeft) => {
  const rule = { ...PERIODIC, mode, recoverTime: 5 * 3600 };
  const stock = recover(rule, { held: 0, last }, now);
  expect(stock.held).toBe(held);
  // A second pass at the same moment must add nothing, which shows that the returned stamp already
  // covers what was granted.
  expect(recover(rule, stock, now).held).toBe(held);
  expect(secondsToRecovery(rule, stock.last, now)).toBe(hoursLeft * 3600);
});
