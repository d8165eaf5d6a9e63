import { setImmediate } from 'node:timers/promises';
import { isDeepStrictEqual } from 'node:util';
import { RANK_LIST_LENGTH } from '@/contract/rankings';
import { Players } from './Players';
import { admit } from './ranks/admit';
import { Board } from './ranks/Board';
import { RANK_IDS } from './ranks/periods';
import type { Setup } from './Setup';

/** Requests are answered between two slices of this many rows. */
const SLICE = 100;
/** The list, and those who may soon rise into it. */
const SWEPT_RANKS = 4 * RANK_LIST_LENGTH;

/** Clears away what nobody needs any more: entries that the game would hide, past periods, and expired players. */
export async function tidyUp(setup: Setup): Promise<void> {
  const { database, now } = setup;
  for (const rankId of RANK_IDS) await sweep(new Board(database, rankId, now()), setup);
  for (const rankId of RANK_IDS) {
    const last = new Board(database, rankId, now(), true);
    await sweep(last, setup);
    while (await last.dropEarlierEntries(SLICE)) await setImmediate();
  }
  const players = new Players(database, now);
  while (await players.dropExpired(SLICE)) await setImmediate();
}

/** Holds the top of a board to today's rule: tables, blacklist and service may have changed since an entry came. */
async function sweep(board: Board, setup: Setup): Promise<void> {
  for (let rank = 1; rank <= SWEPT_RANKS; await setImmediate()) {
    const [entry] = await board.entriesBetween(rank, rank);
    if (!entry) return;
    const { uid, base64Name, batchUserData } = entry;
    const snapshot = admit(uid, batchUserData, setup);
    // One whose user id is damaged isn't found, and stays.
    if (!snapshot && (await board.remove(uid))) continue;
    if (snapshot && !isDeepStrictEqual(snapshot, batchUserData)) await board.replaceSnapshot(uid, base64Name, snapshot);
    rank += 1;
  }
}
