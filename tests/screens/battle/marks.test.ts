/*
 * Plays the row of five marks on the battle screen in a headless game: when slots fill, how linked
 * marks fire as one combo, how a found rune opens slots, and how the guides go along with it. Each
 * test starts its own player, enters the training ground or a stage, and moves time by hand with
 * game.step. Flags read from the marks are turned into lists of slot numbers for the comparison.
 * battleDebug is shared by the tests here, and is set before the battle opens.
 */
import { describe, expect, test } from 'vitest';
import { battleDebug } from '@/battle/stage/battleDebug';
import { GUIDE_ID } from '@/config/ids/guides';
import type { MARK_TYPE } from '@/config/kinds';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { GuideManager } from '@/ui/guide/GuideManager';
import { wearNewEquipment } from '../../systems/growHero';
import { present } from '../../systems/startManagers';
import { follow } from '../taps';
import { battleOn, openTraining, startPlayer } from './openScreen';

/**
 * Gives the indices of the set flags, as flatMap drops the empty array of a false one: [false,
 * true, true] becomes [1, 2]. Slots count from 0, names on the screen from 1, so CC_mark1 is
 * marks[0].
 */
const slotsWhere = (flags: boolean[]) => flags.flatMap((flag, index) => (flag ? index : []));

test.each([
  [0, []],
  [1, [2]],
  [2, [1, 2, 3]],
  [3, [0, 1, 2, 3, 4]],
])('%i runes open the slots %j, which hold a mark after 6.4 seconds', async (runes, open) => {
  const { game } = await startPlayer({ runes });
  const { marks } = await openTraining(game);
  // Six seconds fall just short of the 6.4, and the next 0.6 go just past them, so the moment is
  // pinned from both sides.
  game.step(6);
  expect(marks.some(mark => mark.bWaitingClick)).toBe(false);
  game.step(0.6);
  expect(slotsWhere(marks.map(mark => mark.bWaitingClick))).toEqual(open);
  expect(slotsWhere(marks.map(mark => !mark.stone.visible))).toEqual(open);
  expect(game.errors).toEqual([]);
});

test.each([1, 2])('at speed %i three linked marks fire together, and rest in their turn', async speed => {
  const { game } = await startPlayer();
  battleDebug.gameTimeScale = speed;
  const { panel, battle, marks, hero } = await openTraining(game);
  // Takes battle time: at speed 2, step(6.6) moves the game by 3.3 seconds. The plain game.step
  // calls below are not scaled.
  const step = (seconds: number) => game.step(seconds / speed);
  present(hero.markSystem).curMarkTypes = ['DEFENCE'];
  step(6.6);
  expect(slotsWhere(panel.getLinkEffs().map(link => link.visible))).toEqual([0, 1, 2, 3]);

  await game.tap('CC_mark1');
  expect(slotsWhere(marks.map(mark => mark.bWaitingClick))).toEqual([3, 4]);
  expect(slotsWhere(panel.getLinkEffs().map(link => link.visible))).toEqual([3]);
  game.step(0.2);
  expect(game.isShown('CustomSkillName')).toBe(false);
  game.step(0.2);
  expect(game.isShown('CustomSkillName')).toBe(true);
  // The two waits before were 0.4 * speed of battle time, so this fills up to 0.8: another 0.4 at
  // speed 1, nothing at speed 2.
  step(0.8 - 0.4 * speed);
  // Paused time must not count for the combo, or marks 1 and 2 would be through with it below.
  battle.bPause = true;
  step(2);
  battle.bPause = false;
  step(0.1);
  expect(slotsWhere(marks.map(mark => mark.bInCombineSkill))).toEqual([1, 2]);
  step(0.4);
  // The marks rest one after another, which leaves the first 0.6 seconds ahead of the second.
  expect(marks[0].passedTime - marks[1].passedTime).toBeCloseTo(0.6, 1);
  expect(game.errors).toEqual([]);
});

test('a combo whose effects are missing keeps its time and its callback', async () => {
  const { game } = await startPlayer({ runes: 0 });
  const { marks } = await openTraining(game);
  let arrivals = 0;
  marks[1].type = 'HP';
  // Called directly, because without runes no slot comes to hold a mark that could be tapped.
  marks[1].eliminate(2, marks[2], () => arrivals++);
  game.step(0.35);
  expect(arrivals).toBe(1);
});

test('a flown rune is granted once, when its last stone bursts, and its slots hold marks at once', async () => {
  const { game } = await startPlayer({ runes: 1 });
  const { panel, marks } = await openTraining(game);
  let done = 0;
  panel.flyRuneUnlockByIdx(() => done++, 1, { x: 300, y: 700 });
  panel.flyRuneUnlockByIdx(() => done++, 3, { x: 300, y: 700 });
  game.step(1.1);
  expect(mgrTreasure.isHaveTreasure('treasure_defence1')).toBe(false);
  game.step(1);
  expect(done).toBe(1);
  expect(mgrTreasure.getTreasureDataBySlotId(2)?.itemId).toBe('treasure_defence1');
  // After 2.1 seconds the mark of slot 2, open from the start, is still on its way, while the
  // newly opened 1 and 3 are filled without the 6.4 seconds of waiting.
  expect(slotsWhere(marks.map(mark => mark.bWaitingClick))).toEqual([1, 3]);
});

test('a new player is stopped for his first tap on a mark, and led out of his first settlement', async () => {
  const { game } = await startPlayer({ stage: 2, runes: 0, guides: true, seed: 3 });
  // Only an armed hero finds runes.
  wearNewEquipment('equip_WEAPON_1_2');
  mgrGameStage.startStage();
  const { battle, marks } = await battleOn(game);
  await game.until(() => GuideManager.getRunnungGuideId() === GUIDE_ID.MARKS, 120);
  // The battle clock must show the same value two seconds later: the guide holds the battle.
  const stoppedAt = battle._curTime_;
  game.step(2);
  expect(battle._curTime_).toBe(stoppedAt);
  await game.tap('CC_mark3');
  expect(marks[2].bWaitingClick).toBe(false);
  await game.until(() => GuideManager.isGuideCompleted(GUIDE_ID.MARKS), 2);

  await game.until(() => GuideManager.getRunnungGuideId() === GUIDE_ID.FIRST_VICTORY, 240);
  game.step(0.8);
  // He still taps marks while the victory is celebrated.
  for (const x of [120, 360, 600]) game.touch({ x, y: 1170 });
  await follow(game, GUIDE_ID.FIRST_VICTORY, 0, 'CC_buttonOk');
  await game.until(
    () => GuideManager.isGuideCompleted(GUIDE_ID.FIRST_VICTORY) && !game.panels.includes('PanelGame'),
    2,
  );
  expect(game.errors).toEqual([]);
});

describe.each([
  { stage: 3, guideId: GUIDE_ID.ATTACK_COMBO, kind: 'ATTACK', banner: 'effAttackWord' },
  { stage: 5, guideId: GUIDE_ID.DEFENCE_COMBO, kind: 'DEFENCE', banner: 'effDefenceWord' },
] as const)('guide $guideId, on stage $stage,', ({ stage, guideId, kind, banner }) => {
  // With three runes the tip of the guide is awaited. With two no guide may come yet, so waiting
  // for it would fail.
  async function enterGuided(runes = 3) {
    const { game } = await startPlayer({ stage, runes, guides: true });
    battleDebug.bInvincible = true;
    mgrGameStage.startStage();
    const battle = await battleOn(game);
    if (runes === 3) await game.until(() => game.isShown('PanelGuide/cc_tip'), 2);
    return { game, ...battle };
  }

  test('waits until every kind of mark is found', async () => {
    const { game, panel } = await enterGuided(2);
    game.step(1);
    expect(GuideManager.hasGuideRunning()).toBe(false);
    panel.flyRuneUnlockByIdx(() => {}, 2, { x: 300, y: 700 });
    await game.until(() => GuideManager.getRunnungGuideId() === guideId, 3);
  });

  // A tap on the first mark fires three of the guided kind here, but a pair of HP in OTHER. Both
  // are combos and end the guide; the banner comes with the first alone.
  const FULL: MARK_TYPE[] = [kind, kind, kind, 'HP', 'HP'];
  const OTHER: MARK_TYPE[] = ['HP', 'HP', kind, kind, 'HP'];
  test.each([
    { marksThen: FULL, hasBanner: true },
    { marksThen: OTHER, hasBanner: false },
  ])('lets every tap through, and ends with any combo ($marksThen)', async ({ marksThen, hasBanner }) => {
    const { game, panel, marks } = await enterGuided();
    const fire = async (kinds: MARK_TYPE[]) => {
      await game.until(() => marks.every(mark => mark.bWaitingClick));
      for (const [index, mark] of marks.entries()) Object.assign(mark, { type: kinds[index] });
      await game.tap('CC_mark1');
      expect(marks[0].bWaitingClick).toBe(false);
      game.step(0.4);
      return [panel[banner].playing, GuideManager.isGuideCompleted(guideId), game.isShown('PanelGuide')];
    };
    await game.tapAt({ x: 360, y: 300 });
    await game.tap('CC_buttonAdAuto');
    await game.tap('CC_buttonAd');
    await game.until(() => panel.bAutoSkill);
    await game.tap('CC_buttonAdAuto');
    // A lone mark beside an HP is no combo, so the guide must stay on the screen.
    expect(await fire([kind, 'HP', 'HP', 'HP', 'HP'])).toEqual([false, false, true]);
    expect(await fire(marksThen)).toEqual([hasBanner, true, false]);
    expect(game.errors).toEqual([]);
  });

  test('leaves after a while, though no combo came', async () => {
    const { game } = await enterGuided();
    game.step(16);
    expect([GuideManager.isGuideCompleted(guideId), game.isShown('PanelGuide')]).toEqual([true, false]);
  });

  test('ends with the battle, in time for the guide of the settlement', async () => {
    const { game, battle } = await enterGuided();
    battle.roleDie();
    await game.until(() => GuideManager.getRunnungGuideId() === GUIDE_ID.FIRST_VICTORY, 2);
    expect(GuideManager.isGuideCompleted(guideId)).toBe(true);
  });

  test('is broken off when he leaves, and does not come in a realm of that stage', async () => {
    const { game } = await enterGuided();
    for (const button of ['CC_buttonBag', 'cc_buttonBack', 'cc_button1']) await game.tap(button);
    expect(GuideManager.getRunnungGuideId()).not.toBe(guideId);
    mgrSecretRealm.tryTriggerSecretRealm(stage, 1001);
    mgrSecretRealm.startStage();
    await battleOn(game);
    game.step(1);
    // Not completed either: breaking the guide off by leaving must not count as having finished
    // it.
    expect([GuideManager.hasGuideRunning(), GuideManager.isGuideCompleted(guideId)]).toEqual([false, false]);
  });
});
