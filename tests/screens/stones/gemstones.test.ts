/*
 * Walks the gemstone screen through its three pages: setting stones into slots, merging three into
 * one, and opening the chest. `openPond` starts a game with a given bag on the wanted page and
 * returns `endAd`, by which a test decides when an ad ends and whether it was watched. What the
 * player owns is read from `mgrGemstone` and `mgrItems`, and what he sees from the labels and
 * panels. Many cases turn on order: an opening takes time, and ads, closings and restarts fall in
 * before it is over.
 */
import { describe, expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { rewardedAds } from '@/host/rewardedAds';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { qualityOf } from '@/systems/rules/quality';
import { getGlobalBoundingBox } from '@/toolkit/objects/bounds';
import { ViewManager } from '@/ui/ViewManager';
import type { Game } from '../../../tools/headless/Game';
import { type GameOptions, startGame } from '../../../tools/headless/startGame';
import { enterIn } from '../../battle/enter';
import { present } from '../../systems/startManagers';
import { SHADE, sees, takeItems } from '../taps';

const { COIN, SKY_GEMSTONE } = ITEM_ID;
const AD_OPENINGS = '1007';

/**
 * Builds an item id from a quality: `parry(3)` is `gemstoneParry03`. One digit is all it has room
 * for.
 */
const parry = (quality: number) => `gemstoneParry0${quality}`;
const bagIds = () => mgrGemstone.getGemstones().map(stone => stone.itemId);

/** The gemstone screen on one of its pages, under a host whose ads run until `endAd` is called. */
async function openPond(page: 'Main' | 'Merge' | 'Box', bag: string[], options: GameOptions = {}) {
  // Keeps the callbacks of ads that have started and not yet ended. `endAd` takes the latest one.
  const running: ((isWatched: boolean) => void)[] = [];
  // The options come last, so a test can replace the stage, the seed or the host as well as add
  // items or a record.
  const game = await startGame({ stage: 8, seed: 1, host: [rewardedAds(end => running.push(end))], ...options });
  for (const itemId of bag) mgrGemstone.addGemstone(itemId);
  await game.open('PanelGemstone');
  await game.tap(`CC_buttonMenu${page}`);

  async function endAd(isWatched: boolean): Promise<void> {
    // Waits for the ad to start, as the tap that asks for it may not have reached the host yet.
    await game.until(() => running.length > 0, 5);
    running.pop()?.(isWatched);
    await game.world.settle();
    game.step(0.1);
  }
  return { game, endAd };
}

describe('the slots', () => {
  test('take the best stone from the head of their list, and the hero fights with it', async () => {
    // The stone of quality 6 is no parry stone. It shows below that this slot's list leaves it out
    // however good it is.
    const { game } = await openPond('Main', [parry(1), parry(3), 'gemstoneHPSteal06']);
    expect(game.isShown('CC_nodeNoAddAttr')).toBe(true);
    await game.tap('CC_slot4');
    await game.tap('CC_listGemstone/0');
    expect([game.texts('CC_attributeName1'), game.texts('CC_attributeValue1')]).toEqual([['闪避率'], ['+5.2%']]);

    await game.tap('CC_slot4');
    await game.tap('CC_listGemstone/0');
    // The stone already set heads the list and is marked so, and the weaker one follows with +2%.
    expect(game.texts('CC_listGemstone')).toEqual(['玄盾石', '闪避率', '+5.2%', '已镶嵌', '玄盾石', '闪避率', '+2%']);
    await game.tapAt({ x: 10, y: 600 });
    expect(game.isShown('CC_listGemstone')).toBe(false);
    await game.tap('CC_buttonBack');

    const { hero } = await enterIn(game, 8);
    // 5.2% is 0.052, added to the attribute's default. The stone of quality 1 stays in the bag and
    // adds nothing.
    expect(hero.getBaseAttributeByKey('PARRY')).toBeCloseTo(
      0.052 + present(db.get_from_role_attribute_db('PARRY')).defaultValue,
    );
    expect(game.errors).toEqual([]);
  });

  test('open one after another, each for an ad', async () => {
    const { game, endAd } = await openPond('Main', []);
    // Slot 9 is refused while slot 8 is still locked, and no ad is started for it.
    await game.tap('CC_slot9');
    await sees(game, '需要先解锁前面的宝石槽！');
    await game.tap('CC_slot8');
    await endAd(false);
    await sees(game, '触发广告失败');
    expect(mgrGemstone.isSlotUnlock(8)).toBe(false);

    await game.tap('CC_slot8');
    await endAd(true);
    expect([mgrGemstone.isSlotUnlock(8), game.isShown('CC_nodeNoGemstone')]).toEqual([true, true]);
  });
});

describe('merging', () => {
  async function pickThree(game: Game): Promise<void> {
    // A picked stone leaves the list and the next one moves up, so the head is tapped three times.
    // With three stones of quality 3 and one of quality 1, this picks the three alike.
    for (let pick = 0; pick < 3; pick++) await game.tap('CC_listGemstone2/0');
  }

  test('takes three alike, and the last sky stone doubles the chance once', async () => {
    const bag = [parry(3), parry(3), parry(3), parry(1)];
    const { game } = await openPond('Merge', bag, { items: { [SKY_GEMSTONE]: 1 } });
    const chance = () => game.find('CC_labelSuccessRatio').text;
    await pickThree(game);
    expect([chance(), game.find('CC_loaderMergeStone').icon]).toEqual(['55%', 'art/items/gem-raw-purple']);
    await game.tap('CC_buttonUseStone');
    // Twice 55% would be 110%, so the chance stops at 100%.
    expect(chance()).toBe('100%');

    game.step(0.3);
    await game.tap('CC_loaderMergeStone2');
    // With one of the three taken back, the list holds a stone of quality 3 and then the one of
    // quality 1. The second is refused because it does not match the two still laid out.
    await game.tap('CC_listGemstone2/1');
    await sees(game, '合成需要3个同品阶的宝石！');
    // With two stones nothing is merged: the chance reads 0% and the bag keeps its four.
    await game.tap('CC_buttonMerge');
    expect([chance(), bagIds().length]).toEqual(['0%', 4]);

    await game.tap('CC_listGemstone2/0');
    await game.tap('CC_buttonMerge');
    expect(db.get_from_gemstone_db(game.panel('PanelMergeSuccess').context.itemData.itemId)?.quality).toBe(4);
    await game.tapAt(SHADE);
    // Four stones less three, plus the new one of quality 4, make two. The sky stone is spent too,
    // so its mark is gone.
    expect([bagIds().length, game.isShown('CC_nodeUseStone')]).toEqual([2, false]);
    await game.tap('CC_buttonUseStone');
    await sees(game, '天工石不足！');
    const [tip, pressed] = ['CustomMsgTip', 'CC_buttonUseStone'].map(name => getGlobalBoundingBox(game.find(name)));
    // The message must not cover the button that called it up.
    expect(tip.intersects(pressed)).toBe(false);
    expect(game.errors).toEqual([]);
  });

  test('that fails costs the stones and shows the failure', async () => {
    const { game } = await openPond('Merge', [parry(5), parry(5), parry(5)]);
    // Sets the chance to nothing, so that the failure does not depend on the seed.
    present(db.get_from_gemstone_quality_db(5)).mergeSuccessRatio = 0;
    await pickThree(game);
    expect(game.find('CC_loaderMergeStone').icon).toBe('art/items/gem-raw-red');
    await game.tap('CC_buttonMerge');
    expect([bagIds(), game.panels]).toEqual([[], ['PanelGemstone']]);
    expect(game.panel('PanelGemstone').node.findDescendant('result')?.active).toBe(true);
  });

  test('of the best quality is a certain exchange, which no sky stone is spent on', async () => {
    const bag = [parry(6), parry(6), parry(6), parry(5)];
    const { game } = await openPond('Merge', bag, { items: { [SKY_GEMSTONE]: 1 } });
    expect(game.find('CC_buttonMerge').text).toBe('合成');
    // Pressed before any stone is picked, so the sky stone is already chosen when the merge turns
    // into an exchange. It has to be let go again, and the count at the end is still 1.
    await game.tap('CC_buttonUseStone');
    await pickThree(game);
    expect([game.find('CC_labelSuccessRatio').text, game.find('CC_buttonMerge').text]).toEqual(['100%', '置换']);
    expect([game.isShown('CC_buttonUseStone'), game.find('CC_loaderMergeStone').icon]).toEqual([
      false,
      'art/items/gem-raw-red',
    ]);
    await game.tap('CC_buttonMerge');
    // Three stones of quality 6 have become one of quality 6, and the 5 was not touched.
    expect(mgrGemstone.getGemstones().map(qualityOf).sort()).toEqual([5, 6]);
    expect(mgrItems.getItemAmount(SKY_GEMSTONE)).toBe(1);
  });
});

describe('the chest', () => {
  test('opens at the end of its animation, holds the screen until then, and can open again', async () => {
    const { game } = await openPond('Box', [], { items: { [COIN]: 5000 } });
    // The first tap starts the opening; the other three come during its animation and must do
    // nothing. The page stays the same and the bag stays empty until the end.
    for (const button of ['OpenBoxTen', 'OpenBoxOne', 'MenuMain', 'Back']) await game.tap(`CC_button${button}`);
    expect([game.panel('PanelGemstone').curPage, bagIds()]).toEqual(['BOX', []]);
    await takeItems(game);
    // Ten openings cost 4500 here: 5000 − 4500 = 500, which is too little for the next ten.
    expect([game.find('CC_labelGoldNum').text, bagIds().length]).toEqual(['500', 10]);

    await game.tap('CC_buttonOpenBoxTen');
    await sees(game, '货币不足！');
    await game.tap('CC_buttonOpenBoxFree');
    await takeItems(game);
    await game.tap('CC_buttonOpenBoxFree');
    game.step(2);
    // The second free tap opened nothing, as the wait for the next free opening is running. Ten
    // stones and one make the eleven below.
    expect(game.find('CC_labelRestFreeBoxTime').text).toMatch(/^54:5\d$/);
    expect([bagIds().length, game.errors]).toEqual([11, []]);
  });

  test.each([
    ['is refused', () => mgrItems.addItemAmount(COIN, -500)],
    ['grants nothing', () => Object.assign(present(db.get_from_gemstone_box_level_db(1)), { dropId: 'none' })],
  ])('lets the player go after an opening that %s', async (_name, spoil) => {
    const { game } = await openPond('Box', [], { items: { [COIN]: 500 } });
    await game.tap('CC_buttonOpenBoxOne');
    spoil();
    game.step(1.5);
    await game.tap('CC_buttonBack');
    expect([game.panels, bagIds()]).toEqual([[], []]);
  });

  test('gives an ad that ends during another opening its turn afterwards', async () => {
    const { game, endAd } = await openPond('Box', [], { items: { [AD_OPENINGS]: 1 } });
    await game.tap('CC_buttonOpenBoxAd');
    // The free opening begins while the ad is still running, so the ad ends in the middle of it.
    // Its stone has to wait, and the two arrive one after the other.
    await game.tap('CC_buttonOpenBoxFree');
    await endAd(true);
    await takeItems(game);
    expect(bagIds()).toHaveLength(1);
    await takeItems(game);
    expect([bagIds().length, game.find('CC_labelRestBoxAdCount').text]).toEqual([2, '0']);
    await game.tap('CC_buttonOpenBoxAd');
    await sees(game, '今日次数已用完！');
  });

  // The watched ad is worth one stone in both orders, although no screen is left to show it.
  test.each(['before', 'after'])('pays for an ad though the screen closes %s it ends', async when => {
    const { game, endAd } = await openPond('Box', [], { items: { [AD_OPENINGS]: 1 } });
    await game.tap('CC_buttonOpenBoxAd');
    if (when === 'before') ViewManager.closeAllPanels(true);
    await endAd(true);
    if (when === 'after') ViewManager.closeAllPanels(true);
    game.step(2);
    expect([bagIds().length, game.errors]).toEqual([1, []]);
  });

  test('owes the stones of watched ads until they are there, also when the page closes during their show', async () => {
    const { game, endAd } = await openPond('Box', [], { items: { [AD_OPENINGS]: 2 } });
    await game.tap('CC_buttonOpenBoxAd');
    await game.tap('CC_buttonOpenBoxFree');
    await endAd(true);
    await takeItems(game);
    // Cuts off the opening that the ad has earned. So far the bag holds the free stone alone, and
    // the debt has to come through the restart in the save.
    await game.restart();
    expect(bagIds()).toHaveLength(1);
    await game.open('PanelGemstone');
    // The screen opens on the chest's page by itself and pays what it owes, without another ad.
    await takeItems(game);
    expect([bagIds().length, game.panel('PanelGemstone').curPage, game.errors]).toEqual([2, 'BOX', []]);
    await game.restart();
    await game.open('PanelGemstone');
    // Time enough for a second payment, which must not come: a debt once paid is struck off for
    // good.
    game.step(2);
    expect(bagIds()).toHaveLength(2);
  });

  test.each([
    { boxLv: 1, next: 2, best: ['0.0%', '0.3%'], showsExp: true },
    { boxLv: 10, next: 10, best: ['8.6%', '8.6%'], showsExp: false },
  ])('lists its chances at level $boxLv', async ({ boxLv, next, best, showsExp }) => {
    const { game } = await openPond('Box', [], { record: { mgrGemstone: { boxLv } } });
    expect(game.isShown('CC_labelBoxExp')).toBe(showsExp);
    await game.tap('CC_buttonBoxDetail');
    expect([game.texts('CC_labelNextLvl'), game.texts('CC_nodeQ6')]).toEqual([[`下一等级：${next}`], best]);
    await game.tapAt(SHADE);
    await game.tap('CC_buttonClose');
    expect([game.panels, game.errors]).toEqual([['PanelGemstone'], []]);
  });
});
