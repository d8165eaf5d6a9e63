/*
 * Grows a hero to the end of his systems and opens the growth screens one after another in a
 * single game. Each must stand alone, show no broken number and log no error. The panels are
 * closed between rounds, so that no screen is judged by what the one before left open.
 */
import { expect, test } from 'vitest';
import { MAIN_PAGE } from '@/config/kinds';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { ViewManager } from '@/ui/ViewManager';
import boxLevels from '../../content/tables/gemstone_box_level_db';
import { startGame } from '../../tools/headless/startGame';
import { growToMaximum } from '../systems/growHero';
import { present } from '../systems/startManagers';
import { openPage, seeUnlocks } from './mainPages';
import { takeItems } from './taps';

test('every growth screen can show a hero at the end of all his systems', async () => {
  // Counted from the table, so the save follows when levels are added.
  const boxLv = Object.keys(boxLevels).length;
  const game = await startGame({ stage: 510, record: { mgrGemstone: { boxLv } } });
  growToMaximum();
  seeUnlocks();
  await takeItems(game);
  const data = present(mgrTreasure.getTreasureDataBySlotId(1));
  const petData = present(mgrPet.getFollowPet());
  // A random entry supplies the remaining fields, while the snapshot is the grown hero's own.
  const rankUserItem = { ...mgrPVP.randomOneRankItemByRankId(1), uid: 'a', batchUserData: mgrPVP.getRankingInfo() };

  // Functions, not promises: a screen opens when the loop reaches it, after the one before is
  // closed.
  const screens = [
    ...[MAIN_PAGE.ROLE, MAIN_PAGE.RUNE_STONE, MAIN_PAGE.RELIC].map(page => () => openPage(game, page)),
    () => game.open('PanelPlayerAttributeDetail'),
    () => game.open('PanelEquipmentInfo', { part: 'WEAPON' }),
    () => game.open('PanelRuneStoneInfoDialog', { slotId: 1, data }),
    () => game.open('PanelRuneSkillInfoDialog', { data, skillIdx: 2 }),
    () => game.open('PanelRemainWearedDetail', { slotId: 1 }),
    () => game.open('PanelGemstone').then(() => game.tap('CC_buttonMenuBox')),
    () => game.open('PanelBoxDropDetail'),
    () => game.open('PanelPet'),
    () => game.open('PanelPetLearn', { petData }),
    () => game.open('PanelPetReset', { petData }),
    () => game.open('PanelWing'),
    () => game.open('PanelWardrobe'),
    () => game.open('PanelRoleInfo', { rankUserItem }),
  ];
  for (const open of screens) {
    await open();
    game.step(0.2);
    // Besides missing values this catches unrounded ones, such as 1e+21 or 0.30000000000000004.
    const garbled = game.texts().filter(text => /NaN|undefined|Infinity|\de[+-]\d|\.\d{4}/.test(text));
    expect([game.panels, garbled, game.errors]).toEqual([[expect.any(String)], [], []]);
    ViewManager.closeAllPanels(true);
  }
});
