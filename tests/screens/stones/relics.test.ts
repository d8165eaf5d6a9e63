/*
 * Tests the relic screens through taps in a headless game: wearing, strengthening, changing the
 * core, breaking down, and the coupons from an ad. Most tests call openRelics, which fills the bag
 * and opens the page. They then compare the texts on screen with the state of mgrRelic, mgrItems
 * and mgrRole, which the panels share. Messages that refuse an action are checked as well as its
 * results.
 */
import { describe, expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { CTools } from '@/foundation/CTools';
import { rewardedAds } from '@/host/rewardedAds';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import type { GameOptions } from '../../../tools/headless/startGame';
import { enterIn } from '../../battle/enter';
import { wearNewRelic } from '../../systems/growHero';
import { present } from '../../systems/startManagers';
import { openPage } from '../mainPages';
import { SHADE, sees, takeItems } from '../taps';
import { startWithRunes } from './startWithRunes';

const CORE_SLOT = 101;
const RELIC_STONE = '13';
const COUPON = ITEM_ID.EQUIPMENT_PROTECTED_ITEM;

const power = () => mgrRole.calcFightPower(mgrRole.getBatchData());
/**
 * Worn relics are not part of this list, so wearing one removes its id and a replaced core shows
 * up again. Ordinary relics come first and core relics after them, which matters to the exact
 * comparisons below.
 */
const bagIds = () => [...mgrRelic.getAllRelics(), ...mgrRelic.getAllCoreRelics()].map(relic => relic.itemId);

/** The bag's entries are item ids, each with a characteristic after a blank where it has one. */
async function openRelics(bag: string[], options?: GameOptions, prepare?: () => void) {
  const game = await startWithRunes(options);
  // Relics strengthen what the stones give, so the stones are put at their top level to make the
  // effect of a relic large enough to see.
  mgrTreasure._debugRuneMaxLevel();
  wearNewRelic(CORE_SLOT, 'relic_CORE_2');
  // The entry 'relic_CORE_2 bolt_2' splits into the item id and the characteristic bolt_2. An
  // entry without a blank gets null, which overwrites whatever addRelic has set and keeps the
  // texts predictable.
  for (const [itemId, charactId = null] of bag.map(entry => entry.split(' '))) {
    present(mgrRelic.addRelic(itemId)).charactId = charactId;
  }
  // Changes by the caller come before the page opens, so its first display already shows them.
  // They also come after the core was put on, which lets a test remove it again.
  prepare?.();
  await openPage(game, 'RELIC');
  return game;
}

test('a relic is worn and strengthened, the core is changed, and the hero fights with both', async () => {
  const game = await openRelics(['relic_WEAPON_1', 'relic_RING_3', 'relic_CORE_4'], { items: { [RELIC_STONE]: 1 } });
  // The power is taken before the relic is worn. The gain promised in the dialog must later equal
  // the real difference, formatted in the same way.
  const before = power();
  await game.tap('CC_listItems/0');
  const promised = game.find('CC_labelFightPower').text;
  expect(game.texts('PanelRemainDetail')).toEqual(expect.arrayContaining(['玄渊玉琮', '符石生命', '+6%', '无特性']));
  expect(game.isShown('CC_labelBaseAttri3')).toBe(false);
  await game.tap('CC_buttonWear');
  expect([promised, game.find('CC_labelLimit').text]).toEqual([
    `+${CTools.formatSigal2Chinese(power() - before)}`,
    '1/120',
  ]);

  await game.tap('CC_remainSlot6');
  expect(game.find('CC_labelFightPower').text).toBe(promised);
  // There is one piece of material, so the first tap raises the relic to +1 and the second is
  // refused without changing the level.
  await game.tap('CC_buttonUpgrade');
  await game.tap('CC_buttonUpgrade');
  await sees(game, '材料不足！');
  expect([game.find('CC_labelName').text, game.texts('CC_remainSlot6')]).toEqual(['玄渊玉琮+1', ['强化+1']]);
  await game.tapAt(SHADE);

  await game.tap('CC_buttonChangeCore');
  // Nothing is selected yet, so the change must be refused and the worn core kept.
  await game.tap('CC_buttonChange');
  await sees(game, '请先选中一个遗物');
  await game.tap('CC_listRemains/0');
  await game.tap('CC_buttonChange');
  expect([game.find('CC_loaderRemainCore').icon, bagIds()]).toEqual([
    'art/items/core-mirror',
    ['relic_WEAPON_1', 'relic_CORE_2'],
  ]);

  const { hero } = await enterIn(game, 8);
  // The stones give 2, and the relic shares are added together before they multiply it: 2 × 1.142
  // = 2.284. Multiplying the shares one by one would give about 2.294, which lies outside the
  // tolerance of toBeCloseTo.
  expect(hero.getBaseAttributeByKey('FINAL_ATTACK_RATIO')).toBeCloseTo(2 * (1 + 0.062 + 0.08));
  expect(hero.skillSystem.getSkillByEntryId('SKILL_THUNDERBOLT')?.entryData.params.slice(0, 2)).toEqual(['0.2', '1.2']);
  expect(game.errors).toEqual([]);
});

test('a relic that is no better shows no gain, and can be broken down', async () => {
  // The same relic is worn in slot 3 and lies in the bag, so changing it gains nothing. A gain of
  // zero is shown with a minus sign.
  const game = await openRelics(['relic_TOP_2'], {}, () => wearNewRelic(3, 'relic_TOP_2'));
  await game.tap('CC_listItems/0');
  expect(game.find('CC_labelFightPower').text).toBe('-0');
  await game.tap('PanelRemainDetail/CC_buttonBreakDown');
  await takeItems(game);
  expect(mgrItems.getItemAmount(RELIC_STONE)).toBe(4);
  // The bag is empty by now, so the button on the page answers with a message instead of opening
  // its dialog.
  await game.tap('CC_buttonBreakDown');
  await sees(game, '没有可以分解的遗物');
  expect(game.errors).toEqual([]);
});

test('an ad gives two coupons, which keep a level that a failure would have taken, and then cools down', async () => {
  const host = [rewardedAds(end => end(true))];
  const game = await openRelics([], { host, items: { [COUPON]: 0 } }, () => {
    wearNewRelic(1, 'relic_WEAPON_1');
    // At this level a failed attempt costs a level unless a coupon is used, which is what the
    // dialog's warning depends on.
    present(mgrRelic.wearedRelics[1]).param.level = 24;
  });
  await game.tap('CC_remainSlot1');
  expect(game.texts('PanelRemainWearedDetail')).toContain('没有保护券，失败会掉一级');
  await game.tap('CC_buttonFreeAd');
  await takeItems(game);
  expect(game.texts('PanelRemainWearedDetail')).toContain('失败时用一张保护券，等级不降');
  expect([game.find('CC_labelHaveQuan').text, game.isShown('CC_labelAdTime')]).toEqual(['（拥有:2）', true]);
  // The first ad has started the cooldown, so a second tap brings a message and no further
  // coupons.
  await game.tap('CC_buttonFreeAd');
  await sees(game, '冷却中');
  expect(game.errors).toEqual([]);
});

test.each([
  [99, false],
  [100, true],
])("another player's relic at level %i is marked as the highest: %s", async (level, isMarked) => {
  const game = await startWithRunes();
  // The data is handed straight to the panel and never enters the bag, since it belongs to another
  // player. Levels 99 and 100 lie on either side of the highest level.
  const relicData = { itemId: 'relic_TOP_5', amount: 1, param: { uuid: 1, level, attrNum: 3, charactId: 'call_1' } };
  await game.open('PanelRemainWearedInfo', { slotId: 3, relicData });
  expect(game.texts()).toContain('落雷的概率提高2%');
  expect([game.texts().includes('满级'), game.errors]).toEqual([isMarked, []]);
});

describe('breaking down core relics', () => {
  test('keeps those of a higher quality, and clears the choice of one that has gone', async () => {
    // The worn core is a relic_CORE_2. Those of lower or equal quality go, including the one with
    // a characteristic, and relic_CORE_3 stays.
    const game = await openRelics(['relic_CORE_1', 'relic_CORE_2', 'relic_CORE_2 bolt_2', 'relic_CORE_3']);
    await game.tap('CC_buttonChangeCore');
    await game.tap('CC_listRemains/3');
    await game.tap('PanelCoreRemains/CC_buttonBreakDown');
    await takeItems(game);
    expect(bagIds()).toEqual(['relic_CORE_3']);
    // The selected relic was among those broken down. A selection that outlived it would let the
    // change go ahead with a relic that no longer exists.
    await game.tap('CC_buttonChange');
    await sees(game, '请先选中一个遗物');
  });

  test('keeps the one that the badge calls better, though it brings a young hero no whole point of power', async () => {
    // This mgrRole entry replaces the strong hero, so the level 1 hero's power is low enough for
    // the better core to show an estimated gain of 0. Breaking down must therefore not go by the
    // estimated gain.
    const game = await startWithRunes({ record: { mgrRole: { level: 1 } } });
    wearNewRelic(CORE_SLOT, 'relic_CORE_1');
    mgrRelic.addRelic('relic_CORE_2');
    expect(mgrRelic.estimateGain(CORE_SLOT, mgrRelic.getAllCoreRelics()[0])).toBe(0);
    await game.open('PanelCoreRemains', {});
    await game.tap('CC_buttonBreakDown');
    expect([mgrRelic.isHaveBetterCoreRelic(), bagIds()]).toEqual([true, ['relic_CORE_2']]);
  });

  test('is refused while none is worn', async () => {
    // openRelics has put a core on, and this takes it off again. Without a worn core there is no
    // quality to compare with, so nothing may be broken down.
    const game = await openRelics(['relic_CORE_1'], {}, () => delete mgrRelic.wearedRelics[CORE_SLOT]);
    await game.tap('CC_buttonChangeCore');
    await game.tap('PanelCoreRemains/CC_buttonBreakDown');
    await sees(game, '尚未穿戴核心遗物，请先穿戴');
    expect(bagIds()).toEqual(['relic_CORE_1']);
  });
});

test('relics are broken down by quality and by hand, until the dialog closes with the last', async () => {
  const game = await openRelics(['relic_WEAPON_3', 'relic_TOP_1', 'relic_TOP_2', 'relic_RING_2', 'relic_CORE_1']);
  // The page has a button of the same name, so the path names the dialog.
  const breakDown = () => game.tap('PanelRemainsBreakDown/CC_buttonBreakDown');
  await game.tap('CC_buttonBreakDown');
  await game.tap('CC_nodeQualitySelect');
  await game.tap('CC_listQualitys/2');
  // The tap on the second entry corrects by hand what the quality filter has chosen. In the end
  // relic_TOP_1 and relic_RING_2 go, while the core is left alone despite its low quality.
  await game.tap('CC_listRemains/1');
  await breakDown();
  await takeItems(game);
  expect(bagIds()).toEqual(['relic_WEAPON_3', 'relic_TOP_2', 'relic_CORE_1']);

  // The label still names the chosen quality, but the selection itself was used up by the first
  // round, so a second tap is refused.
  await breakDown();
  await sees(game, '请先选择要分解的遗物');
  expect(game.find('CC_labelQualitySelect').text).toBe('精良及以下');
  await game.tap('CC_listRemains/0');
  await game.tap('CC_listRemains/1');
  await breakDown();
  await takeItems(game);
  // The dialog closes by itself once no ordinary relic is left. The core still in the bag neither
  // keeps it open nor counts towards the limit.
  expect([game.panels, game.find('CC_labelLimit').text, game.errors]).toEqual([['PanelMain'], '0/120', []]);
});
