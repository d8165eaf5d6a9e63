/*
 * Plays through the role page: equipment, levelling up, the entries to other panels, merging
 * materials and the guides of the first battles. `openRolePage` sets the scene in a fixed order:
 * it starts the game, puts on the worn pieces, fills the bag and only then opens the page, so that
 * guides and announcements find the finished state. The tests then tap like a player and compare
 * the screen with the managers. Guides are walked through with `follow`, a step at a time, and
 * some are broken by a restart to show that they go on from the saved record.
 */
import { describe, expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { GUIDE_END_ID, GUIDE_ID } from '@/config/ids/guides';
import { PLAY_METHOD } from '@/config/kinds';
import { rewardedAds } from '@/host/rewardedAds';
import { CustomMainPlayerPage } from '@/screens/growth/role/CustomMainPlayerPage';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRole } from '@/systems/mgrRole';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import { reach } from '../../tools/headless/findObjects';
import type { Game } from '../../tools/headless/Game';
import { type GameOptions, startGame } from '../../tools/headless/startGame';
import { wearAllRuneStones, wearNewEquipment } from '../systems/growHero';
import { openPage, seeUnlocks } from './mainPages';
import { follow, SHADE, sees } from './taps';

const PLAIN_SWORD = 'equip_WEAPON_1_1';
const FINE_SWORD = 'equip_WEAPON_1_6';
const PLAIN_RING = 'equip_RING_1_1';
const FEATHER = '32';
const SERAPH_FEATHER = '33';

/**
 * `worn` and `bag` are handled here; the remaining options go to `startGame` as they are. The bag
 * may name an item twice, which gives two separate pieces.
 */
async function openRolePage({
  worn = [],
  bag = [],
  ...options
}: GameOptions & { worn?: string[]; bag?: string[] } = {}) {
  const game = await startGame(options);
  for (const itemId of worn) wearNewEquipment(itemId);
  for (const itemId of bag) mgrEquipment.addEquipment(itemId);
  await openMain(game);
  return game;
}

/**
 * Kept apart from `openRolePage` for tests that restart: the saved equipment is there again, and
 * adding it a second time would falsify the bag.
 */
async function openMain(game: Game): Promise<void> {
  // A guide that began on the launch's first screen needs a moment to notice that the screen has gone.
  game.step(0.1);
  await openPage(game, 'ROLE');
}

const bagIds = () => mgrEquipment.getAllEquipments().map(unit => unit.itemId);

describe('equipment', () => {
  test('a better piece is compared, worn, and sends the old one to the bag', async () => {
    const game = await openRolePage({ worn: [PLAIN_SWORD], bag: [FINE_SWORD] });
    const before = mgrRole.calcFightPower(mgrRole.getBatchData());
    await game.tap('CC_listEquips/0');
    // The dialog announces the gain before the change. It is compared below with the real
    // difference in fight power, calculated before and after the sword is put on.
    const promised = game.find('CC_nodeNew/CC_labelFightPower').text;
    expect(game.find('CC_nodeNew/CC_imageBaseUp1').icon).toBe('ui://mainPlayer/up');
    expect(game.isShown('CC_nodeCur/CC_buttonChange')).toBe(false);

    await game.tap('CC_nodeNew/CC_buttonChange');
    expect(promised).toBe(`+${mgrRole.calcFightPower(mgrRole.getBatchData()) - before}`);
    expect(bagIds()).toEqual([PLAIN_SWORD]);
    await game.tap('CC_listEquips/0');
    // The swords have changed places, so the same gap must now be announced with a minus. Breaking
    // the old one down then empties the bag, which the 0 of 120 places shows.
    expect(game.find('CC_nodeNew/CC_labelFightPower').text).toBe(promised.replace('+', '-'));
    await game.tap('CC_nodeNew/CC_buttonBreak');
    expect(game.find('CC_labelLimit').text).toBe('0/120');
    expect(game.errors).toEqual([]);
  });

  test('whoever taps where he has just put on his first sword puts on the better one too', async () => {
    const game = await openRolePage({ bag: [PLAIN_SWORD] });
    await game.tap('CC_listEquips/0');
    // Remembers where the button lies while no sword is worn. Later the dialog has a worn piece to
    // compare with, and the same spot must still hit the button that puts on the new sword.
    // Tapping a fixed place rather than a named node is the point of the test.
    const place = reach('CC_buttonChange');
    await game.tapAt(place);
    mgrEquipment.addEquipment(FINE_SWORD);
    await game.until(() => game.isShown('CC_listEquips/0'));
    await game.tap('CC_listEquips/0');
    await game.tapAt(place);
    expect([mgrEquipment.getEquipmentByPart('WEAPON')?.itemId, bagIds()]).toEqual([FINE_SWORD, [PLAIN_SWORD]]);
  });

  test('breaking down spares what is better and what fills an empty part', async () => {
    // The worn sword lies between the two kinds in the bag: both plain ones are broken down, the
    // finer one stays. The ring stays because no ring is worn. The guide to breaking down is
    // marked as completed, so that it does not step in when the button is tapped.
    const game = await openRolePage({
      worn: ['equip_WEAPON_1_4'],
      bag: [PLAIN_SWORD, PLAIN_SWORD, FINE_SWORD, PLAIN_RING],
      record: { guide: { completedGuideIds: [GUIDE_ID.BREAK_DOWN] } },
    });
    await game.tap('CC_buttonBreakDown');
    await game.until(() => game.panels.includes('PanelGetItemDialog'));
    expect(bagIds()).toEqual([FINE_SWORD, PLAIN_RING]);
    expect(game.errors).toEqual([]);
  });

  test('a part is strengthened, and an ad brings two coupons and then cools down', async () => {
    const host = [rewardedAds(end => end(true))];
    const game = await openRolePage({ worn: [PLAIN_SWORD], items: { [ITEM_ID.BREAK_MATERIAL]: 3 }, host });
    const coupons = mgrItems.getItemAmount(ITEM_ID.EQUIPMENT_PROTECTED_ITEM);
    await game.tap('CC_nodePart1');
    await game.tap('CC_buttonUpgrade');
    // The second tap achieves nothing: the first level has taken 2 of the 3 stones, and the next
    // needs 2 while 1 is left. The texts below therefore show +1 and not +2.
    await game.tap('CC_buttonUpgrade');
    expect(game.texts('PanelEquipmentInfo')).toEqual(
      expect.arrayContaining(['青竹剑 +1', '属性增幅+5%', '+10%', '1', '/2']),
    );

    await game.tap('CC_buttonFreeAd');
    await sees(game, `（拥有:${coupons + 2}）`);
    await game.until(() => game.panels.includes('PanelGetItemDialog'));
    await game.rest();
    // Closes the reward dialog, so that the next tap reaches the ad button again.
    await game.tapAt(SHADE);
    await game.tap('CC_buttonFreeAd');
    await sees(game, '冷却中');
    const advId = db.get_from_ad_event_db(AD_EVENT_DB_ID.reward_free_pretend_coupen)?.advId;
    const reports = game.requests.map(({ data }) => `${data}`);
    // There must be exactly one report with this beginning, so the tap that was refused during the
    // cooldown has not added another.
    expect(reports.filter(report => report.startsWith(`videoPointEvent,${advId},1`))).toHaveLength(1);
    expect(game.errors).toEqual([]);
  });

  test('quick taps strengthen until the last coupon has gone, and put no level at risk unseen', async () => {
    // With 9999 stones the supply cannot be what stops the taps; the single coupon is the scarce
    // thing.
    const items = { [ITEM_ID.BREAK_MATERIAL]: 9999, [ITEM_ID.EQUIPMENT_PROTECTED_ITEM]: 1 };
    const record = { mgrEquipment: { equipmentSlotLevels: { WEAPON: 20 } } };
    const game = await openRolePage({ worn: [PLAIN_SWORD], items, record });
    await game.tap('CC_nodePart1');
    const place = reach('CC_buttonUpgrade');
    // One quick tap: a bare touch and 0.15 seconds, without the waiting that `game.tap` brings.
    // The stones left tell whether the tap was taken.
    const strengthen = () => {
      game.touch(place);
      game.step(0.15);
      return mgrItems.getItemAmount(ITEM_ID.BREAK_MATERIAL);
    };
    while (mgrItems.getItemAmount(ITEM_ID.EQUIPMENT_PROTECTED_ITEM) > 0) strengthen();
    const stones = strengthen();
    // Once the coupon has gone, nine more taps of the same haste, about 1.35 seconds in all, must
    // not cost a stone. A deliberate tap afterwards is accepted again, so strengthening is held
    // back and not blocked for good.
    for (let tap = 0; tap < 9; tap++) expect(strengthen()).toBe(stones);
    await game.tap('CC_buttonUpgrade');
    expect(mgrItems.getItemAmount(ITEM_ID.BREAK_MATERIAL)).toBeLessThan(stones);
  });

  test('what an ad offers to half of the players stays as it is while it is looked at', async () => {
    const options = { host: [rewardedAds(end => end(true))], switches: { a_reward_ad_ratios: '50' } };
    const record = { mgrPlayMethod: { playedUnlockPlayMethodIds: Object.keys(PLAY_METHOD) } };
    const game = await openRolePage({
      ...options,
      record,
      stage: 2,
      worn: [PLAIN_SWORD],
      items: { [ITEM_ID.BREAK_MATERIAL]: 99, [ITEM_ID.FREE_LEVEL_UP]: 0 },
    });
    game.step(2);
    const offers = game.requests.filter(({ data }) => `${data}`.startsWith('videoPointEvent,1001,1'));
    await game.tap('CC_nodePart1');
    // Which half the player falls into is left open, so shown and hidden are both accepted. A set
    // of size 1 after eight looks, with a tap on strengthening after each, says that the answer
    // did not change in between.
    const seen = new Set<boolean>();
    for (let tries = 0; tries < 8; tries++) {
      seen.add(game.isShown('CC_buttonFreeAd'));
      await game.tap('CC_buttonUpgrade');
    }
    expect([offers.length <= 1, seen.size]).toEqual([true, 1]);
  });

  test('taking off a fashion bares the part again', async () => {
    const game = await openRolePage();
    const page = game.panel('PanelMain').pages.get('ROLE');
    const figure = page instanceof CustomMainPlayerPage ? page.figures?.roleAvatar : undefined;
    const [fashion] = Object.values(db.get_fashion_db()).filter(({ part }) => part === 'TOP');
    // The slots of the figure that this fashion covers. Comparing only those is enough to tell
    // whether it is worn.
    const slots = db.get_from_clothing_db(fashion.clothingId)?.attachments.map(([slot]) => slot) ?? [];
    const look = () => slots.map(slot => figure?.skeleton?.getAttachment(slot));
    await game.until(() => figure?.skeleton);
    // The bare state is taken once the skeleton has loaded and before the fashion is put on.
    // Putting it on is waited for, whereas taking it off must show at once, with no step in
    // between.
    const bare = look();

    mgrItems.addItemAmount(fashion.id, 1);
    mgrClothing.wearFashion(fashion.id);
    await game.until(() => look().some((attachment, index) => attachment !== bare[index]));
    mgrClothing.takeOffFashion('TOP');
    expect(look()).toEqual(bare);
  });
});

describe('levelling up', () => {
  test('is refused before the choice while experience is short', async () => {
    const game = await openRolePage();
    await game.tap('CC_buttonLevelUp');
    await sees(game, '经验不足');
    expect(game.panels).toEqual(['PanelMain']);
  });

  test('spends a coupon with the level, not before', async () => {
    const game = await openRolePage({ stage: 2, items: { [ITEM_ID.FREE_LEVEL_UP]: 1 } });
    await game.tap('CC_buttonFreeLevelUp');
    expect(mgrItems.getItemAmount(ITEM_ID.FREE_LEVEL_UP)).toBe(1);
    // The tap before only opened the choice, and the coupon is still there. Choosing spends it, so
    // whoever leaves the choice keeps the coupon. The second button stands for HP.
    await game.tap('CC_buttonAttri2');
    expect(mgrItems.getItemAmount(ITEM_ID.FREE_LEVEL_UP)).toBe(0);
    expect(Object.keys(mgrRole.getRoleData().attributes)).toEqual(['HP']);
    expect(game.find('CC_labelLevel').text).toBe('2');
  });

  // The rows cover an ad watched to the end, one broken off, and one during which the player also
  // taps a single gain.
  test.each([
    { isWatched: true, picksMeanwhile: false },
    { isWatched: false, picksMeanwhile: false },
    { isWatched: true, picksMeanwhile: true },
  ])('brings each gain once for an ad: %o', async ({ isWatched, picksMeanwhile }) => {
    let endAd: ((isWatched: boolean) => void) | undefined;
    const host = [
      rewardedAds(end => {
        // Holds back the end of the ad until the test calls it, which makes it possible to tap
        // while the ad is running.
        endAd = end;
      }),
    ];
    const game = await openRolePage({ items: { [ITEM_ID.EXP]: 5000 }, host });
    await game.tap('CC_buttonLevelUp');
    await game.tap('CC_buttonAllGet');
    await game.until(() => endAd);
    if (picksMeanwhile) await game.tap('CC_buttonAttri3');
    endAd?.(isWatched);
    await game.world.settle();
    game.step(1);

    const [ATTACK, HP, DEFENSE] = mgrRole.getRoleLevelDb(1)?.attributeValues ?? [];
    // A watched ad brings all three gains of level 1, and the tap on the third during the ad must
    // not add it twice or raise the level to 3. An ad that was broken off changes nothing and
    // leaves the dialog open for another choice.
    expect(mgrRole.getRoleData().attributes).toEqual(isWatched ? { ATTACK, HP, DEFENSE } : {});
    expect(mgrRole.getLevel()).toBe(isWatched ? 2 : 1);
    expect(game.panels.includes('PanelRoleLevelUp')).toBe(!isWatched);
  });

  test('the attribute dialog reads a ratio of 0.29 as 29%', async () => {
    // In floating point 0.29 * 100 is 28.999999999999996, so simply cutting off the fraction would
    // show 28%. Rounding is no way out either: 0.155 stands for 15.5% and has to appear as 15%.
    const attributes = { BASE_ATTACK_RATIO: 0.29, BASE_HP_RATIO: 0.155 };
    const game = await openRolePage({ record: { mgrRole: { roleData: { attributes } } } });
    await game.tap('CC_buttonDetail');
    expect([game.find('CC_labelAttackRatio').text, game.find('CC_labelHpRatio').text]).toEqual(['29%', '15%']);
  });
});

test('each entry of the page leads to its panel, and a locked one tells when it opens', async () => {
  const switches = { b_invaite_reward: true, b_open_game01: true, b_show_shortcut_wx: true, b_show_start_reward: true };
  // Stage 8 is short of the tenth, which opens the pets, so that entry is still locked at the end
  // of the test. The four switches bring out entries that depend on them.
  const game = await startGame({ stage: 8, switches, record: { mgrGameStage: { stageRevengeCount: 7 } } });
  seeUnlocks();
  await openMain(game);
  const entries = {
    Gemstone: 'PanelGemstone',
    Setting: 'PanelSetting',
    Invite: 'PanelInviteReward',
    Game01: 'PanelPreSecondaryGame',
    WeixinShortcut: 'PanelShortcut',
    WeixinStartReward: 'PanelWeiXinStartReward',
  } as const;
  for (const [entry, panel] of Object.entries(entries)) {
    await game.tap(`CC_button${entry}`);
    // Closing the panel here proves that the tap opened it and clears the way to the next entry.
    game.panel(panel).close(true);
  }
  await game.tap('CC_buttonLockPet');
  await sees(game, '通关第10关解锁');
  expect(game.errors).toEqual([]);
});

test('a received material leads to its merge, which stops at what is owned', async () => {
  const game = await openRolePage({ items: { [FEATHER]: 25 } });
  mgrTip.addGotItemTips([{ itemId: FEATHER, amount: 25 }]);
  await game.rest();
  await game.tap('PanelGetItemDialog/CC_listItems/0');
  await game.tap('PanelItemDetail/CC_buttonMerge');
  // Two merges are the most that 25 feathers allow, at 10 each, so the maximum is 20 feathers. The
  // tap on "add" must not go beyond that. After the merge 5 feathers and 2 of the new kind remain,
  // too few for another go.
  await game.tap('CC_buttonMax');
  await game.tap('CC_buttonAdd');
  expect(game.texts('CC_nodeMaterialOrg')).toEqual(['x20']);

  await game.tap('PanelItemMerge/CC_buttonMerge');
  await game.until(() => game.panels.includes('PanelGetItemDialog'));
  await game.rest();
  await game.tapAt(SHADE);
  await game.tap('PanelItemMerge/CC_buttonMerge');
  await sees(game, '材料不足');
  expect([mgrItems.getItemAmount(FEATHER), mgrItems.getItemAmount(SERAPH_FEATHER)]).toEqual([5, 2]);
  expect(game.errors).toEqual([]);
});

describe('guides', () => {
  const afterFirstBattle = { guides: true, stage: 2, items: { [ITEM_ID.EXP]: 15 }, bag: [PLAIN_SWORD] };
  const afterThirdBattle = {
    guides: true,
    record: {
      mgrGameStage: { stageRevengeCount: 3 },
      guide: { completedGuideIds: [GUIDE_ID.LEVEL_UP, GUIDE_ID.EQUIPMENT] },
    },
  };

  // Follows the equipment guide through its three steps. Afterwards no guide may be running, so a
  // test that expects the next guide has to wait for it to begin.
  async function wearFirstSword(game: Game): Promise<void> {
    await follow(game, GUIDE_ID.EQUIPMENT, 0, 'CC_listEquips/0');
    await follow(game, GUIDE_ID.EQUIPMENT, 1, 'CC_nodeNew/CC_buttonChange');
    await follow(game, GUIDE_ID.EQUIPMENT, 2, 'PanelGuide');
    await game.until(() => !GuideManager.hasGuideRunning(), 1);
    expect(mgrEquipment.getEquipmentByPart('WEAPON')?.itemId).toBe(PLAIN_SWORD);
    expect(game.errors).toEqual([]);
  }

  test.each([false, true])('lead to the first level and the first sword (with a reload between: %s)', async reloads => {
    const game = await openRolePage(afterFirstBattle);
    await follow(game, GUIDE_ID.LEVEL_UP, 0, 'CC_buttonLevelUp');
    await follow(game, GUIDE_ID.LEVEL_UP, 1, 'CC_buttonAttri1');
    expect(mgrRole.getLevel()).toBe(2);
    // The level has been gained at this point and the sword is still in the bag. After the restart
    // the guide to the equipment must begin from the saved state, just as it does without a break.
    if (reloads) {
      await game.restart();
      await openMain(game);
    }
    await wearFirstSword(game);
  });

  test.each([false, true])('lead from breaking down to strengthening (with a reload between: %s)', async reloads => {
    const game = await openRolePage({ ...afterThirdBattle, worn: [FINE_SWORD], bag: [PLAIN_SWORD, PLAIN_SWORD] });
    await follow(game, GUIDE_ID.BREAK_DOWN, 0, 'CC_buttonBreakDown');
    game.step(1);
    await game.rest();
    if (reloads) {
      await game.restart();
      await openMain(game);
    } else {
      await game.tapAt(SHADE);
    }
    // Without a reload the guide simply goes on with its second step. After a reload the breaking
    // down is already done, and the rest is led by a guide with an id of its own, which starts at
    // step 0. Both ways point at the same two targets.
    const [guideId, step] = reloads ? [GUIDE_END_ID.STRENGTHEN, 0] : [GUIDE_ID.BREAK_DOWN, 1];
    await follow(game, guideId, step, 'CC_nodePart1');
    await follow(game, guideId, step + 1, 'CC_buttonUpgrade');
    await game.until(() => !GuideManager.hasGuideRunning(), 1);
    expect(mgrEquipment.getEquipmentSlotLevel('WEAPON')).toBe(1);
    expect(game.errors).toEqual([]);
  });

  test('give way to the announcement of a new play method', async () => {
    const game = await openRolePage({ ...afterFirstBattle, stage: 3 });
    // All rune stones are worn while a guide for beginners is due. The announcement has to come
    // first, and once it is confirmed the guide to the rune stones takes over.
    wearAllRuneStones();
    game.step(1);
    await game.tap('PanelUnlockNewPlayMethod/CC_buttonOk');
    await game.until(() => GuideManager.getRunnungGuideId() === GUIDE_ID.RUNE_STONES, 2);
  });

  test('do not point into the equipment bag while the materials show', async () => {
    const game = await openRolePage({
      ...afterFirstBattle,
      record: { guide: { completedGuideIds: [GUIDE_ID.LEVEL_UP] } },
    });
    GuideManager.cancelGuide(GUIDE_ID.EQUIPMENT);
    game.step(0.1);
    // The bag is switched to the materials before the level is gained, which would otherwise be
    // the moment for the equipment guide. Its target, the sword in the list, is not on view, so no
    // `PanelGuide` may have opened a second later.
    for (const target of ['CC_buttonMaterial', 'CC_buttonLevelUp', 'CC_buttonAttri1']) await game.tap(target);
    game.step(1);
    expect(game.panels).toEqual(['PanelMain']);
  });

  test('lead to the first sword before anything is broken down, however many battles were begun', async () => {
    // Keeps the three battles but counts only the level guide as completed, so that the first
    // sword and the breaking down are both due.
    const record = { ...afterThirdBattle.record, guide: { completedGuideIds: [GUIDE_ID.LEVEL_UP] } };
    const game = await openRolePage({ ...afterThirdBattle, record, bag: [PLAIN_SWORD, PLAIN_SWORD] });
    await wearFirstSword(game);
    await follow(game, GUIDE_ID.BREAK_DOWN, 0, 'CC_buttonBreakDown');
    // One of the two plain swords is worn and the other was the spare one, so nothing is left in
    // the bag.
    expect(bagIds()).toEqual([]);
  });

  test('do not speak of breaking down before there is something to spare', async () => {
    // Nothing here can be spared: the sword in the bag is better than the worn one, and the ring
    // would fill an empty part. The guide must stay silent although enough battles were begun.
    const game = await openRolePage({ ...afterThirdBattle, worn: [PLAIN_SWORD], bag: [FINE_SWORD, PLAIN_RING] });
    game.step(2);
    expect(GuideManager.hasGuideRunning()).toBe(false);
  });
});
