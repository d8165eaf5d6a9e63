/*
 * Plays the guided lessons about rune stones, relics and gemstones in a headless game, from the
 * unlock notice to the last target. A test starts a player for whom the earlier guides count as
 * completed, usually accepts the notice on the role page, and then hands the targets to follow one
 * by one with the guide id and step number. The guide's state is global in GuideManager, so each
 * outcome is read there: completed, running or let go. The tests at the end cover guides that must
 * stop because the screen they point at has been closed.
 */
import { expect, test } from 'vitest';
import { GUIDE_END_ID, GUIDE_ID } from '@/config/ids/guides';
import type { PLAY_METHOD } from '@/config/kinds';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import type { Game } from '../../../tools/headless/Game';
import { guidesBefore } from '../../../tools/headless/guidesBefore';
import { startGame } from '../../../tools/headless/startGame';
import { wearAllRuneStones, wearNewRelic } from '../../systems/growHero';
import { openPage, seeUnlocks } from '../mainPages';
import { follow, takeItems } from '../taps';
import { startWithRunes } from './startWithRunes';

const RUNE_STONE = '21';
/**
 * The order is that of the guide's steps, since followAll takes the step number from the position
 * in the array. Tests also cut pieces from it: slice(-3) is the way from the fight button to the
 * realm's enter button, and slice(0, -2) ends with the tap on CC_imageFight. A target added here
 * therefore shifts those pieces too.
 */
const WAY_TO_THE_REALM = [
  'PanelGuide',
  'CC_nodeRuneStoneSlot1/CC_loaderRuneStone',
  'PanelRuneStoneInfoDialog/CC_buttonLevelUp',
  'CC_imageFight',
  'CC_buttonSecretRealm',
  'PanelSecretRealm/CC_buttonEnter',
];

/** A player at that stage, who has been through all lessons before this one. */
function startGuided(stage: number, guideId: number, unseen?: PLAY_METHOD): Promise<Game> {
  // The count is kept one behind the stage, so stage 3 is recorded with a stageRevengeCount of 2.
  // The record has no mgrRole entry, which leaves the strong hero of startWithRunes in place.
  const record = {
    mgrGameStage: { stageRevengeCount: stage - 1 },
    guide: { completedGuideIds: guidesBefore(guideId) },
  };
  // Eight pieces of the material pay for one raise of a stone from level 1, which the lessons on
  // stones ask for. A test that needs a poor player has to take them away again.
  return startWithRunes({ stage, guides: true, record, items: { [RUNE_STONE]: 8 } }, unseen);
}

async function acceptUnlock(game: Game): Promise<void> {
  await openPage(game, 'ROLE');
  game.step(1);
  await game.tap('PanelUnlockNewPlayMethod/CC_buttonOk');
}

async function followAll(game: Game, guideId: number, targets: string[], firstStep = 0): Promise<void> {
  // The targets are followed strictly one after another, because a step can begin only after the
  // one before it was tapped. With firstStep a guide is taken up again after an interruption:
  // three targets from firstStep 3 are checked as steps 3, 4 and 5.
  for (const [index, target] of targets.entries()) await follow(game, guideId, firstStep + index, target);
}

async function expectDone(game: Game, guideId: number): Promise<void> {
  // Waiting for the guide to stop running is not enough, as a guide can also be dropped halfway.
  // Completion is therefore asked for separately, and the error list is compared along with it so
  // that a failure shows both.
  await game.until(() => GuideManager.getRunnungGuideId() !== guideId, 2);
  expect([GuideManager.isGuideCompleted(guideId), game.errors]).toEqual([true, []]);
}

test('the rune stones are introduced, and the way leads on into the secret realm', async () => {
  const game = await startGuided(3, GUIDE_ID.RUNE_STONES, 'RUNE');
  await acceptUnlock(game);
  await followAll(game, GUIDE_ID.RUNE_STONES, WAY_TO_THE_REALM);
  await expectDone(game, GUIDE_ID.RUNE_STONES);
  expect(mgrTreasure.getTreasureDataBySlotId(1)?.param.level).toBe(2);
});

// This game comes from startGame and not from startWithRunes, so no stones are worn when the
// unlock is accepted.
test.each([3, 4])('the rune stones are introduced once they are found, be it on stage %i', async stage => {
  const game = await startGame({ stage, guides: true });
  seeUnlocks('RUNE');
  // A stone that was given early lies in the bag until its turn comes in a battle.
  mgrTreasure.addTreasure('treasure_attack1');
  await acceptUnlock(game);
  game.step(2);
  // The unlock has led to the stone page, yet no guide may begin there while the slots have no
  // stones to point at.
  expect([game.panel('PanelMain').curPage, GuideManager.hasGuideRunning()]).toEqual(['RUNE_STONE', false]);

  // Once the stones are worn, going to the role page gives the guide a fresh occasion to start,
  // and it runs the whole way from step 0.
  wearAllRuneStones();
  await game.tap('CC_imageRole');
  await followAll(game, GUIDE_ID.RUNE_STONES, WAY_TO_THE_REALM);
  await expectDone(game, GUIDE_ID.RUNE_STONES);
});

test('whoever has nothing to raise a stone with is led on to where there is more', async () => {
  const game = await startGuided(3, GUIDE_ID.RUNE_STONES, 'RUNE');
  // This takes back the eight that startGuided gave, so a raise can't be paid for and the steps
  // about the stone make no sense.
  mgrItems.addItemAmount(RUNE_STONE, -8);
  await acceptUnlock(game);
  // Another guide runs here, with its own steps 0 to 2, over the last three targets of the same
  // way. The stone guide must still end up as completed, or it would be due again later.
  await followAll(game, GUIDE_END_ID.FIRST_REALM, WAY_TO_THE_REALM.slice(-3));
  await expectDone(game, GUIDE_END_ID.FIRST_REALM);
  expect(GuideManager.isGuideCompleted(GUIDE_ID.RUNE_STONES)).toBe(true);
});

test('the rune guide lets go of a player who comes back to it when the realm has closed', async () => {
  const game = await startGuided(3, GUIDE_ID.RUNE_STONES, 'RUNE');
  await acceptUnlock(game);
  await followAll(game, GUIDE_ID.RUNE_STONES, WAY_TO_THE_REALM.slice(0, -2));
  // Four targets have been followed, so the guide would next point at CC_buttonSecretRealm. The
  // clock jumps before that tap, and the guide has to give up instead of waiting for a target that
  // can't be used.
  game.world.clock.skip(3_600_000);
  await game.until(() => !GuideManager.hasGuideRunning() && !game.panels.includes('PanelGuide'), 5);
  // With the guide gone, an ordinary tap must get through again and lead into a battle.
  await game.tap('CC_buttonEnter');
  await game.until(() => game.panels.includes('PanelGame'));
});

test('back from the realm, a second stone is raised', async () => {
  // No unseen method is passed, so no unlock notice comes up and the page is opened directly.
  const game = await startGuided(3, GUIDE_ID.SECOND_STONE);
  game.step(0.1);
  await openPage(game, 'ROLE');
  await followAll(game, GUIDE_ID.SECOND_STONE, [
    'CC_imageRune',
    'CC_nodeRuneStoneSlot2/CC_loaderRuneStone',
    'PanelRuneStoneInfoDialog/CC_buttonLevelUp',
  ]);
  await expectDone(game, GUIDE_ID.SECOND_STONE);
  expect(mgrTreasure.getTreasureDataBySlotId(2)?.param.level).toBe(2);
});

test.each([false, true])('the first core relic is put on (after a reload in the middle: %s)', async isReloaded => {
  const game = await startGuided(4, GUIDE_ID.CORE_RELIC, 'RELIC');
  mgrRelic.addRelic('relic_CORE_1');
  await acceptUnlock(game);
  // The reload comes after step 0 was done. The notice then returns by itself, and the full list
  // below is followed from step 0, so a guide broken off by a reload starts over.
  if (isReloaded) {
    await follow(game, GUIDE_ID.CORE_RELIC, 0, 'PanelGuide');
    game.step(1);
    await game.launch();
    await game.until(() => game.panels.includes('PanelUnlockNewPlayMethod'));
    game.step(1);
    await game.tap('PanelUnlockNewPlayMethod/CC_buttonOk');
  }
  await followAll(game, GUIDE_ID.CORE_RELIC, [
    'PanelGuide',
    'CC_buttonChangeCore',
    'CC_listRemains/0',
    'CC_buttonChange',
    'PanelGuide',
  ]);
  expect(game.panel('PanelMain').curPage).toBe('ROLE');
  expect([mgrRelic.getRelicDataBySlot(101)?.itemId, GuideManager.isGuideCompleted(GUIDE_ID.CORE_RELIC)]).toEqual([
    'relic_CORE_1',
    true,
  ]);
  expect(game.errors).toEqual([]);
});

test.each([false, true])('the first relic is put on (page seen before: %s)', async wasSeen => {
  const game = await startGuided(5, GUIDE_ID.RELICS);
  wearNewRelic(101, 'relic_CORE_1');
  // In the seen case the relic page is already built when the boots arrive, so the guide has to
  // start on a return to it and not just on its first display.
  await openPage(game, wasSeen ? 'RELIC' : 'ROLE');
  await game.tap('CC_imageRole');
  mgrRelic.addRelic('relic_BOOTS_1');
  await game.tap('CC_imageRelic');
  await followAll(game, GUIDE_ID.RELICS, ['CC_listItems/0', 'CC_buttonWear']);
  await expectDone(game, GUIDE_ID.RELICS);
  expect(mgrRelic.getRelicDataBySlot(5)?.itemId).toBe('relic_BOOTS_1');
});

test('nobody who wears relics is told to put on a weaker one', async () => {
  const game = await startGuided(5, GUIDE_ID.RELICS);
  // Slot 5 already holds the better boots. The bag does have an entry to tap, but that alone must
  // not start the guide.
  wearNewRelic(5, 'relic_BOOTS_5');
  mgrRelic.addRelic('relic_BOOTS_1');
  await openPage(game, 'RELIC');
  game.step(1);
  expect(GuideManager.hasGuideRunning()).toBe(false);
});

test.each([false, true])('the toad gives a stone for the first slot (cooling down: %s)', async isCooling => {
  const game = await startGuided(7, GUIDE_ID.GEMSTONES, 'GEMSTONE');
  // Opening the free box beforehand puts it into its cooldown, and the guide has to run through
  // the same steps regardless.
  if (isCooling) {
    mgrGemstone.openBoxFree();
    await takeItems(game);
  }
  await acceptUnlock(game);
  await followAll(game, GUIDE_ID.GEMSTONES, ['CC_buttonGemstone', 'CC_buttonMenuBox', 'CC_buttonOpenBoxFree']);
  // The items won from the box are taken between steps 2 and 3. The guide waits meanwhile, so the
  // second list goes on at step 3.
  await takeItems(game);
  await followAll(game, GUIDE_ID.GEMSTONES, ['CC_buttonMenuMain', 'CC_slot1', 'CC_listGemstone/0'], 3);
  await expectDone(game, GUIDE_ID.GEMSTONES);
  expect(mgrGemstone.wearedGemstones[1]).toBeDefined();
});

test('a word that is left standing ends with the main screen', async () => {
  const game = await startGuided(3, GUIDE_ID.RUNE_STONES, 'RUNE');
  await acceptUnlock(game);
  await game.until(() => game.isShown('PanelGuide'));
  // The expectation follows without a step of the game, so closing the panels has to end the guide
  // at once.
  ViewManager.closeAllPanels();
  expect(GuideManager.hasGuideRunning()).toBe(false);
});

test('a step that waits, unseen, ends with the dialog of its target', async () => {
  const game = await startGuided(7, GUIDE_ID.GEMSTONES, 'GEMSTONE');
  await acceptUnlock(game);
  await followAll(game, GUIDE_ID.GEMSTONES, ['CC_buttonGemstone', 'CC_buttonMenuBox', 'CC_buttonOpenBoxFree']);
  // The items from the box have not been taken, so step 3 is running while its panel stays hidden.
  // Closing the gemstone panel must end such an invisible step as well, or the guide would stay
  // running without a target.
  expect([GuideManager.getRunningStepIndex(), game.isShown('PanelGuide')]).toEqual([3, false]);
  game.panel('PanelGemstone').close(true);
  expect(GuideManager.hasGuideRunning()).toBe(false);
});
