/*
 * Plays random sequences of actions on the managers, without screens, and checks after each action
 * that the player's holdings still add up. An action draws its choices through a pick function and
 * returns whether it was refused and which units it was to use up; play compares that with
 * snapshots taken before and after. The reload action restarts the game and demands the same
 * holdings and records. A second test damages one manager's stored entry at a time and checks that
 * the others load as before. The managers are shared modules, so each run must begin with
 * startManagers.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import type { ItemData } from '@/config/ItemData';
import { isMap } from '@/foundation/helpers/data';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Storage } from '@/foundation/Storage';
import { mgrDrop } from '@/systems/mgrDrop';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrShop } from '@/systems/mgrShop';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { wornUnits } from '@/systems/rules/units';
import { adoptPet, growToMaximum, wearAllRuneStones } from './growHero';
import { DAY, startManagers } from './startManagers';

type Game = ReturnType<typeof startManagers>;
/** Picks one of a list, or nothing of an empty one. */
type Choose = <Item>(list: readonly Item[]) => Item | undefined;
/** What an action says of itself: that it was refused, or which units it was to use up. */
type Outcome = { bRefused?: boolean; consumed?: ItemData[] } | undefined;
type Action = (pick: Choose, game: Game) => Outcome;

/**
 * Also the items each random run starts with, so the same ids are both given and spent.
 */
const GOODS = ['2', '6', '11', '13', '16', '21', '26', '27', '28', '31', '32', '41', '44', '46', 'pet_egg_1'];
const LOOT = ['equipmentDrop_3', 'gem_1', 'gem_9', 'hatch_1', 'chest_3', 'petTurntable'];
const SLOTS = [1, 2, 3];

const refusedUnless = (bDone: unknown): Outcome => ({ bRefused: !bDone });
/**
 * A failed attempt is still an attempt and may cost something, so only the remaining codes, or
 * none at all, count as refused.
 */
const byCode = (code: ERROR_CODE | false | undefined) =>
  refusedUnless(code === ERROR_CODE.SUCCESS || code === ERROR_CODE.FAILED);
/**
 * The list is a function so that it is read when the action runs, not when the table is built.
 * With nothing to pick, the action does nothing and claims nothing.
 */
const withOne =
  <Item>(list: () => Item[], act: (item: Item, pick: Choose) => Outcome): Action =>
  pick => {
    const item = pick(list());
    return item === undefined ? undefined : act(item, pick);
  };
const equipment = () => mgrEquipment.getAllEquipments();
const relics = () => mgrRelic.getAllRelics();
const gemstones = () => mgrGemstone.getGemstones();
const pets = () => mgrPet.getAllPets();

const ACTIONS: Record<string, Action> = {
  gain: withOne(
    () => GOODS,
    (itemId, pick) => refusedUnless(mgrItems.addItemAmount(itemId, pick([1, 30, 5000]) ?? 0)),
  ),
  loot: withOne(
    () => LOOT,
    dropId => refusedUnless(mgrDrop.drop(dropId).dropIndex >= 0),
  ),
  findRelic: withOne(
    () => ['relic_TOP_2', 'relic_TOP_6'],
    itemId => refusedUnless(mgrRelic.addRelic(itemId)),
  ),
  levelUp: () => refusedUnless(mgrRole.tryLevelUp(['HP'])),
  wear: withOne(equipment, unit => refusedUnless(mgrEquipment.wearEquipment(unit.itemId, unit.param.uuid))),
  wearRelic: withOne(relics, unit => refusedUnless(mgrRelic.wearRelic(3, unit.itemId, unit.param.uuid))),
  wearGemstone: withOne(gemstones, unit => refusedUnless(mgrGemstone.wearGemstone(unit.itemId, 1, unit.param.uuid))),
  breakDown: withOne(equipment, unit => {
    // The unit is passed twice and along with the worn ones, yet it alone may vanish, and once.
    mgrEquipment.breadDownEquipment([unit, unit, ...wornUnits(mgrEquipment.wearedEquipments)]);
    return { consumed: [unit] };
  }),
  breakDownRelic: withOne(relics, unit => {
    mgrRelic.breadDownRelic([unit, ...wornUnits(mgrRelic.wearedRelics)]);
    return { consumed: [unit] };
  }),
  strengthen: () => byCode(mgrEquipment.upgradeEquipmentSlotLevel('TOP')),
  strengthenRelic: () => byCode(mgrRelic.upgradeLevel(3)),
  upgradeStone: withOne(
    () => SLOTS,
    slotId => byCode(mgrTreasure.upgradeLevel(slotId)),
  ),
  upgradeWing: () => byCode(mgrWing.tryUpgrade()),
  openChests: () => refusedUnless(mgrGemstone.openBoxTen()),
  merge: pick => {
    // The same stone can be picked more than once. If such a merge went through, its uuid would
    // stand twice in consumed but go missing once, and play would fail.
    const stones = SLOTS.flatMap(() => pick(gemstones()) ?? []);
    return mgrGemstone.mergeGemstone(stones, pick([false, true])) ? { consumed: stones } : { bRefused: true };
  },
  feed: withOne(pets, pet => byCode(mgrPet.upgradePet(pet))),
  starUp: withOne(pets, pet => byCode(mgrPet.upStarPet(pet))),
  learn: withOne(pets, (pet, pick) =>
    refusedUnless(mgrPet.tryLearnSkill(pet, pick(['44', '46']) ?? '', pick([[], [0]]) ?? [])),
  ),
  reset: withOne(pets, pet => refusedUnless(mgrPet.resetPet(pet))),
  buy: withOne(
    () => Object.values(db.get_shop_db()).filter(row => row.costType === 'ITEM'),
    row => {
      // Stays false unless the callback reports success before buyShop returns, so a purchase that
      // never answers counts as refused.
      let bBought = false;
      mgrShop.buyShop(row.id, 1, bSuccess => {
        bBought = bSuccess;
      });
      return refusedUnless(bBought);
    },
  ),
  fight: pick => {
    const itemId = 'equip_TOP_1_1';
    // The unit is made first and handed to endStage as a drop, so the checks in play see whether
    // it is then owned exactly once.
    const drops = [{ itemId, amount: 1, param: mgrEquipment.addEquipment(itemId, false) }];
    mgrGameStage.endStage(pick([false, true]) ?? false, 40, drops, 30, mgrGameStage.curStage, ['road']);
    return undefined;
  },
  letDaysPass: (pick, game) => {
    game.skip(pick([60, DAY, 40 * DAY]) ?? 0);
    return undefined;
  },
  reload: (_, game) => {
    // Refills come by the clock; with them done, the restart has nothing to add.
    game.world.advance(1);
    const before = holdings();
    // A copy through JSON, so the deletions below leave the live record alone.
    const records = JSON.parse(JSON.stringify(Storage.record.MAIN));
    // A launch notes which amounts it has reported, and the clock runs on.
    delete records.mgrGame?.statisticedItemIds;
    delete records.mgrGameTimer.lastTime;
    game.restart();
    expect(holdings()).toEqual(before);
    // Writes the records again from what the managers loaded, so a value dropped or changed in
    // loading shows up in the comparison.
    for (const manager of WillResetRecordManager.__willResetManagers__) manager.saveRecord();
    // Fields that are new after the restart are allowed; those that were there must be unchanged.
    expect(Storage.record.MAIN).toMatchObject(records);
    return undefined;
  },
};

/**
 * Asks for each item id in the table, so units such as equipment come out beside plain amounts.
 */
function bag(): ItemData[] {
  return Object.keys(db.get_item_db()).flatMap(itemId => mgrItems.getItemsByItemId(itemId));
}

/** All that the player has, as the managers tell it. */
function holdings() {
  const shop = Object.keys(db.get_shop_db()).map(shopId => mgrShop.getShopData(shopId).buyCount);
  const wheel = mgrDrop.getDropRowDatas('petTurntable', 'LIMITTABLE').length;
  const chest = [mgrGemstone.getBoxLevel(), mgrGemstone.getBoxExp()];
  const road = [mgrGameStage.curStage, mgrGameStage.getTodayUsedEnergy()];
  // Cloned because the managers may go on changing their own objects, which would alter the
  // earlier snapshot too.
  return structuredClone({ bag: bag(), snapshot: mgrPVP.getRankingInfo(), shop, wheel, chest, road });
}

/**
 * Takes bag and worn units together, so a unit that is put on or taken off is not counted as lost.
 * Items without a uuid add nothing.
 */
function ownedUuids(): number[] {
  const worn = [mgrEquipment.wearedEquipments, mgrRelic.wearedRelics, mgrGemstone.wearedGemstones].flatMap(
    wornUnits<ItemData>,
  );
  return [...bag(), ...worn].flatMap(item => item.param?.uuid ?? []);
}

const power = () => mgrRole.calcFightPower(mgrRole.getBatchData());

/**
 * Runs one action and holds it to its own word: a refusal changes nothing, and the units that go
 * missing are exactly those it named.
 */
function play(game: Game, name: string, choices: number[]): void {
  // Copied because pick removes numbers from it, and fast-check may run the same case again while
  // shrinking it.
  const left = [...choices];
  const [before, uuidsBefore] = [holdings(), ownedUuids()];
  const [changesBefore, powerBefore] = [Storage.changeCount, power()];
  // A number is wrapped to the list's length: 17 on three entries gives index 2. An empty list
  // gives NaN as index and so undefined, and numbers that have run out count as 0.
  const { bRefused, consumed = [] } = ACTIONS[name](list => list[(left.pop() ?? 0) % list.length], game) ?? {};

  if (bRefused) expect(holdings()).toEqual(before);
  const uuids = ownedUuids();
  // A uuid found twice would mean a doubled unit, in the bag or between bag and wearing.
  expect(new Set(uuids).size).toBe(uuids.length);
  expect(uuidsBefore.filter(uuid => !uuids.includes(uuid)).sort()).toEqual(
    consumed.map(item => item.param?.uuid).sort(),
  );
  // Written as a negation so that NaN is caught along with zero and debts. A unit with its own
  // param must have an amount of exactly 1.
  expect(bag().filter(item => !(item.amount > 0) || (item.param && item.amount !== 1))).toEqual([]);
  expect(power()).toBeGreaterThan(0);
  // The screens look at the power anew only when something was stored.
  if (power() !== powerBefore) expect(Storage.changeCount).toBeGreaterThan(changesBefore);
}

test('no play loses or doubles a unit, runs into debt, charges for a refusal or is lost in a restart', () => {
  // Four numbers are enough for the greediest action: merge picks three stones and one flag.
  const step = fc.tuple(
    fc.constantFrom(...Object.keys(ACTIONS)),
    fc.array(fc.nat(999), { minLength: 4, maxLength: 4 }),
  );
  // Without the size, fast-check would mostly build much shorter sequences than the 80 steps
  // allowed.
  const steps = fc.array(step, { maxLength: 80, size: 'max' });
  // A start with nothing tests the refusals, one with 20,000 of each item the actions that cost
  // something.
  const property = fc.property(fc.nat(), fc.constantFrom(0, 20_000), steps, (seed, wealth, sequence) => {
    const game = startManagers({ seed, items: Object.fromEntries(GOODS.map(itemId => [itemId, wealth])) });
    wearAllRuneStones();
    adoptPet('pet_1');
    for (const [name, choices] of sequence) play(game, name, choices);
    // Ends each sequence with a restart, even when none was drawn.
    play(game, 'reload', []);
  });
  fc.assert(property, { numRuns: 40 });
});

test("damage to one manager's entry costs at most that entry", () => {
  startManagers({ record: { mgrGameStage: { curStageId: 30 } } });
  growToMaximum();
  const managers = [...WillResetRecordManager.__willResetManagers__];
  // Saving by hand makes sure the grown state is in the record before it is copied.
  for (const manager of managers) manager.saveRecord();
  const sound: Record<string, unknown> = JSON.parse(JSON.stringify(Storage.record.MAIN));
  // Managers without a stored entry are left out, as there would be nothing to damage.
  const keys = managers.map(manager => manager.RECORD_KEY).filter(key => key in sound);
  // One reading for each of these entries, enough to show whether it was loaded whole.
  const witnesses: Record<string, () => unknown> = {
    mgrItems: () => mgrPet.getAllPets(),
    mgrRole: () => mgrRole.getLevel(),
    mgrEquipment: () => mgrEquipment.wearedEquipments,
    mgrGameStage: () => mgrGameStage.curStage,
    mgrWing: () => mgrWing.getLevel(),
  };
  // Leaves out the reading that belongs to the damaged entry, since that one may be lost.
  const seen = (damagedKey: string) =>
    Object.entries(witnesses).flatMap(([key, read]) => (key === damagedKey ? [] : [read()]));
  // Taken while the record is still whole, and cloned, because later starts change what the
  // managers hold.
  const expected = new Map(keys.map(key => [key, structuredClone(seen(key))]));

  /** Puts the junk in place of everything at one depth. */
  const damage = (value: unknown, depth: number, junk: unknown): unknown => {
    // Depth 0 replaces the whole value. With depth 2 and null, { a: [1, 2], b: 3 } becomes { a:
    // [null, null], b: 3 }: a plain value met earlier stays.
    if (depth === 0) return junk;
    if (Array.isArray(value)) return value.map(inner => damage(inner, depth - 1, junk));
    return isMap(value)
      ? Object.fromEntries(Object.entries(value).map(([key, inner]) => [key, damage(inner, depth - 1, junk)]))
      : value;
  };
  const junk = fc.constantFrom<unknown>(null, 'junk', -1, 0.5, [], [null], {}, { param: 1 });
  const property = fc.property(fc.constantFrom(...keys), fc.nat(4), junk, (key, depth, value) => {
    // Only the chosen key is swapped; the other entries come from the sound copy.
    const game = startManagers({ record: { ...sound, [key]: damage(sound[key], depth, value) } });
    expect(game.errors().filter(text => text.includes('has error'))).toEqual([]);
    expect(seen(key)).toEqual(expected.get(key));
    expect(mgrPVP.getRankingInfo().power).toBeGreaterThan(0);
    // New numbers must stay above those in use even when the damaged entry is where they are kept.
    // The 0 covers a player who owns no units.
    const nextUuid = mgrItems.newUUId();
    expect([Number.isInteger(nextUuid), nextUuid > Math.max(0, ...ownedUuids())]).toEqual([true, true]);
  });
  fc.assert(property, { numRuns: 300 });
});
