/*
 * Measures how reading a ranking slows as it grows, by timing the same reads on a board in memory
 * with 1,000 and with 100,000 players.
 */
import { PVP_RANK_ID } from '@/contract/rankings';
import { openDatabase } from '../../server/database';
import { Board } from '../../server/ranks/Board';
import type { Measure } from './main';

const ROUNDS = 200;

/** Milliseconds for a top-50 list and one player's own rank. */
async function timeWith(players: number): Promise<number> {
  const board = new Board(await openDatabase(':memory:'), PVP_RANK_ID, Date.now());
  const snapshot = { level: 40, power: 90_000, haveFashionIds: Array(30).fill('fashion-traveller-weapon') };
  // The scores run from 975 to 1050 in steps of 5, so 1,000 players share 16 values and ties
  // abound.
  for (let player = 0; player < players; player++) {
    // A day's five duels leave everybody close to the base score.
    await board.put(`p${player}`, 975 + 5 * ((player * 7) % 16), '', snapshot);
  }
  const started = performance.now();
  // The factor scatters the lookups: of 1,000 players, rounds 0, 1 and 2 ask for p0, p919 and
  // p838.
  for (let round = 0; round < ROUNDS; round++) {
    await board.entriesBetween(1, 50);
    await board.entryOf(`p${(round * 7919) % players}`);
  }
  return (performance.now() - started) / ROUNDS;
}

export default async (): Promise<Measure[]> => {
  const few = await timeWith(1000);
  const many = await timeWith(100_000);
  return [
    { name: 'ranks', figure: many / few, unit: 'times, 100,000 players against 1,000' },
    { name: 'ranks-ms', figure: many, unit: 'ms' },
  ];
};
