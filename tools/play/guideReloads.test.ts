/*
 * Plays the guided lessons through once, keeps what the browser held at each step, and then
 * reopens the game from those points to see where the player ends up. The long run in beforeAll
 * fills leftAt and faultsAt; the tests on single steps read these maps and depend on that run. A
 * test that plays on switches on its own Phone, lets playUntil make one gesture after another
 * until a condition holds, and then checks managers, panels and errors. The defeats at the end
 * start from a new game instead and need neither map.
 */
import { beforeAll, expect, test } from 'vitest';
import { GameController } from '@/battle/stage/GameController';
import { GAME_MODE } from '@/config/Const';
import { GUIDE_ID } from '@/config/ids/guides';
import { director } from '@/engine/director';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { GuideManager } from '@/ui/guide/GuideManager';
import guides, { TAUGHT } from '../../content/tables/guide_db';
import { guidesBefore } from '../headless/guidesBefore';
import type { GameOptions } from '../headless/startGame';
import { type Gesture, WAIT } from './moves';
import { overlayFaults } from './overlayFaults';
import { Phone } from './Phone';
import { Player } from './Player';
import { guidedSpot, guideStep, isOnTop, sees } from './sight';

const SEED = 1;
const THINKING_SECONDS = 0.8;
/** The last guide of the first minutes. */
const BEFORE_THE_LION = GUIDE_ID.DEFENCE_COMBO;
/** The guides that come later, and the stage that the player is put on for each. */
const LATER_GUIDES = [
  [GUIDE_ID.GEMSTONES, 7],
  [GUIDE_ID.PETS, 11],
  [GUIDE_ID.WINGS, 21],
];
/**
 * One entry for each step of the taught guides. Its id and step form the key into both maps below,
 * so step has to count from 1, as noteStep does.
 */
const STEPS = TAUGHT.flatMap(id => guides[id]);
/**
 * An empty second slot counts as level 0, and level 1 is not yet a raise.
 */
const hasRaisedSecondStone = () => (mgrTreasure.getTreasureDataBySlotId(2)?.param.level ?? 0) > 1;
/** By guide: how to tell that its lesson has led to something. The others come again with their page or battle. */
const OUTCOMES: Record<number, () => unknown> = {
  [GUIDE_ID.LEVEL_UP]: () => mgrRole.getLevel() > 1,
  [GUIDE_ID.EQUIPMENT]: () => mgrEquipment.wearedEquipments.WEAPON,
  [GUIDE_ID.RUNE_STONES]: () => GuideManager.isGuideCompleted(GUIDE_ID.RUNE_STONES),
  [GUIDE_ID.DOUBLE_LOOT]: hasRaisedSecondStone,
  [GUIDE_ID.SECOND_STONE]: hasRaisedSecondStone,
  [GUIDE_ID.CORE_RELIC]: () => mgrRelic.getRelicDataBySlot(101),
  [GUIDE_ID.BREAK_DOWN]: () => Object.keys(mgrEquipment.equipmentSlotLevels).length > 0,
  [GUIDE_ID.CLOTHES]: () => mgrClothing.getAllHaveFashionIds().length > 0,
  [GUIDE_ID.GEMSTONES]: () => mgrGemstone.wearedGemstones[1],
  [GUIDE_ID.PETS]: () => mgrPet.getFollowPet(),
  [GUIDE_ID.WINGS]: () => mgrWing.isUnlcoked(),
};

/** By guide and step: what the browser held while that step was on the screen. */
const leftAt = new Map<string, GameOptions>();
/** What was wrong with the places of hand, frame and words, in any of these windows. */
const faultsAt = new Map<string, string[]>();
const WINDOWS = [
  [720, 1280],
  [390, 844],
  [360, 900],
  [768, 1024],
  [1366, 768],
];

/** What the browser would hold, were the page closed now. */
function stateOf({ game: { world } }: Phone): GameOptions {
  // The event goes out before the copy is made, so that whatever is saved on hiding the page is in
  // it. The Map is copied because the same world plays on and keeps writing to its own.
  director.emit('page-hide');
  return { storage: new Map(world.stored), now: world.clock.now() };
}

/** A copy, or each test would go on where the last one stopped. */
function comeBack(id: number, step: number): Promise<Phone> {
  const state = leftAt.get(`${id}/${step}`);
  if (!state) throw new Error(`Step ${step} of guide ${id} was never shown`);
  return Phone.switchOn(SEED, { ...state, storage: new Map(state.storage) });
}

/** On the main screen he does only what the guide tells him. */
class Pupil extends Player {
  override nextGesture(): Gesture {
    // On any other panel he plays like every Player. On the main screen without a guided spot he
    // waits, so a guide that fails to come back runs into the time limit instead of being covered
    // up by ordinary play.
    return isOnTop('PanelMain') && !guidedSpot() ? WAIT : super.nextGesture();
  }
}

async function playUntil(
  phone: Phone,
  isDone: () => unknown,
  seconds: number,
  beforeMove = () => {},
  player = new Player(),
): Promise<void> {
  // The condition is checked after a move, so at least one gesture is made even if it holds from
  // the start. The limit is compared with the phone's own clock, which is not reset here: two
  // calls in a row on one phone with a limit of 60 share those 60 seconds.
  const { game } = phone;
  do {
    if (phone.seconds > seconds) throw new Error(`No way on from ${game.panels} ${guideStep()}: ${game.texts()}`);
    // Runs before the gesture, while the screen still shows what the last move led to.
    beforeMove();
    phone.feel(player.nextGesture());
    await phone.run(THINKING_SECONDS);
  } while (!isDone());
}

function faultsInAllWindows({ game }: Phone): string[] {
  const faults = WINDOWS.flatMap(([width, height]) => {
    game.resize(width, height);
    game.step(0.1);
    return overlayFaults().map(fault => `${width} × ${height}: ${fault}`);
  });
  // Back to one fixed size, whichever window came last, because the run through the guide goes on
  // in this same game.
  game.resize(720, 1280);
  game.step(0.1);
  return faults;
}

async function playThroughGuide(guideId: number, start: GameOptions): Promise<GameOptions> {
  const phone = await Phone.switchOn(SEED, start);
  const noteStep = () => {
    // The running index counts from 0 and the steps from 1: index 2 of guide 5 gives "5/3".
    const step = `${GuideManager.getRunnungGuideId()}/${(GuideManager.getRunningStepIndex() ?? 0) + 1}`;
    if (!sees('PanelGuide/cc_tip')) return;
    // Overwritten at every look, so the last moment of a step is what counts, whereas the faults
    // are taken only at the first look. The state is saved before the windows are resized.
    leftAt.set(step, stateOf(phone));
    if (!faultsAt.has(step)) faultsAt.set(step, faultsInAllWindows(phone));
  };
  await playUntil(phone, () => GuideManager.isGuideCompleted(guideId), 1200, noteStep);
  await phone.run(THINKING_SECONDS);
  return stateOf(phone);
}

beforeAll(async () => {
  let state = await playThroughGuide(BEFORE_THE_LION, {});
  // One after the other, since each guide starts from what the one before left in the storage. The
  // stage is not part of that state and is set anew for each.
  for (const [guideId, stage] of LATER_GUIDES) state = await playThroughGuide(guideId, { ...state, stage });
}, 300_000);

test.each(STEPS)(
  'at step $step of guide $id, hand and words lie whole on the screen and hide nothing that matters',
  ({ id, step }) => {
    // A step that was never shown has no entry, and undefined fails here too.
    expect(faultsAt.get(`${id}/${step}`)).toEqual([]);
  },
);

test.each(STEPS)('a player who reloads at step $step of guide $id gets into a stage', async ({ id, step }) => {
  const phone = await comeBack(id, step);
  // A battle of another mode, such as a duel, does not count.
  const isOnTheRoad = () => isOnTop('PanelGame') && GameController.ins?.MODE === GAME_MODE.MAIN;
  await playUntil(phone, isOnTheRoad, 420);
  expect(phone.game.errors).toEqual([]);
});

test.each(STEPS.filter(({ id }) => id in OUTCOMES))(
  'whoever closes the page at step $step of guide $id is led on to its end, and gets nothing twice',
  async ({ id, step }) => {
    const phone = await comeBack(id, step);
    const pupil = new Pupil();
    const refusals: string[] = [];
    // Collects each text on the screen that contains 不足, "not enough": a lesson that asks again
    // for something already paid for would show it.
    const listen = () => refusals.push(...phone.game.texts().filter(text => text.includes('不足')));
    await playUntil(phone, () => phone.game.panels.includes('PanelMain'), 60, undefined, pupil);
    await playUntil(phone, OUTCOMES[id], 60, listen, pupil);
    // No stone may be left over, not even after the gemstone lesson, whose outcome is a worn one.
    expect([mgrGemstone.getGemstones().length, refusals, phone.game.errors]).toEqual([0, [], []]);
  },
);

test.each(STEPS.filter(({ id }) => !(id in OUTCOMES)))(
  'whoever closes the page at step $step of guide $id meets it again as he plays on',
  async ({ id, step }) => {
    const phone = await comeBack(id, step);
    await playUntil(phone, () => GuideManager.isGuideCompleted(id), 420);
    expect(phone.game.errors).toEqual([]);
  },
);

test('whoever closes the page in the lesson of the first mark has it with his next one, before he finds a second', async () => {
  const phone = await comeBack(GUIDE_ID.MARKS, 1);
  await playUntil(phone, () => GuideManager.getRunnungGuideId() === GUIDE_ID.MARKS, 120);
  expect(mgrTreasure.getTreasureMarkTypes(mgrTreasure.wearedTreasures)).toEqual(['ATTACK']);
});

test('a realm is doubled for nothing once, also for whoever closes the page right after it', async () => {
  const phone = await comeBack(GUIDE_ID.DOUBLE_LOOT, 2);
  await playUntil(phone, () => isOnTop('PanelMain'), 60);
  expect(GuideManager.isGuideCompleted(GUIDE_ID.DOUBLE_LOOT)).toBe(true);
});

// Each row holds a single argument that is itself a list, hence the third pair of brackets.
test.each([[[1]], [[2]], [[1, 1, 2, 2]], [[3, 3]]])(
  'whoever loses at stages %j has had every lesson by stage 5',
  async defeats => {
    const phone = await Phone.switchOn(SEED);
    const lose = () => {
      const battle = GameController.ins;
      // Without a battle this looks for stage 0, which is not in the lists. Each defeat is struck
      // off once used: [1, 1, 2, 2] becomes [1, 2, 2] after the first loss, and the empty list at
      // the end proves that all of them took place.
      const next = defeats.indexOf(battle?.stageId ?? 0);
      if (next < 0 || battle?.MODE !== GAME_MODE.MAIN || !battle.role?.bFighting) return;
      defeats.splice(next, 1);
      battle.roleDie();
    };
    await playUntil(phone, () => GuideManager.isGuideCompleted(BEFORE_THE_LION), 1800, lose);
    const missed = guidesBefore(BEFORE_THE_LION).filter(guideId => !GuideManager.isGuideCompleted(guideId));
    expect([missed, defeats, phone.game.errors]).toEqual([[], [], []]);
  },
);
