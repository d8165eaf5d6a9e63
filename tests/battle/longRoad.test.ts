// Holds the monsters' curves against the hero whom an hour a day grows. Whole lives are `npm run play`'s.
import { expect, test } from 'vitest';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import stage_db from '../../content/tables/stage_db';
import { type BattleMode, OPENERS } from '../../tools/battle/openBattle';
import { enterBattle, fight, startPlannedGame } from '../../tools/battle/playBattle';
import { SimplePlayer } from '../../tools/battle/SimplePlayer';

/**
 * heroStage sets how far the hero has grown, apart from the stage that he fights on. prepare runs
 * once the game has started but before the battle opens, so it can set what the opener of the mode
 * needs.
 */
async function play(mode: BattleMode, stage: number, seed: number, heroStage = stage, prepare = () => {}) {
  const game = await startPlannedGame(stage, seed, heroStage);
  prepare();
  const battle = await enterBattle(game, () => OPENERS[mode](stage));
  fight(game, battle, new SimplePlayer(battle));
  return { isWon: battle.bWin, seconds: battle._curTime_ };
}

/** He loses every other try at his newest stage, so it may take him a few. */
async function secondsToWin(stage: number): Promise<number> {
  // The attempt shifts the seed too, so stage 66 is tried with seeds 67 to 78 and no two tries are
  // the same fight.
  for (let attempt = 1; attempt <= 12; attempt++) {
    const { isWon, seconds } = await play('main', stage, stage + attempt);
    if (isWon) return seconds;
  }
  // Infinity is below no limit, so twelve losses fail the caller's check without an assertion of
  // their own.
  return Infinity;
}

test.each([
  { stage: 66, most: 90 },
  { stage: 150, most: 120 },
  { stage: 256, most: 90 },
  { stage: 374, most: 90 },
  { stage: 510, most: 120 },
])('stage $stage is won within $most s, but not by who has come a tenth less far', async ({ stage, most }) => {
  expect(await secondsToWin(stage)).toBeLessThan(most);
  // For stage 66 the hero is grown for 0.9 * 66 = 59.4, rounded to 59, and has to lose with one
  // fixed seed.
  expect(await play('main', stage, 1, Math.round(0.9 * stage))).toMatchObject({ isWon: false });
});

test('he wins most realms, some of each kind and on each stretch, and each within 90 s', async () => {
  const realms = [];
  for (const stageId of [35, 105, 255, 375, 495]) {
    for (const [templateId, , factor] of stage_db[stageId].templateWeights) {
      // The start time is read when the realm is opened, since the clock belongs to the game that
      // play has just started.
      const open = () => {
        const startTime = mgrGameTimer.getRealWorldTime();
        mgrSecretRealm.curSecretRealmInfo = { templateId, stageId, factor, startTime };
      };
      realms.push({ stageId, templateId, ...(await play('realm', stageId, stageId + templateId, stageId + 1, open)) });
    }
  }

  const won = realms.filter(({ isWon }) => isWon);
  expect(won.length / realms.length).toBeGreaterThan(0.5);
  // More than half could be won while one stretch or one kind is hopeless, so each of the five
  // stages and four templates needs a win of its own.
  expect(new Set(won.map(({ stageId }) => stageId)).size).toBe(5);
  expect(new Set(won.map(({ templateId }) => templateId)).size).toBe(4);
  expect(won.filter(({ seconds }) => seconds > 90)).toEqual([]);
});
