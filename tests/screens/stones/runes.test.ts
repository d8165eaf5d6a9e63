/*
 * Tests the rune stone page and its dialogs in a headless game: raising a stone, reading its
 * skills, empty slots and the totals. Each screen test starts from startWithRunes, sets up
 * materials, levels or relics, and opens the page, whose texts are then compared with mgrItems,
 * mgrTreasure or the hero of a real battle. The last test checks the rounding of percentages
 * without a game.
 */
import { expect, test } from 'vitest';
import { runePercent } from '@/screens/growth/runes/runeLook';
import { mgrItems } from '@/systems/mgrItems';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { enterIn } from '../../battle/enter';
import { wearNewRelic } from '../../systems/growHero';
import { openPage } from '../mainPages';
import { SHADE, sees } from '../taps';
import { startWithRunes } from './startWithRunes';

const RUNE_STONE = '21';
const FIRST_STONE = 'CC_nodeRuneStoneSlot1/CC_loaderRuneStone';

test('a stone rises by taps until the material runs out, and the hero fights with it', async () => {
  const game = await startWithRunes({ items: { [RUNE_STONE]: 20 } });
  await openPage(game, 'RUNE_STONE');
  await game.tap(FIRST_STONE);
  expect(game.texts('PanelRuneStoneInfoDialog')).toEqual(
    expect.arrayContaining(['烈锋符石', '最终攻击+2%', '4%', '疾风斩 伤害160%', '165%', '20', '/8']),
  );

  // The first raise costs 8 and the second 10, so 20 pieces fall to 12 and then to 2. The third
  // tap can't be paid for: the stone stays at level 3 and the 2 pieces remain.
  for (let tap = 0; tap < 3; tap++) await game.tap('CC_buttonLevelUp');
  await sees(game, '材料不足！');
  expect(mgrItems.getItemAmount(RUNE_STONE)).toBe(2);
  await game.tap('CC_buttonClose');
  expect([game.texts('CC_nodeRuneStoneSlot1'), game.texts('CC_labelFinalAttack')]).toEqual([['3级'], ['+6%']]);

  const { hero } = await enterIn(game, 8);
  // Each level is worth 2%, so level 3 gives 0.06. The skill's 165% was reached at level 2 and has
  // not grown at level 3.
  expect(hero.getBaseAttributeByKey('FINAL_ATTACK_RATIO')).toBeCloseTo(0.06);
  expect(hero.skillSystem.getSkillByEntryId('SKILL_ATTACK_1')?.entryData.params[0]).toBe('1.65');
  expect(game.errors).toEqual([]);
});

test('a skill tells at which level of its stone it grows', async () => {
  const game = await startWithRunes();
  await openPage(game, 'RUNE_STONE');
  await game.tap(FIRST_STONE);
  await game.tap('CC_loaderSkill3');
  expect(game.texts('PanelRuneSkillInfoDialog')).toEqual(expect.arrayContaining(['Lv1.千刃阵', '符石6级解锁']));
  await game.tap('CC_buttonOk');
  expect([game.panels.at(-1), game.errors]).toEqual(['PanelRuneStoneInfoDialog', []]);
});

test('at the top level nothing more is offered, and the shade begins below the shorter dialog', async () => {
  const game = await startWithRunes();
  mgrTreasure._debugRuneMaxLevel();
  await openPage(game, 'RUNE_STONE');
  await game.tap(FIRST_STONE);
  // Filtering by visibility makes a failure name the element that is still shown.
  expect(
    ['CC_buttonLevelUp', 'CC_labelAttriDesc1'].filter(name => game.isShown(`PanelRuneStoneInfoDialog/${name}`)),
  ).toEqual([]);
  await game.tap('CC_loaderSkill1');
  expect(game.isShown('CC_labelUnlockLevel')).toBe(false);

  // The first tap closes the skill dialog and the second the stone dialog. The second point meets
  // the shade because the dialog is shorter without its button for raising.
  await game.tapAt(SHADE);
  await game.tapAt({ x: 360, y: 1000 });
  expect([game.panels, game.errors]).toEqual([['PanelMain'], []]);
});

test('an empty slot names its stage and does not open', async () => {
  const game = await startWithRunes();
  // The slots are emptied before the page opens, so they show the stage that unlocks them in place
  // of a level.
  mgrTreasure.wearedTreasures = {};
  await openPage(game, 'RUNE_STONE');
  expect([1, 2, 3].flatMap(slot => game.texts(`CC_nodeRuneStoneSlot${slot}`))).toEqual(['第2关', '第1关', '第2关']);
  await game.tap(FIRST_STONE);
  await sees(game, '未解锁');
});

test('the totals count in the relics whenever the page is shown', async () => {
  const game = await startWithRunes();
  mgrTreasure._debugRuneMaxLevel();
  await openPage(game, 'RUNE_STONE');
  wearNewRelic(1, 'relic_WEAPON_1');
  // The relic was put on behind the open page's back. Leaving and returning makes it count again:
  // attack rises from 200% to 204%, while health stays as it was.
  await game.tap('CC_imageRole');
  await game.tap('CC_imageRune');
  expect([game.texts('CC_labelFinalAttack'), game.texts('CC_labelFinalHp')]).toEqual([['+204%'], ['+200%']]);
});

test('percentages are rounded to hundredths, then cut', () => {
  // The rounding is to hundredths of a percent: 12.999 becomes 13.00 and shows 13, while 2.99
  // stays and is cut to 2. Without it 0.29 would show 28, as 0.29 * 100 falls just short of 29 in
  // floating point.
  expect([0.12999, 0.1249, 0.0299, 0.29].map(runePercent)).toEqual(['13%', '12%', '2%', '29%']);
});
