/*
 * Plays the wardrobe screen: claiming, buying and wearing fashions, which one is shown for each
 * part, the purse, and the way to a fashion still to be found. The state of the chosen fashion is
 * read from the controller that switches the buttons, and the long test follows a bought fashion
 * through a restart into battle.
 */
import { expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { resources } from '@/engine/resources/resources';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRole } from '@/systems/mgrRole';
import type { Game } from '../../../tools/headless/Game';
import { startGame } from '../../../tools/headless/startGame';
import { enterIn } from '../../battle/enter';
import { wearNewEquipment } from '../../systems/growHero';
import { present } from '../../systems/startManagers';
import { takeItems } from '../taps';

const PLAIN_SWORD = 'equip_WEAPON_1_1';

const stateOf = (game: Game) => game.panel('PanelWardrobe').stateCtrl.selectedPage;

test('fashions are claimed, bought and worn, and count in battle', async () => {
  const game = await startGame();
  wearNewEquipment(PLAIN_SWORD);
  // Taken with the sword already worn, so the sword does not account for the gain in battle.
  const attackBefore = Number(mgrRole.getBatchData().baseData.ATTACK);
  const panel = await game.open('PanelWardrobe');
  expect(game.isShown('CC_listPart/0/CustomRedPoint')).toBe(true);
  await game.tap('CC_buttonUnlock');
  expect(game.isShown('CC_listPart/0/CustomRedPoint')).toBe(false);
  await game.tap('CC_buttonWear');
  await game.tap('CC_buttonTakeOff');
  expect(stateOf(game)).toBe('have');

  await game.tap('CC_listItems/2');
  // Without enough coins the state must stay at buy. Then exactly the price on the button is
  // added, which is why the purse reads 0 after the second try.
  await game.tap('CC_buttonBuy');
  expect(stateOf(game)).toBe('buy');
  mgrItems.addItemAmount(ITEM_ID.COIN, Number(panel.buttonBuy.title));
  await game.tap('CC_buttonBuy');
  await takeItems(game);
  await game.tap('CC_buttonWear');
  expect([stateOf(game), panel.labelCoin.text, panel.labelAttri1.text]).toEqual(['weared', '0', '+2%']);

  await game.restart();
  const { hero } = await enterIn(game, 1);
  game.step(0.5);
  const broom = present(resources.get('skeletons/weapon-broom', SkeletonData)?.getAttachment('weapon'));
  // toBe asks for the same object, so the hero must really carry the broom's attachment and not
  // that of his sword.
  expect(hero.roleAvatar?.skeleton?.getAttachment('weapon')).toBe(broom);
  expect(hero.ATTACK).toBeGreaterThan(attackBefore);
  expect(game.errors).toEqual([]);
});

test('a part shows what was last tried on, what is worn, or else its first fashion', async () => {
  const game = await startGame();
  wearNewEquipment('equip_TOP_1_6');
  wearNewEquipment('equip_BOOTS_1_6');
  present(db.get_from_equipment_db('equip_BOOTS_1_6')).clothingId = 'noAngerHair';
  const { labelName } = await game.open('PanelWardrobe');
  const names: string[] = [];
  // Item 3 is tried on in part 0 without being bought. After three other parts the last tap
  // returns to part 0, which must still show it.
  for (const target of ['Items/3', 'Part/1', 'Part/2', 'Part/4', 'Part/0']) {
    await game.tap(`CC_list${target}`);
    names.push(labelName.text);
  }
  expect(names).toEqual(['梅雨伞', '红发带', '飞羽甲', '行路靴', '梅雨伞']);
  expect(game.errors).toEqual([]);
});

test('the purse is not rounded up to a price that it can not pay', async () => {
  // One coin short of 20000: shortened to thousands it would read as 20, a sum the player does not
  // have.
  const game = await startGame({ stage: 5, items: { 2: 19_999 } });
  const { labelCoin } = await game.open('PanelWardrobe');
  expect(labelCoin.text).toBe('19999');
});

test('a fashion that is still to be found leads to the stages', async () => {
  const game = await startGame();
  const main = await game.open('PanelMain');
  await game.open('PanelWardrobe');
  await game.tap('CC_buttonAccess');
  // The button has to close the wardrobe and also turn the main screen beneath it to the stages.
  expect([game.panels, main.curPage]).toEqual([['PanelMain'], 'STAGE']);
});
