/*
 * Checks how goods come into the bag and leave it: by grants and rewards, drops, refills over time
 * and the shop. A test starts the managers with a record, a set of items or edited tables, acts
 * through a manager and reads the amounts back. Many of them restart the game or skip hours in
 * between, since the saved record and the clock decide what is owned, refilled or sold again.
 */
import { describe, expect, test, vi } from 'vitest';
import { db } from '@/config/db';
import {
  type ItemData,
  isEquipmentData,
  isGemstoneData,
  isPetData,
  isRelicData,
  isTreasureData,
} from '@/config/ItemData';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import type { DropItem, DropRow } from '@/config/tables/items';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { MESSAGE } from '@/foundation/MESSAGE';
import { Storage } from '@/foundation/Storage';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { mgrDrop } from '@/systems/mgrDrop';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrItemRecover } from '@/systems/mgrItemRecover';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPostbox } from '@/systems/mgrPostbox';
import { mgrShop } from '@/systems/mgrShop';
import { grant } from '@/systems/rules/costs';
import { mgrTip } from '@/ui/tips/mgrTip';
import { TABLES } from '../../content/tables/database';
import { sampleMailbox } from '../../tools/headless/sampleMailbox';
import { amountOf, DAY, HOUR, listenTo, present, startManagers } from './startManagers';

const SWORD = 'equip_WEAPON_1_1';
/**
 * Reads the saved record and not the running bag, so zero entries and debts show as they are
 * stored.
 */
const entriesOf = (itemId: string) =>
  Storage.getData<{ itemDatas: Record<string, ItemData[]> }>('mgrItems')?.itemDatas[itemId];

describe('the bag', () => {
  test('grants defaults once, keeps units of merged tables and drops ids that no table has', () => {
    const game = startManagers({ record: { mgrItems: { itemDatas: { gone: [{ itemId: 'gone', amount: 1 }] } } } });
    expect([amountOf('16'), amountOf('pet_egg_1'), amountOf('gone')]).toEqual([3, 1, 0]);
    // The egg was a default and is used up here. It must still be at 0 after the restart, so
    // defaults are not granted again to a save that had them.
    mgrItems.addItemAmount('pet_egg_1', -1);
    mgrEquipment.addEquipment(SWORD);
    game.restart();
    expect([amountOf('pet_egg_1'), amountOf(SWORD)]).toEqual([0, 1]);
  });

  test('caps a grant, announces what was applied and refuses what changes nothing', () => {
    startManagers({ editTables: () => Object.assign(db.get_item_db()[11], { maxAmount: 5 }), items: { 11: 4 } });
    const changes = listenTo(MESSAGE.MSG_ITEM_AMOUNT_CHANGED);
    // Four are there and five fit, so a grant of 3 applies 1 and announces that 1. After that the
    // bag is full, and neither 0 nor NaN is a change.
    expect([3, 1, 0, Number.NaN].map(amount => mgrItems.addItemAmount('11', amount))).toEqual([
      true,
      false,
      false,
      false,
    ]);
    expect(mgrItems.addItemAmount('constructor', 1)).toBe(false);
    expect(changes).toEqual([{ itemId: '11', amount: 1, reason: '' }]);
  });

  test('keeps a debt apart from later gains', () => {
    startManagers();
    mgrItems.addItemAmount('11', -3);
    mgrItems.addItemAmount('11', 5);
    expect(entriesOf('11')).toEqual([
      { itemId: '11', amount: -3, param: null },
      { itemId: '11', amount: 5 },
    ]);
    mgrItems.addItemAmount('11', -6);
    expect(amountOf('11')).toBe(-4);
  });

  test('removes a later unit, and keeps the first as a zero entry that takes it back', () => {
    startManagers();
    const [first, second] = [mgrEquipment.addEquipment(SWORD), mgrEquipment.addEquipment(SWORD)];
    mgrItems.addItemAmount(SWORD, -1, '', false, second);
    mgrItems.addItemAmount(SWORD, -1, '', false, first);
    expect(entriesOf(SWORD)).toEqual([{ itemId: SWORD, amount: 0, param: first }]);
    expect(mgrItems.getItemsByItemId(SWORD)).toEqual([]);
    // A copy of the param finds the zero entry again, so a unit is not recognised by object
    // identity.
    mgrItems.addItemAmount(SWORD, 1, '', false, { ...first });
    expect(entriesOf(SWORD)).toEqual([{ itemId: SWORD, amount: 1, param: first }]);
  });

  test.each<[string, (item: ItemData) => boolean]>([
    ['pet_1', isPetData],
    [SWORD, isEquipmentData],
    ['relic_WEAPON_2', isRelicData],
    [Object.keys(TABLES.gemstone_db)[0], isGemstoneData],
    [Object.keys(TABLES.treasure_db)[0], isTreasureData],
  ])(
    'makes a real %s of a reward that names an id and an amount, and of what older versions made of it',
    (itemId, isUnit) => {
      const { allPostInfos } = sampleMailbox();
      allPostInfos[2].base.items = [{ itemId, amount: 1 }];
      const bare = { mgrItems: { itemDatas: { [itemId]: [{ itemId, amount: 1 }] } } };
      // Pairs of a way to pay and, where needed, the save to start from. The last one pays
      // nothing: its save already holds a bare entry without a param, which has to become a real
      // unit.
      const ways: [() => unknown, Record<string, object>?][] = [
        [() => FrameworkAdapter.ItemManager_addItemAmount(itemId, 1)],
        [() => FrameworkAdapter.ItemManager_addItems([[itemId, 1]], 1, 1005)],
        [() => mgrPostbox.doTakePost(2), { mgrPostbox: { allPostInfos } }],
        [() => grant([[itemId, 1]])],
        [() => mgrItems.addItemAmount(itemId, 1)],
        [() => {}, bare],
      ];
      for (const [pay, record] of ways) {
        const game = startManagers({ record });
        pay();
        game.restart();
        expect(mgrItems.getItemsByItemId(itemId).map(isUnit)).toEqual([true]);
      }
    },
  );

  test('makes no more pieces of an absurd amount than a launch has time for', () => {
    startManagers({ record: { mgrItems: { itemDatas: { [SWORD]: [{ itemId: SWORD, amount: 1e15 }] } } } });
    expect(amountOf(SWORD)).toBe(200);
  });

  test('owes nothing when two late ads share the last view of the day', () => {
    startManagers();
    const event = AD_EVENT_DB_ID.reward_energy_coupen;
    const views = FrameworkAdapter.AdManager_getRemainCount(event);
    // Runs once more than there are views, so the last turn meets a count of 0 that must not go
    // below it. The expected true makes sure that there were views to use up.
    for (let ad = 0; ad <= views; ad++) FrameworkAdapter.AdManager_reduceRemainCount(event);
    expect([views > 0, FrameworkAdapter.AdManager_getRemainCount(event)]).toEqual([true, 0]);
  });

  test('shows and gives shards for a pet that is there already', () => {
    startManagers();
    const shown = vi.spyOn(mgrTip, 'addGotItemTip');
    FrameworkAdapter.ItemManager_addItemAmount('pet_1', 2);
    // The first of the two is the pet itself. The second turns into the shards that the pet's
    // table row names for a repeat, and the tips must say so too.
    const [shardId, shards] = TABLES.pet_db.pet_1.repeatTransformItem;
    expect(shown.mock.calls).toEqual([
      ['pet_1', 1],
      [shardId, shards],
    ]);
    expect([amountOf('pet_1'), amountOf(shardId)]).toEqual([1, shards]);
  });

  test('reports only watched items that change for a reason in text', () => {
    startManagers();
    const reported = vi.spyOn(StatisticalManager, 'onAddItemAmount');
    for (const reason of ['', 1003, '2010']) mgrItems.addItemAmount('2', 7, reason);
    mgrItems.addItemAmount('11', 7, '2010');
    expect(reported.mock.calls).toEqual([['2', 7, '2010']]);
  });
});

describe('drops', () => {
  // Makes a drop table named test from copies of an egg row. A row's own fields come last and
  // replace the template's, and its index in the list becomes its dropIndex.
  const withRows = (type: DropRow['type'], rows: Partial<DropRow>[]) =>
    startManagers({
      editTables: () => {
        const [template] = db.get_drop_db().egg;
        db.get_drop_db().test = rows.map((row, dropIndex) => ({ ...template, id: 'test', type, dropIndex, ...row }));
      },
    });
  const rolled = () => mgrDrop.drop('test', false).items.map(item => item.itemId);

  // NORMAL tries the rows one by one, and of two certain rows the later is reported. TABLE treats
  // chances as weights, so a zero weight drops nothing even at a draw of 0, and zeros alone give
  // -1. RATIOTABLE adds the chances up: 0.45 lies between 0.2 and 0.5 and hits row 1, while 0.5 is
  // past the end.
  test.each([
    ['NORMAL', [0.29], 0.285, 0],
    ['NORMAL', [0.29], 0.295, -1],
    ['NORMAL', [1, 1], 0.99, 1],
    ['TABLE', [0, 2, 1], 0, 1],
    ['TABLE', [0, 0], 0.5, -1],
    ['RATIOTABLE', [0.2, 0.3], 0.45, 1],
    ['RATIOTABLE', [0.2, 0.3], 0.5, -1],
  ] as const)('%s with chances %j and a draw of %d drops row %d', (type, chances, draw, dropIndex) => {
    const { world } = withRows(
      type,
      chances.map(dropProbability => ({ dropProbability })),
    );
    vi.spyOn(world, 'random').mockReturnValue(draw);
    expect(mgrDrop.drop('test', false).dropIndex).toBe(dropIndex);
  });

  test('a row that never repeats runs dry for good', () => {
    const dropItems = ['11', '13', '21'].map((itemId): DropItem => [itemId, 1, 1, 1]);
    const game = withRows('NORMAL', [{ noneRepeatMode: 'L', dropAmount: 2, dropItems }]);
    expect([...rolled(), ...rolled()].sort()).toEqual(['11', '13', '21']);
    mgrItems.addItemAmount('2', 1);
    game.restart();
    expect(rolled()).toEqual([]);
  });

  test('equipment is given as units of their own', () => {
    withRows('NORMAL', [{ dropItems: [[SWORD, 2, 2, 1]] }]);
    expect(mgrDrop.drop('test').items).toHaveLength(2);
    expect(new Set(mgrEquipment.getAllEquipments().map(unit => unit.param.uuid)).size).toBe(2);
  });

  test('the wheel charges each turn, empties and starts again', () => {
    startManagers();
    const turn = () => mgrDrop.drop('petTurntable').dropIndex;
    expect(turn()).toBe(-1);
    mgrItems.addItemAmount('28', 200);
    expect(Array.from({ length: 18 }, turn)).not.toContain(-1);
    // Eighteen turns at 10 each take 180 of the 200. The next one could be paid, so its -1 means
    // that the wheel is empty, and it costs nothing.
    expect([turn(), amountOf('28'), amountOf('pet_egg_2')]).toEqual([-1, 20, 1]);
    mgrDrop.resetRowDropCount('petTurntable', 6);
    expect(mgrDrop.getDropRowDatas('petTurntable', 'LIMITTABLE').map(row => row.dropIndex)).toEqual([0, 1, 2, 3, 4, 5]);
  });

  test('a free turn is used before the price', () => {
    withRows('LIMITTABLE', [{ count: 9, turnPrice: ['2', 10], maxFreeCount: 1, freeGap: 60 }]);
    expect([1, 2].map(() => mgrDrop.drop('test').dropIndex)).toEqual([0, -1]);
  });

  test('shown odds are not rounded up by a stray last digit', () => {
    withRows('TABLE', [{ dropProbability: 0.07 }, { dropProbability: 0.93 }]);
    // In floating point 0.07 * 100 gives 7.000000000000001, which rounding up would turn into 8
    // percent.
    expect(mgrDrop.getDropItemRatios('test').map(odds => odds.ratio)).toEqual([0.07, 0.93]);
  });
});

describe('refills', () => {
  test('a timed refill counts the missed periods and keeps the rest of the running one', () => {
    const row = { maxAmount: 5, recoverTime: 600 };
    const game = startManagers({ editTables: () => Object.assign(db.get_item_recover_db()[1005], row) });
    game.world.advance(0.5);
    game.skip(1500);
    // 1500 seconds hold two periods of 600 and half of a third, so two pieces are added and 300
    // seconds remain.
    expect(amountOf('1005')).toBe(3);
    expect(present(mgrItemRecover.getRecoverRemainTime('1005'))).toBeCloseTo(300, 0);
    game.skip(DAY);
    expect([amountOf('1005'), mgrItemRecover.getRecoverRemainTime('1005')]).toEqual([5, null]);
  });

  test('a daily refill comes once, at its own hour, and counts down to it', () => {
    const game = startManagers({ items: { 17: -5 } });
    game.world.advance(0.5);
    const hoursLeft = (itemId: string) => Math.round(present(mgrItemRecover.getRecoverRemainTime(itemId)) / HOUR);
    expect([hoursLeft('17'), hoursLeft('16')]).toEqual([12, 17]);
    game.skip(13 * HOUR);
    // After 13 hours the refill that was 12 away has come, and the other has 4 of its 17 left.
    // Going from -5 to 5 shows that a refill fills up and does not just add 5.
    expect([amountOf('17'), amountOf('16'), hoursLeft('16')]).toEqual([5, 3, 4]);
    game.skip(5 * HOUR);
    game.skip(HOUR);
    expect(amountOf('16')).toBe(5);
  });
});

describe('the shop', () => {
  function buy(shopId: string, units = 1): boolean | undefined {
    let outcome: boolean | undefined;
    mgrShop.buyShop(shopId, units, bSuccess => {
      outcome = bSuccess;
    });
    return outcome;
  }

  test('refuses what can not be paid or is sold out, at no cost', () => {
    startManagers({ items: { 2: 4499 } });
    // Two units take 3000, so one costs 1500 and three would need 4500, one more than there is.
    // The 1499 left over do not pay for another pair.
    expect([3, -1, 2, 2].map(units => buy('gift_shop2', units))).toEqual([false, false, true, false]);
    expect([amountOf('2'), amountOf('26')]).toEqual([1499, 2]);
  });

  test('a week turns on Monday at five', () => {
    // A Sunday at 23, with months counted from 0. After 5.9 hours it is 4:54 on Monday and the old
    // week still holds; 0.2 hours more make it 5:06.
    const game = startManagers({ now: new Date(2025, 6, 6, 23), items: { 2: 99_000 } });
    expect(buy('gift_shop10')).toBe(true);
    game.skip(5.9 * HOUR);
    expect(buy('gift_shop10')).toBe(false);
    game.skip(0.2 * HOUR);
    expect(buy('gift_shop10')).toBe(true);
  });

  test('a good for two advertisements comes with the second, after the cooldown', () => {
    const game = startManagers({ editTables: () => db.get_shop_db().gift_shop5.cost.splice(1, 1, 2) });
    const amountAfterAd = () => {
      buy('gift_shop5');
      game.world.advance(1);
      return amountOf('11');
    };
    // The second ad falls within the cooldown and does not count, so it takes another one, a
    // minute later, to bring the 20 pieces and set adWatchCount back to 0.
    expect([amountAfterAd(), amountAfterAd()]).toEqual([0, 0]);
    game.skip(60);
    expect(amountAfterAd()).toBe(20);
    expect(mgrShop.getShopData('gift_shop5')).toMatchObject({ buyCount: 1, adWatchCount: 0 });
  });
});
