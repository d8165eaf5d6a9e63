/*
 * Plays whole sessions without a screen and judges them by the diary, the logged errors and the
 * dead end. Seeds are fixed, so the random choices of a run can be repeated.
 */
import { expect, test } from 'vitest';
import { GAME_MODE } from '@/config/Const';
import { GUIDE_ID } from '@/config/ids/guides';
import { guidesBefore } from '../headless/guidesBefore';
import { Session } from './Session';

/**
 * In milliseconds of real time: three minutes for up to 30 minutes of play.
 */
const SLOW = 180_000;

test('a new player is taught in the planned order, and nothing beats him before the lion', {
  timeout: SLOW,
}, async () => {
  // Restlessness multiplies the chance of a reload, so 0 rules reloads out and no guide is cut
  // short by one.
  const { diary, errors, deadEnd } = await Session.play({ seed: 1, minutes: 12, restlessness: 0 });

  expect({ errors, deadEnd }).toEqual({ errors: [], deadEnd: undefined });
  const planned = guidesBefore(GUIDE_ID.GEMSTONES);
  // He may have gone on to later guides, so just the beginning is compared.
  expect(diary.lessons.slice(0, planned.length)).toEqual(planned);
  const road = diary.battles.filter(({ mode }) => mode === GAME_MODE.MAIN).slice(0, 4);
  // A lost battle turns into `false`, so one comparison checks order and victory: a defeat at
  // stage 2 would give 1, false and so on.
  expect(road.map(({ stage, isWon }) => isWon && stage)).toEqual([1, 2, 3, 4]);
});

test('who takes what comes first, and goes back only when told, still wins half of his first battles', {
  timeout: SLOW,
}, async () => {
  const { diary } = await Session.play({ seed: 1, minutes: 30, player: 'newcomer' });

  const outcomes = diary.battles.filter(({ mode }) => mode === GAME_MODE.MAIN).map(({ isWon }) => (isWon ? '+' : '-'));
  // Exactly half is not enough: 5 wins in 10 battles fail, 6 pass.
  expect(outcomes.filter(outcome => outcome === '+').length).toBeGreaterThan(outcomes.length / 2);
  expect(outcomes.join('')).not.toContain('-'.repeat(5));
});

test.each([
  ['a player who keeps reloading', { restlessness: 8 }],
  ['a monkey', { monkey: true }],
])('%s meets no error and always has a way on', { timeout: SLOW }, async (_, manner) => {
  // Restlessness 8 raises the chance of a reload after a battle from 0.06 to 0.48.
  const { diary, errors, deadEnd } = await Session.play({ seed: 2, minutes: 12, ...manner });

  expect({ errors, deadEnd }).toEqual({ errors: [], deadEnd: undefined });
  expect(diary.battles.length).toBeGreaterThan(2);
});
