import { beforeAll, expect, test } from 'vitest';
import { GameController } from '@/battle/stage/GameController';
import { GAME_MODE } from '@/config/Const';
import { GUIDE_ID } from '@/config/ids/guides';
import { GuideManager } from '@/ui/guide/GuideManager';
import guides from '../../content/tables/guide_db';
import { guidesBefore } from '../headless/guidesBefore';
import type { GameOptions } from '../headless/startGame';
import { overlayFaults } from './overlayFaults';
import { Phone } from './Phone';
import { Player } from './Player';
import { guideStep, isOnTop, sees } from './sight';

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
const STEPS = Object.values(guides).flatMap(steps => steps.filter(({ desc }) => desc !== ''));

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

const stateOf = ({ game: { world } }: Phone) => ({ storage: new Map(world.stored), now: world.clock.now() });

async function playUntil(phone: Phone, isDone: () => boolean, seconds: number, beforeMove = () => {}): Promise<void> {
  const { game } = phone;
  const player = new Player();
  do {
    if (phone.seconds > seconds) throw new Error(`No way on from ${game.panels} ${guideStep()}: ${game.texts()}`);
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
  game.resize(720, 1280);
  game.step(0.1);
  return faults;
}

async function playThroughGuide(guideId: number, start: GameOptions): Promise<GameOptions> {
  const phone = await Phone.switchOn(SEED, start);
  const noteStep = () => {
    const step = `${GuideManager.getRunnungGuideId()}/${(GuideManager.getRunningStepIndex() ?? 0) + 1}`;
    if (!sees('PanelGuide/cc_tip')) return;
    leftAt.set(step, stateOf(phone));
    if (!faultsAt.has(step)) faultsAt.set(step, faultsInAllWindows(phone));
  };
  await playUntil(phone, () => GuideManager.isGuideCompleted(guideId), 1200, noteStep);
  await phone.run(THINKING_SECONDS);
  return stateOf(phone);
}

beforeAll(async () => {
  let state = await playThroughGuide(BEFORE_THE_LION, {});
  for (const [guideId, stage] of LATER_GUIDES) state = await playThroughGuide(guideId, { ...state, stage });
}, 300_000);

test.each(STEPS)(
  'at step $step of guide $id, hand and words lie whole on the screen and hide nothing that matters',
  ({ id, step }) => {
    expect(faultsAt.get(`${id}/${step}`)).toEqual([]);
  },
);

test.each(STEPS)('a player who reloads at step $step of guide $id gets into a stage', async ({ id, step }) => {
  const state = leftAt.get(`${id}/${step}`);
  expect(state, 'the step was shown').toBeDefined();

  const phone = await Phone.switchOn(SEED, state);
  const isOnTheRoad = () => isOnTop('PanelGame') && GameController.ins?.MODE === GAME_MODE.MAIN;
  await playUntil(phone, isOnTheRoad, 420);
  expect(phone.game.errors).toEqual([]);
});

test.each([[[1]], [[2]], [[1, 1, 2, 2]], [[3, 3]]])(
  'whoever loses at stages %j has had every lesson by stage 5',
  async defeats => {
    const phone = await Phone.switchOn(SEED);
    const lose = () => {
      const battle = GameController.ins;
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
