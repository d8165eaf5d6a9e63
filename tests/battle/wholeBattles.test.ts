/*
 * Plays battles from start to end with a simulated player and judges the results: the same seed
 * repeats a battle, early stages are won in a bearable time, and a spread of stages, modes and
 * speeds reaches an end.
 */
import { expect, test } from 'vitest';
import { type BattleOptions, playBattle } from '../../tools/battle/playBattle';

test('the same seed plays the same battle, and another seed a different one', async () => {
  // The wall time differs from run to run and would break the equality, while the seed would make
  // two results differ even if their battles were alike, so both are blanked.
  const play = async (seed: number) => ({ ...(await playBattle({ stage: 22, seed })), wallMs: 0, seed: 0 });
  const first = await play(7);
  expect(await play(8)).not.toEqual(first);
  // Seed 7 is replayed after another battle, so state left behind by a battle would show up here
  // as a difference.
  expect(await play(7)).toEqual(first);
});

test.each([
  { stage: 1, kills: 5, seconds: [25, 55] },
  { stage: 2, kills: 12, seconds: [35, 75] },
  { stage: 3, kills: 12, seconds: [35, 75] },
  { stage: 4, kills: 12, seconds: [45, 90] },
])('nobody dies on stage $stage, which takes about a minute', async ({ stage, kills, seconds: [least, most] }) => {
  // The limits have to hold for three seeds separately, so one lucky battle cannot hide a slow or
  // a lost one.
  for (const seed of [1, 2, 3]) {
    const result = await playBattle({ stage, seed });
    expect(result).toMatchObject({ win: true, kills });
    expect(result.seconds).toBeGreaterThan(least);
    expect(result.seconds).toBeLessThan(most);
  }
});

test.each([
  { mode: 'realm', stage: 4, seconds: [40, 62] },
  { mode: 'arena', stage: 15, seconds: [10, 31] },
  { mode: 'arena', stage: 24, seconds: [10, 31] },
] as const)(
  'the $mode is neither over at once nor drags on, at stage $stage',
  async ({ seconds: [least, most], ...battle }) => {
    const { seconds } = await playBattle({ ...battle, seed: 1 });
    expect(seconds).toBeGreaterThan(least);
    expect(seconds).toBeLessThan(most);
  },
);

// Playing fails when a battle gets stuck or logs an error.
test.each<BattleOptions>([
  { stage: 5, seed: 1 },
  { stage: 7, seed: 2, speed: 2, auto: true },
  { stage: 10, seed: 3, speed: 1.5 },
  { stage: 14, seed: 4, auto: true },
  { stage: 20, seed: 5, speed: 2 },
  { stage: 26, seed: 6 },
  { stage: 50, seed: 7, speed: 2, auto: true },
  { stage: 510, seed: 8, speed: 2 },
  { stage: 2, seed: 1, mode: 'realm' },
  { stage: 30, seed: 2, mode: 'realm', speed: 2, auto: true },
])('stage $stage comes to an end: %j', async options => {
  expect((await playBattle(options)).kills).toBeGreaterThan(4);
});
