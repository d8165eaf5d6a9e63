import { expect, test } from 'vitest';
import { PLAY_METHOD } from '@/config/kinds';
import { Storage } from '@/foundation/Storage';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrWing } from '@/systems/mgrWing';
import { GuideManager } from '@/ui/guide/GuideManager';
import type { Game } from '../../../tools/headless/Game';
import { startGame } from '../../../tools/headless/startGame';
import { wearNewEquipment } from '../../systems/growHero';
import { follow, takeItems } from '../taps';

/** A player who has seen all else accepts the announcement of one play method. */
async function unlock(method: PLAY_METHOD, stage: number, guideId: number, prepare?: () => void): Promise<Game> {
  const game = await startGame({ stage, guides: true });
  for (const id of GuideManager.guides.keys()) {
    if (id !== guideId) GuideManager.completeGuide(id);
  }
  const playedUnlockPlayMethodIds = Object.values(PLAY_METHOD).filter(other => other !== method);
  Storage.setData(mgrPlayMethod.RECORD_KEY, { playedUnlockPlayMethodIds });
  mgrPlayMethod.loadRecord();
  prepare?.();
  game.step(0.1);
  await game.open('PanelMain');
  await game.tap('PanelUnlockNewPlayMethod/CC_buttonOk');
  return game;
}

async function leave(game: Game, guideId: number): Promise<void> {
  await game.until(() => GuideManager.isGuideCompleted(guideId), 2);
  await game.rest();
  await game.tap('CC_buttonBack');
  expect([game.panels, game.errors]).toEqual([['PanelMain'], []]);
}

test.each([true, false])('the wardrobe guide claims the first weapon, if one was found (%s)', async isFound => {
  const game = await unlock('CLOSET', 5, 170, () => isFound && wearNewEquipment('equip_WEAPON_1_1'));
  await follow(game, 170, 0, 'PanelGuide');
  await follow(game, 170, 1, 'CC_buttonWardrobe');
  await follow(game, 170, 2, isFound ? 'CC_buttonUnlock' : 'PanelGuide');
  await leave(game, 170);
  expect(mgrClothing.isFashionUnlock('fashion-traveller-weapon')).toBe(isFound);
});

test('the pet guide hatches the first pet and lets it follow', async () => {
  const game = await unlock('PET', 11, 320);
  await follow(game, 320, 0, 'CC_buttonPet');
  await follow(game, 320, 1, 'CC_buttonHatch');
  await takeItems(game);
  await follow(game, 320, 2, 'CC_buttonMenuCultivate');
  await follow(game, 320, 3, 'CC_buttonFollow');
  await leave(game, 320);
  expect(mgrPet.getFollowPet()?.itemId).toBe('pet_1');
});

test('the wing guide unlocks the wings', async () => {
  const game = await unlock('WING', 21, 310);
  await follow(game, 310, 0, 'PanelGuide');
  await follow(game, 310, 1, 'CC_buttonWing');
  await follow(game, 310, 2, 'CC_buttonUnlock');
  await leave(game, 310);
  expect(mgrWing.getShowWingId()).toBe('wings-leaf');
});
