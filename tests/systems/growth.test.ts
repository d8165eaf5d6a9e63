/*
 * Checks how levels, gear, relics, stones, pets and wings add up to the hero's values, costs and
 * fight power. A test usually calls startManagers first, with a saved record, items or edited
 * tables where it needs them, and then drives the shared managers. Results are read back through
 * heroValue and power, which take a new batch from mgrRole on every call, or through amountOf.
 * Where a roll decides the outcome, as in strengthening and merging, world.random is mocked, and
 * restart shows what the record keeps.
 */
import { describe, expect, test, vi } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { GROWTH_LIMIT } from '@/contract/limits';
import { MESSAGE } from '@/foundation/MESSAGE';
import { readRankEntry } from '@/systems/arena/rankEntries';
import { baseValue } from '@/systems/data/BatchData';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrDrop } from '@/systems/mgrDrop';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import {
  adoptPet,
  growToMaximum,
  wearAllRuneStones,
  wearNewEquipment,
  wearNewGemstone,
  wearNewRelic,
} from './growHero';
import { amountOf, listenTo, present, startManagers } from './startManagers';

const heroValue = (key: string) => baseValue(mgrRole.getBatchData().baseData, key);
const power = () => mgrRole.calcFightPower(mgrRole.getBatchData());

describe('the hero', () => {
  test('pays for a level and gets only the points that it offered', () => {
    startManagers();
    const row = present(mgrRole.getRoleLevelDb(1));
    // Without experience the level-up is refused. One point more than the price is then added, so
    // that a remainder of 1 proves the exact charge. PARRY is asked for too but must not show up
    // among the attributes, since this row does not offer it.
    expect(mgrRole.tryLevelUp(['ATTACK'])).toBe(false);
    mgrItems.addItemAmount(ITEM_ID.EXP, row.needExp + 1);
    expect(mgrRole.tryLevelUp(['ATTACK', 'PARRY'])).toBe(true);
    expect([mgrRole.getLevel(), amountOf(ITEM_ID.EXP)]).toEqual([2, 1]);
    expect(mgrRole.getRoleData().attributes).toEqual({ ATTACK: row.attributeValues[0] });
  });

  // Rows past level 500 grow in bands: 1.05 per level up to 1000, 1.025 up to 2000, then 1.01.
  // Level 2001 therefore has 500 steps of the first, 1000 of the second and one of the third,
  // while its price is a flat 5 times that of level 500.
  test.each([
    [501, 2, 1.05],
    [1000, 2, 1.05 ** 500],
    [2001, 5, 1.05 ** 500 * 1.025 ** 1000 * 1.01],
  ])('level %d is derived from the last row of the table', (level, expFactor, valueFactor) => {
    startManagers();
    const [last, row] = [present(mgrRole.getRoleLevelDb(500)), present(mgrRole.getRoleLevelDb(level))];
    expect(row.needExp).toBe(expFactor * last.needExp);
    // The values grow by many orders of magnitude, so the ratio to the expected value is compared
    // with 1; an absolute tolerance would mean nothing at that size.
    expect(row.attributeValues[0] / last.attributeValues[0] / valueFactor).toBeCloseTo(1, 10);
  });

  test('points that were stored tenfold are scaled back once', () => {
    const mgrRoleRecord = { roleData: { attributes: { HP: 50 } }, changeAttributeVersionId: 1 };
    // The record is loaded twice, by the start and by the restart. A scaling that did not note
    // that it had run would turn 50 into 5 and then into 0.5.
    startManagers({ record: { mgrRole: mgrRoleRecord } }).restart();
    expect(mgrRole.getRoleData().attributes).toEqual({ HP: 5 });
  });

  test('fight power weighs attack and defence tenfold, and a preview leaves the batch alone', () => {
    const baseData = {
      ATTACK: 10,
      BASE_ATTACK_RATIO: 1,
      DEFENSE: 4,
      PET_DEFENCE_RATIO: 0.5,
      HP: 40,
      WING_DAMAGE_INCREASE: 0.5,
    };
    // Frozen, so that a preview that wrote its changes into the batch would throw here.
    const batch = { baseData: Object.freeze(baseData), entries: [] };
    // Attack counts as 10 * (1 + 1) = 20 and defence as 4 * (1 + 0.5) = 6. Weighed tenfold and
    // added to the health they give 200 + 60 + 40 = 300, which the wing's 0.5 raises to 450.
    expect(mgrRole.calcFightPower(batch)).toBe(450);
    // The first extra argument is added and the second taken away: attack becomes 10 + 3 - 1 = 12
    // and health 40 - 20 = 20, so (240 + 60 + 20) * 1.5 = 480.
    expect(mgrRole.calcFightPower(batch, { ATTACK: 3 }, { ATTACK: 1, HP: 20 })).toBe(480);
  });

  test('at the end of every system his snapshot is legal and gives another device the same hero', () => {
    const game = startManagers();
    growToMaximum();
    expect(mgrRole.tryLevelUp(['HP'], true)).toBe(false);
    const [own, ownPower] = [mgrRole.getBatchData(), power()];
    // Turned into text before the managers start again, so that the other device gets just what
    // survives JSON and shares no object with this hero.
    const sent = JSON.stringify({ uid: 'a', rank: 1, batchUserData: mgrPVP.getRankingInfo() });
    expect(game.errors().filter(text => /_db|config/.test(text))).toEqual([]);

    // Starts over with a new hero who stands for the other device. What follows must be rebuilt
    // from the entry alone, and own and ownPower were taken before for that reason.
    startManagers();
    const entry = present(readRankEntry(JSON.parse(sent)));
    expect(mgrPVP.checkRankingInfoLegality(entry)).toBe(true);
    expect(mgrRole.getRankUserBatchData(entry)).toEqual(own);
    expect(entry.batchUserData.power).toBe(ownPower);
    // Guards the comparison above: two heroes who had both lost the wing bonus would be equal as
    // well.
    expect(own.baseData.WING_DAMAGE_INCREASE).toBeGreaterThan(0);
  });

  test('damage reduction stops at nine tenths', () => {
    startManagers({ record: { mgrRole: { roleData: { attributes: { DAMAGE_REDUCTION: 1.2 } } } } });
    expect(heroValue('DAMAGE_REDUCTION')).toBe(0.9);
  });
});

describe('equipment', () => {
  const SWORD = 'equip_WEAPON_1_1';

  // Growth counts from level 2 on. At level 4 it is 3 * 0.333 = 0.999, which is cut to 0.99 where
  // rounding would give 1. The second row catches a careless cut: 0.29 * 100 falls just short of
  // 29 in floating point, and flooring that would lose a hundredth.
  test.each([
    [0.333, 4, 10.99],
    [0.29, 2, 10.29],
  ])('a growth of %d at level %d is cut to hundredths', (growth, level, attack) => {
    const lines = { baseAttributeNames: ['ATTACK'], baseAttributeValues: [10], baseAttributeFloats: [growth] };
    startManagers({ editTables: () => Object.assign(db.get_equipment_db()[SWORD], lines) });
    const { ATTACK } = mgrEquipment.getEquipmentAttr({ itemId: SWORD, amount: 1, param: { uuid: 1, level } });
    expect(ATTACK).toBeCloseTo(attack, 9);
  });

  test('a better piece takes the place of the worn one, which goes back to the bag', () => {
    startManagers();
    wearNewEquipment(SWORD);
    const [old, before] = [present(mgrEquipment.getEquipmentByPart('WEAPON')), power()];
    mgrEquipment.addEquipment('equip_WEAPON_1_6');
    // The list holds the bag without the worn piece, so its first entry is the new one. The same
    // rule makes it equal to the old piece alone after the exchange.
    const [better] = mgrEquipment.getAllEquipments();
    expect(mgrEquipment.isBetterThanWorn(better)).toBe(true);
    mgrEquipment.wearEquipment(better.itemId, better.param.uuid);
    expect(mgrEquipment.getAllEquipments()).toEqual([old]);
    expect(mgrEquipment.isBetterThanWorn(old)).toBe(false);
    expect(power()).toBeGreaterThan(before);
  });

  test('a break-down is raised by the bonus and pays once for a piece', () => {
    startManagers({
      record: { mgrRole: { roleData: { attributes: { BREAK_DOWN_RATIO: 0.15 } } } },
      editTables: () => Object.assign(db.get_equipment_db()[SWORD], { breakItems: [['11', 100]] }),
    });
    mgrEquipment.addEquipment(SWORD);
    const [unit] = mgrEquipment.getAllEquipments();
    // The same piece is passed twice but must pay once. The bonus makes 100 into 115, although 100
    // * 1.15 is slightly less than 115 in floating point, so a plain floor would yield 114.
    mgrEquipment.breadDownEquipment([unit, unit]);
    expect([amountOf('11'), amountOf(SWORD)]).toEqual([115, 0]);
  });

  test('a piece that was once received unlocks its fashion, which covers the look until it is taken off', () => {
    startManagers();
    const fashion = 'fashion-plate-top';
    expect(mgrClothing.unlockFashion(fashion)).toBe(false);
    mgrEquipment.addEquipment('equip_TOP_1_4');
    // The piece that unlocks the fashion is broken down before the unlock, which shows that having
    // received it is enough. The plain top worn next provides the look that comes back when the
    // fashion is taken off.
    mgrEquipment.breadDownEquipment(mgrEquipment.getAllEquipments());
    wearNewEquipment('equip_TOP_1_1');
    expect([mgrClothing.unlockFashion(fashion), mgrClothing.unlockFashion(fashion)]).toEqual([true, false]);
    expect(heroValue('FINAL_DEFENSE_RATIO')).toBeGreaterThan(0);

    // Listening starts just before the change of look, so the two messages counted below come from
    // putting the fashion on and taking it off.
    const changes = listenTo(MESSAGE.MSG_WEAR_FASHION);
    mgrClothing.wearFashion(fashion);
    expect(mgrClothing.getCurAllPartClothingIds()).toEqual([fashion]);
    mgrClothing.takeOffFashion('TOP');
    expect(mgrClothing.getCurAllPartClothingIds()).toEqual(['fashion-traveller-top']);
    expect(changes).toHaveLength(2);
  });
});

// Gear parts and relics are strengthened by different managers but follow the same rules, so both
// run through one test. prepare writes level 50 directly, and level looks the value up on every
// call because a restart may replace the objects.
describe.each([
  {
    what: 'a part',
    material: '11',
    prepare: () => Object.assign(mgrEquipment.equipmentSlotLevels, { WEAPON: 50 }),
    attempt: () => mgrEquipment.upgradeEquipmentSlotLevel('WEAPON'),
    level: () => mgrEquipment.getEquipmentSlotLevel('WEAPON'),
  },
  {
    what: 'a relic',
    material: '13',
    prepare: () => {
      wearNewRelic(1, 'relic_WEAPON_3');
      present(mgrRelic.getRelicDataBySlot(1)).param.level = 50;
    },
    attempt: () => mgrRelic.upgradeLevel(1),
    level: () => mgrRelic.getRelicDataBySlot(1)?.param.level,
  },
])('strengthening $what', ({ material, prepare, attempt, level }) => {
  test('needs materials, and a failure takes a coupon before it takes a level', () => {
    // The -2 leaves a single coupon: the first failed roll uses it up, and the second one finds
    // none and costs a level.
    const game = startManagers({ items: { 16: -2 } });
    prepare();
    // Array elements are evaluated from left to right, so the level and the coupons are read after
    // the attempt.
    const outcome = () => [attempt(), level(), amountOf('16')];
    expect(outcome()).toEqual([ERROR_CODE.MATERIAL_NOT_ENOUGH, 50, 1]);

    mgrItems.addItemAmount(material, 100_000);
    // A roll of 0.999 fails and one of 0 succeeds. Failures still use up materials, while the
    // coupon saves only the level: 50 stays 50, then drops to 49, and the success brings it back
    // to 50.
    const random = vi.spyOn(game.world, 'random').mockReturnValue(0.999);
    expect(outcome()).toEqual([ERROR_CODE.FAILED, 50, 0]);
    expect(amountOf(material)).toBeLessThan(100_000);
    expect(outcome()).toEqual([ERROR_CODE.FAILED, 49, 0]);
    random.mockReturnValue(0);
    expect(outcome()).toEqual([ERROR_CODE.SUCCESS, 50, 0]);
    game.restart();
    expect(level()).toBe(50);
  });
});

describe('relics and rune stones', () => {
  test('a relic acts through the stones, and a higher quality counts as better', () => {
    startManagers();
    wearNewRelic(1, 'relic_WEAPON_3');
    // The relic multiplies what the stones give and adds nothing by itself, so the ratio stays 0
    // until stones are worn. Then it is the stone's value times 1 plus the relic's share.
    expect(heroValue('FINAL_ATTACK_RATIO')).toBe(0);
    wearAllRuneStones();
    const stone = present(db.get_from_treasure_level_db('treasure_attack1', 1)).attributeValues[0];
    const ratio = present(db.get_from_relic_level_db(3, 0)).attributeAddValues[0][1];
    expect(heroValue('FINAL_ATTACK_RATIO')).toBeCloseTo(stone * (1 + ratio), 12);

    for (let level = 0; level < 300; level++) mgrRole.tryLevelUp(['ATTACK'], true);
    mgrRelic.addRelic('relic_WEAPON_1');
    expect(mgrRelic.isHaveBetterNormalRelic()).toBe(false);
    mgrRelic.addRelic('relic_WEAPON_6');
    expect(mgrRelic.isHaveBetterNormalRelic()).toBe(true);
  });

  test('a stone that raises what is broken down triples a plain relic, and no strengthening pays for itself', () => {
    startManagers();
    // Returns what breaking down one fresh relic of the given level yields, as a difference in the
    // amount held. Each call destroys the relic it added, so the first one in the bag is the one
    // meant.
    const stonesOf = (level: number) => {
      const before = amountOf('13');
      mgrRelic.addRelic('relic_WEAPON_3');
      const [relic] = mgrRelic.getAllRelics();
      relic.param.level = level;
      mgrRelic.breadDownRelic([relic]);
      return amountOf('13') - before;
    };
    const plain = stonesOf(0);
    wearNewGemstone(8, 'gemstoneBreak06');
    expect(stonesOf(0)).toBe(3 * plain);
    for (let level = 0; level < GROWTH_LIMIT.relicLevel; level++) {
      const { upgradeCosts, upgradeSuccessRate } = present(db.get_from_relic_level_db(3, level));
      // The expected gain of a step is its chance times the extra yield of the higher level. It is
      // measured with the tripling stone still worn, and must not exceed the price even then, or
      // strengthening and breaking down would produce materials in a circle.
      const gain = upgradeSuccessRate * (stonesOf(level + 1) - stonesOf(level));
      expect(gain, `+${level}`).toBeLessThanOrEqual(upgradeCosts[0][1]);
    }
  });

  test('equal skills stack at their marked parameters only, without touching the table', () => {
    startManagers();
    wearNewRelic(1, 'relic_WEAPON_3', 'burst_1');
    wearNewRelic(2, 'relic_HEADWEAR_3', 'burst_2');
    wearNewRelic(101, 'relic_CORE_1');
    // The first result is thrown away on purpose. If stacking wrote into the shared table row, the
    // second call would start from raised parameters and the values below would be too high.
    mgrRole.getRoleEntries();
    const entries = mgrRole.getRoleEntries();
    expect(entries.map(entry => entry.entryId)).toEqual([
      'SKILL_SOUL_ATTACH',
      'SKILL_THUNDERBOLT',
      'SKILL_THUNDER_BOOM',
    ]);
    expect(entries[2].params).toEqual(['10', '4.5']);
  });

  test('a stone brings its mark and three skills, and levels up to its last row', () => {
    startManagers({ items: { 21: 1e9 } });
    wearAllRuneStones();
    expect(mgrTreasure.getTreasureMarkTypes(mgrTreasure.wearedTreasures)).toEqual(['ATTACK', 'DEFENCE', 'HP']);
    expect(mgrRole.getRoleEntries()).toHaveLength(10);
    while (mgrTreasure.isCanUpgrade(1)) mgrTreasure.upgradeLevel(1);
    // The code tells why the loop ended: the table has no further row, and the materials have not
    // run out.
    expect(mgrTreasure.upgradeLevel(1)).toBe(ERROR_CODE.HAVE_NO_NEXT_LEVEL);
    expect(mgrTreasure.getCurSkills(mgrTreasure.wearedTreasures).ATTACK?.[3]).toEqual({ skillId: 'ATTACK_3', lv: 20 });
  });
});

describe('gemstones', () => {
  test('a merge needs three different stones and its sky stone, and gives one of the next quality', () => {
    const { world } = startManagers();
    for (let stone = 0; stone < 3; stone++) mgrGemstone.addGemstone('gemstoneParry02');
    const stones = mgrGemstone.getGemstones();
    // Naming one stone twice does not replace a third, and asking for the sky stone without having
    // one is refused as well. Neither try may use up stones, since the merge below needs all
    // three.
    expect(mgrGemstone.mergeGemstone([stones[0], stones[0], stones[1]])).toBeUndefined();
    expect(mgrGemstone.mergeGemstone(stones, true)).toBeUndefined();

    mgrItems.addItemAmount(ITEM_ID.SKY_GEMSTONE, 1);
    const chance = present(db.get_from_gemstone_quality_db(2)).mergeSuccessRatio;
    // The roll lies between the plain chance and twice that chance, so success depends on the sky
    // stone's help. With a chance of 0.3, for example, it would be 0.57, which misses 0.3 but
    // passes 0.6.
    vi.spyOn(world, 'random').mockReturnValue(Math.min(0.999, 1.9 * chance));
    expect(mgrGemstone.mergeGemstone(stones, true)).toBe(ERROR_CODE.SUCCESS);
    expect(mgrGemstone.getGemstones()).toEqual([mgrGemstone.lastMergeGemstone]);
    expect(db.get_from_gemstone_db(mgrGemstone.getGemstones()[0].itemId)?.quality).toBe(3);
    expect(amountOf(ITEM_ID.SKY_GEMSTONE)).toBe(0);
  });

  test.each([10, 28, 60])('one that raises what broken gear leaves keeps its word at stage %d', stage => {
    startManagers();
    const { dropLvl } = present(db.get_from_stage_db(stage));
    const { dropId } = present(db.get_from_map_drop_db(dropLvl));
    // One sample of 200 drops is kept and used for every stone, so that the results differ by the
    // stone and not by luck.
    const gear = Array.from({ length: 200 }).flatMap(() => mgrDrop.drop(dropId, false).items);
    const breakDown = () => {
      const before = amountOf(ITEM_ID.BREAK_MATERIAL);
      for (const { itemId } of gear) mgrEquipment.addEquipment(itemId);
      mgrEquipment.breadDownEquipment(mgrEquipment.getAllEquipments());
      return amountOf(ITEM_ID.BREAK_MATERIAL) - before;
    };
    const plain = breakDown();
    for (const { id, attributeValues } of Object.values(db.get_gemstone_db())) {
      if (!id.startsWith('gemstoneBreak')) continue;
      wearNewGemstone(8, id);
      // The part of the promised bonus that really arrives. If a stone promises 0.5 and the yield
      // goes from 100 to 145, the share is 0.45 / 0.5 = 0.9.
      const share = (breakDown() / plain - 1) / attributeValues[0];
      expect(share, id).toBeGreaterThan(0.8);
      expect(share, id).toBeLessThanOrEqual(1);
    }
  });

  test('the chest opens for free on a cooldown, else for coins, and grows with use', () => {
    const game = startManagers();
    expect([mgrGemstone.openBoxFree(), mgrGemstone.openBoxFree(), mgrGemstone.openBoxTen()]).toEqual([
      true,
      false,
      false,
    ]);
    game.skip(60 * mgrGemstone.baseConfig.freeBoxCd);
    mgrItems.addItemAmount(ITEM_ID.COIN, 5 * mgrGemstone.baseConfig.boxTenCost);
    // The coins pay for exactly five openings, and the refused sixth ends the loop. With ten
    // stones each and the two free openings, that makes 52.
    while (mgrGemstone.openBoxTen());
    expect(mgrGemstone.openBoxFree()).toBe(true);
    expect(mgrGemstone.getGemstones()).toHaveLength(52);
    expect(mgrGemstone.getBoxLevel()).toBeGreaterThan(1);
  });
});

describe('pets', () => {
  test('a second copy turns into shards, and a reset gives most of the costs back', () => {
    startManagers({ items: { 27: 10_000, 41: 10_000 } });
    const pet = adoptPet('pet_1');
    for (let level = 1; level < 5; level++) mgrPet.upgradePet(pet);
    mgrPet.upStarPet(pet);
    // Taken before the reset, which pays four fifths of the biscuits back, rounded down, and the
    // shards in full. Had 100 biscuits been spent, 9,980 would be left.
    const biscuits = 10_000 - amountOf('27');
    mgrPet.resetPet(pet);
    expect(pet.param).toMatchObject({ level: 1, starlv: 1 });
    expect([amountOf('27'), amountOf('41')]).toEqual([10_000 - biscuits + Math.floor(0.8 * biscuits), 10_000]);
    mgrPet.addPet('pet_1');
    expect(mgrPet.getAllPets()).toHaveLength(1);
    expect(amountOf('41')).toBeGreaterThan(10_000);
  });

  test('learning fills the slots, spares the locked ones and charges only when it succeeds', () => {
    startManagers({ items: { 44: 9, 2: 2000 } });
    const pet = adoptPet('pet_1');
    pet.param.starlv = 3;
    // Three stars give three slots, and the first three skills fill them in order. After that the
    // third argument names the locked slots, so with 0 and 2 locked slot 1 is the one replaced.
    expect([0, 1, 2].map(() => mgrPet.tryLearnSkill(pet, '44', [])?.randomIdx)).toEqual([0, 1, 2]);
    expect(mgrPet.tryLearnSkill(pet, '44', [0, 2])).toEqual({ code: ERROR_CODE.SUCCESS, randomIdx: 1 });
    expect(mgrPet.tryLearnSkill(pet, '44', [0])?.code).toBe(ERROR_CODE.BIG_SUCCESS);

    pet.param.skillIds = Object.keys(db.get_pet_skill_db());
    expect(mgrPet.tryLearnSkill(pet, '44', [0])).toBeUndefined();
    // Five successful lessons took five of the nine books; the refused sixth took neither a book
    // nor any of item 2.
    expect([amountOf('44'), amountOf('2')]).toEqual([4, 900]);
  });

  test('of two skills of one type only the better counts', () => {
    startManagers();
    const pet = adoptPet('pet_1');
    const plain = mgrPet.getAttributes(pet).PET_HP_RATIO;
    // The stronger skill 8_3 stands before 8_1, so a rule by which the last one wins would not
    // pass.
    pet.param.skillIds = ['petSkill_10_1', 'petSkill_8_3', 'petSkill_8_1', 'petSkill_1_2'];
    expect(heroValue('PET_HP_RATIO')).toBeCloseTo(plain * 1.12, 12);
    const { baseData, entries } = mgrPet.getBatchData(77, pet);
    expect(baseData).toMatchObject({ ATTACK: 77, HP: 0, CRITICAL_RATIO: 0.15 });
    expect(entries.map(entry => entry.entryId)).toEqual(['SKILL_SHAN_LEI_ZI_GUANG', 'SKILL_PET_GU_WU']);
  });
});

test('a wing counts once unlocked, and a chosen look outlasts new grades', () => {
  startManagers({ record: { mgrGameStage: { curStageId: 21 } }, items: { 32: 1e6, 33: 1e6 } });
  expect([mgrWing.getShowWingId(), heroValue('WING_DAMAGE_INCREASE')]).toEqual(['', 0]);
  mgrWing.unlock();
  expect([mgrWing.changeWing('wings-kite'), mgrWing.changeWing('wings-leaf')]).toEqual([false, true]);
  expect(mgrWing.isHaveNewWing()).toBe(false);
  // Ten upgrades lead from level 1 to level 11, which is the first level within its grade. The new
  // look is announced, but the chosen one stays until cancelWing gives it up.
  for (let level = 1; level < 11; level++) mgrWing.tryUpgrade();
  expect([mgrWing.getGradeLevel(11), mgrWing.getShowWingId(), mgrWing.isHaveNewWing()]).toEqual([
    1,
    'wings-leaf',
    true,
  ]);
  mgrWing.cancelWing();
  expect(mgrWing.getShowWingId()).toBe('wings-kite');
  expect(heroValue('WING_DAMAGE_INCREASE')).toBeGreaterThan(0);
});
