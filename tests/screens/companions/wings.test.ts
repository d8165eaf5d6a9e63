/*
 * Follows the wings from unlocking to the last level through the buttons of their panel. The first
 * test raises a grade, changes the look, restarts and then checks the hero in battle, so it covers
 * saving as well. The second starts one step below the top and runs into missing feathers first.
 */
import { expect, test } from 'vitest';
import { mgrItems } from '@/systems/mgrItems';
import { mgrWing } from '@/systems/mgrWing';
import type { Game } from '../../../tools/headless/Game';
import { startGame } from '../../../tools/headless/startGame';
import { enterIn } from '../../battle/enter';
import { SHADE, sees } from '../taps';

/**
 * Item ids of the two feathers; the last level asks for the second one.
 */
const FEATHER = '32';
const SERAPH_FEATHER = '33';
const STEP_BUTTONS = ['CC_buttonUnlock', 'CC_buttonUpgrade', 'CC_buttonUpgradeBig'];

/**
 * Names the step buttons that are on show, so an empty list means that no further step is offered.
 */
const stepButtons = (game: Game) => STEP_BUTTONS.filter(button => game.isShown(button));
const hasBadge = (game: Game, path: string) => game.isShown(`${path}/CustomRedPoint`);

test('wings are unlocked, raised to a new grade, given another look and worn in battle', async () => {
  const game = await startGame({ stage: 21, items: { [FEATHER]: 999 } });
  const panel = await game.open('PanelWing');
  expect(game.texts()).toEqual(expect.arrayContaining(['1阶1级', '0', '20', '0.9%']));
  await game.tap('CC_buttonUnlock');
  // Ends by itself at the tenth level of the grade, where the plain button gives way to the one
  // for a new grade.
  while (game.isShown('CC_buttonUpgrade')) await game.tap('CC_buttonUpgrade');
  expect([panel.labelLevel.text, game.isShown('CC_buttonAppearance')]).toEqual(['1阶10级', false]);
  await game.tap('CC_buttonUpgradeBig');
  expect([panel.labelLevel.text, panel.labelName.text]).toEqual(['2阶1级', '沙燕']);
  expect(hasBadge(game, 'CC_buttonAppearance')).toBe(true);

  await game.tap('CC_buttonAppearance');
  await game.tap('CC_listWing/5');
  // A look that is still locked names the grade it needs and offers no way to wear it.
  expect([game.texts('CC_buttonLock'), game.isShown('CC_buttonChange')]).toEqual([['羽翼9阶解锁'], false]);
  // Wearing a look and then cancelling must leave no chosen wing behind, hence the empty id.
  for (const target of ['CC_listWing/1', 'CC_buttonChange', 'CC_buttonCancel']) await game.tap(target);
  expect(mgrWing.getCurWingId()).toBe('');
  for (const target of ['CC_listWing/0', 'CC_buttonChange']) await game.tap(target);
  await game.tapAt(SHADE);
  expect([panel.labelName.text, hasBadge(game, 'CC_buttonAppearance')]).toEqual(['芭蕉叶', false]);

  // From here the chosen look has to come out of the saved record, not out of memory.
  await game.restart();
  const { hero } = await enterIn(game, 1);
  await game.until(() => hero.roleAvatar?.wingRoot?.getChildByName('wings-leaf')?.active);
  // About 0.113, compared to two decimals.
  expect(hero.WING_DAMAGE_INCREASE).toBeCloseTo(1.05 ** 2.2 - 1);
  expect(game.errors).toEqual([]);
});

test('the last level needs its feathers, and leaves no button', async () => {
  // Level 89 is one below the last, so a single successful upgrade reaches the end.
  const game = await startGame({ stage: 21, record: { mgrWing: { level: 89, bUnlocked: true } } });
  await game.open('PanelWing');
  await game.tap('CC_buttonUpgrade');
  await sees(game, '材料不足！');

  await game.tap('CC_buttonAdd2');
  // The feathers arrive while the shop lies over the wing panel, which must show the new amount
  // once the shop has closed.
  mgrItems.addItemAmount(SERAPH_FEATHER, 50);
  game.panel('PanelShop').close(true);
  game.step(0.1);
  expect([game.texts('CC_labelHaveAmount'), stepButtons(game)]).toEqual([['50'], ['CC_buttonUpgrade']]);
  await game.tap('CC_buttonUpgrade');
  expect([game.texts('CC_nodeMaxLevel'), stepButtons(game)]).toEqual([['已满级'], []]);
});
