/*
 * Walks through the guides that introduce the wardrobe, the pets and the wings, and checks how
 * they behave when the player strays from them. unlock brings a player to the accepted
 * announcement with the other guides done, follow takes the guide step by step at the named
 * target, and leave checks that the screen is free again. The later tests turn away, open another
 * screen or restart in the middle, where a guide must let go or come again.
 */
import { expect, test } from 'vitest';
import { GUIDE_ID } from '@/config/ids/guides';
import type { PLAY_METHOD } from '@/config/kinds';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrPet } from '@/systems/mgrPet';
import { mgrWing } from '@/systems/mgrWing';
import { UiPackage } from '@/toolkit/UiPackage';
import { GuideManager } from '@/ui/guide/GuideManager';
import type { Game } from '../../../tools/headless/Game';
import { startGame } from '../../../tools/headless/startGame';
import { wearNewEquipment } from '../../systems/growHero';
import { openPage, seeUnlocks } from '../mainPages';
import { follow, takeItems } from '../taps';

/** A player who has seen all else accepts the announcement of one play method. */
async function unlock(method: PLAY_METHOD, stage: number, guideId: number, prepare?: () => void): Promise<Game> {
  const game = await startGame({ stage, guides: true });
  // Completing the other guides keeps them from starting in place of the one under test.
  for (const id of GuideManager.guides.keys()) {
    if (id !== guideId) GuideManager.completeGuide(id);
  }
  seeUnlocks(method);
  // Runs before the main screen opens, so whatever it gives the player is already there when the
  // guide decides whether to start.
  prepare?.();
  game.step(0.1);
  await game.open('PanelMain');
  await game.tap('PanelUnlockNewPlayMethod/CC_buttonOk');
  return game;
}

async function leave(game: Game, guideId: number): Promise<void> {
  await game.until(() => GuideManager.isGuideCompleted(guideId), 2);
  // After the last step things come to rest first; then the back button must work and leave the
  // main screen alone, with no error.
  await game.rest();
  await game.tap('CC_buttonBack');
  expect([game.panels, game.errors]).toEqual([['PanelMain'], []]);
}

test('the wardrobe guide claims the first weapon, and waits until one was found', async () => {
  const game = await unlock('CLOSET', 5, GUIDE_ID.CLOTHES);
  await game.tap('CC_imageRole');
  // Without a weapon the guide has nothing to claim, so two seconds on the right page must not
  // start it. Wearing one, below, does so without another tap.
  game.step(2);
  expect([GuideManager.hasGuideRunning(), game.panel('PanelMain').curPage]).toEqual([false, 'ROLE']);
  wearNewEquipment('equip_WEAPON_1_1');
  await follow(game, GUIDE_ID.CLOTHES, 0, 'PanelGuide');
  await follow(game, GUIDE_ID.CLOTHES, 1, 'CC_buttonWardrobe');
  await follow(game, GUIDE_ID.CLOTHES, 2, 'CC_buttonUnlock');
  await leave(game, GUIDE_ID.CLOTHES);
  expect(mgrClothing.isFashionUnlock('fashion-traveller-weapon')).toBe(true);
});

test('the pet guide hatches the first pet and lets it follow', async () => {
  const game = await unlock('PET', 11, GUIDE_ID.PETS);
  await follow(game, GUIDE_ID.PETS, 0, 'CC_buttonPet');
  await follow(game, GUIDE_ID.PETS, 1, 'CC_buttonHatch');
  await takeItems(game);
  await follow(game, GUIDE_ID.PETS, 2, 'CC_buttonMenuCultivate');
  await follow(game, GUIDE_ID.PETS, 3, 'CC_buttonFollow');
  await leave(game, GUIDE_ID.PETS);
  expect(mgrPet.getFollowPet()?.itemId).toBe('pet_1');
});

test('the wing guide unlocks the wings', async () => {
  const game = await unlock('WING', 21, GUIDE_ID.WINGS);
  await follow(game, GUIDE_ID.WINGS, 0, 'PanelGuide');
  await follow(game, GUIDE_ID.WINGS, 1, 'CC_buttonWing');
  await follow(game, GUIDE_ID.WINGS, 2, 'CC_buttonUnlock');
  await leave(game, GUIDE_ID.WINGS);
  expect(mgrWing.getShowWingId()).toBe('wings-leaf');
});

test('a guide lets go of a player who has turned to another page while the icon flew', async () => {
  // The weapon is worn beforehand, so the guide does not have to wait for it and begins although
  // the player turns to the fight page at once.
  const game = await unlock('CLOSET', 5, GUIDE_ID.CLOTHES, () => wearNewEquipment('equip_WEAPON_1_1'));
  await game.tap('CC_imageFight');
  await follow(game, GUIDE_ID.CLOTHES, 0, 'PanelGuide');
  await game.until(() => !GuideManager.hasGuideRunning() && !game.panels.includes('PanelGuide'), 3);
  // A guide that still held the screen would swallow this tap or leave its panel open; the list of
  // panels shows that it did neither.
  await game.tap('CC_imageCamp');
  expect([game.panels, game.errors]).toEqual([['PanelMain'], []]);
});

test('a guide that waits for another screen does not hold the player among the pets', async () => {
  const game = await startGame({ stage: 11, guides: true });
  seeUnlocks();
  for (const id of GuideManager.guides.keys()) if (id !== GUIDE_ID.LEVEL_UP) GuideManager.manualMarkComplete(id);
  await openPage(game, 'ROLE');
  GuideManager.tryStartGuide(GUIDE_ID.LEVEL_UP);
  // Without the experience for a level, the dialog of its second step never opens.
  await follow(game, GUIDE_ID.LEVEL_UP, 0, 'CC_buttonLevelUp');
  await game.open('PanelPet');
  await game.tap('PanelPet/CC_buttonBack');
  // Both halves matter: the back button closed the pets, and the guide is still running, waiting
  // for its own screen.
  expect([game.panels, GuideManager.getRunnungGuideId()]).toEqual([['PanelMain'], GUIDE_ID.LEVEL_UP]);
});

test.each([
  { method: 'CLOSET', stage: 5, guideId: GUIDE_ID.CLOTHES, target: 'CC_buttonWardrobe', rest: ['PanelGuide'] },
  { method: 'PET', stage: 11, guideId: GUIDE_ID.PETS, target: 'CC_buttonHatch', rest: ['CC_buttonPet'] },
  { method: 'WING', stage: 21, guideId: GUIDE_ID.WINGS, target: 'CC_buttonWing', rest: ['PanelGuide'] },
] as const)('guide $guideId comes again to a player who has closed the page in its middle', async lesson => {
  const { method, stage, guideId, target, rest } = lesson;
  const game = await unlock(method, stage, guideId, () => {
    for (const id of GuideManager.guides.keys()) if (id !== guideId) GuideManager.manualMarkComplete(id);
    wearNewEquipment('equip_WEAPON_1_1');
    // Whoever has none is shown the gemstones again.
    mgrGemstone.addGemstone('gemstoneHPSteal01');
  });
  await follow(game, guideId, 0, rest[0]);
  // Step 1 shows that step 0 is done, so the restart falls in the middle of the guide.
  await game.until(() => GuideManager.getRunningStepIndex() === 1);
  await game.restart();

  // As when it is still there from an earlier screen: the hero's page is then built before the main screen stands.
  UiPackage.load('mainPlayer', () => {});
  await openPage(game, 'ROLE');
  // The guide has to begin again at step 0 and not resume at step 1. After both steps are followed
  // once more it must stand at 2.
  await follow(game, guideId, 0, rest[0]);
  await follow(game, guideId, 1, target);
  expect([GuideManager.getRunningStepIndex(), game.errors]).toEqual([2, []]);
});
