import type { Client } from '@libsql/client';
import * as v from 'valibot';
import { type Command, command } from '../command';
import { Refusal } from '../Refusal';
import { Board } from './Board';
import { ARENA, ARENA_ID, guardScore, HIGHEST_STAGE_SCORE, STAGES_ID } from './rules';
import { Snapshot } from './snapshot';

const GUARD_ID = /^guard_([1-9]\d*)$/;
const WIDEST_LIST = 100;
/** Each duel moves two scores, and none is over in less than some seconds. */
const MOVES_A_MINUTE = 12;
/** By all others together: anybody can have as many user ids as he likes. */
const MOVES_OF_A_PLAYER_A_MINUTE = 5;

const Whole = v.pipe(v.string(), v.regex(/^-?\d{1,9}$/), v.transform(Number));
/** A stage's score comes with the fractions of the battle's seconds. */
const Score = v.pipe(v.string(), v.regex(/^\d{1,9}(\.\d{1,20})?$/), v.transform(Number), v.transform(Math.floor));
const Uid = v.pipe(v.string(), v.maxLength(64));
const RankId = v.picklist([ARENA_ID, STAGES_ID]);
const Period = { rankId: RankId, isLast: v.optional(v.boolean(), false) };
const UserInfo = v.object({
  uid: Uid,
  score: Score,
  base64Name: v.pipe(v.string(), v.maxLength(128), v.base64()),
  batchUserData: Snapshot,
});

function refuseUnless(isAllowed: unknown, reason: string): void {
  if (!isAllowed) throw new Refusal(reason);
}

const isDuelResult = (difference: number) => difference >= -ARENA.loseScore && difference <= ARENA.winScore;

function isGuard({ uid, score, base64Name }: v.InferOutput<typeof UserInfo>): boolean {
  const rank = Number(GUARD_ID.exec(uid)?.[1]);
  return rank <= ARENA.guards && score === guardScore(rank) && base64Name === '';
}

/** Counts score changes by user id, and allows `most` of them within the running minute. */
function moveLimit(most: number, now: () => number): (uid: string) => boolean {
  const moves = new Map<string, number>();
  let minute = 0;
  return uid => {
    const current = Math.floor(now() / 60_000);
    if (current !== minute) moves.clear();
    minute = current;
    const count = (moves.get(uid) ?? 0) + 1;
    moves.set(uid, count);
    return count <= most;
  };
}

export function rankCommands(database: Client, now: () => number): Record<string, Command> {
  const board = (rankId: v.InferOutput<typeof RankId>, isLast = false) => new Board(database, rankId, now(), isLast);
  const mayMove = moveLimit(MOVES_A_MINUTE, now);
  const mayBeMoved = moveLimit(MOVES_OF_A_PLAYER_A_MINUTE, now);

  return {
    getRankInfo: command(v.object(Period), async (_caller, { rankId, isLast }) => {
      const asked = board(rankId, isLast);
      return { rankId, isLast, info: { periods: asked.period, userCount: await asked.size() } };
    }),

    getUserInfoByIdInRank: command(v.object({ ...Period, uid: Uid }), async (_caller, { rankId, isLast, uid }) => {
      const userInfo = await board(rankId, isLast).entryOf(uid);
      refuseUnless(userInfo, 'No such entry');
      return { rankId, isLast, userInfo };
    }),

    getUserInfoListByRankId: command(
      v.object({ ...Period, rangeIds: v.pipe(v.array(v.pipe(Whole, v.minValue(1))), v.maxLength(WIDEST_LIST)) }),
      async (_caller, { rankId, isLast, rangeIds }) => {
        if (rangeIds.length === 0) return { rankId, isLast, userInfoList: {} };
        const [first, last] = [Math.min(...rangeIds), Math.max(...rangeIds)];
        refuseUnless(last - first < WIDEST_LIST, 'The ranks lie too far apart');
        const entries = await board(rankId, isLast).entriesBetween(first, last);
        const asked = entries.filter(entry => rangeIds.includes(Number(entry.rank)));
        return { rankId, isLast, userInfoList: Object.fromEntries(asked.map(entry => [entry.rank, entry])) };
      },
    ),

    reportUserInfoInRank: command(
      v.object({ rankId: RankId, userInfo: UserInfo }),
      async (caller, { rankId, userInfo }) => {
        const { uid, score, base64Name, batchUserData } = userInfo;
        const add = () => board(rankId).put(uid, score, base64Name, batchUserData, false);
        if (uid !== caller) {
          refuseUnless(rankId === ARENA_ID && isGuard(userInfo), "Not the caller's entry");
          // A guard that stands already keeps what duels have done to his score.
          await add();
        } else if (rankId === ARENA_ID && score !== 0) {
          refuseUnless(isDuelResult(score - ARENA.baseScore), 'Not the score of a first duel');
          refuseUnless(await add(), 'The entry exists');
        } else {
          refuseUnless(score <= HIGHEST_STAGE_SCORE, 'No such score');
          // A game that hasn't fetched the board commits every win, also that of an early stage played again.
          const best = Number((await board(rankId).entryOf(uid))?.score ?? 0);
          await board(rankId).put(uid, score === 0 ? 0 : Math.max(score, best), base64Name, batchUserData);
        }
        await board(rankId, true).dropEarlierPeriods();
        return { rankId };
      },
    ),

    modifyScoreByArray: command(
      v.object({
        info: v.object({ rankid: v.literal(ARENA_ID), uids: v.strictTuple([Uid]), scores: v.strictTuple([Whole]) }),
      }),
      async (caller, { info: { uids, scores } }) => {
        refuseUnless(isDuelResult(scores[0]), 'More than a duel gives');
        const isOtherPlayer = uids[0] !== caller && !GUARD_ID.test(uids[0]);
        refuseUnless(mayMove(caller) && (!isOtherPlayer || mayBeMoved(uids[0])), 'Too many score changes');
        refuseUnless(await board(ARENA_ID).moveScore(uids[0], scores[0], ARENA.lowestScore), 'No such entry');
        return {};
      },
    ),

    // The score that comes with it means nothing.
    updateRankUserData: command(
      v.object({ rankId: RankId, data: v.object({ dataArray: v.strictTuple([UserInfo]) }) }),
      async (caller, { rankId, data }) => {
        const [{ uid, base64Name, batchUserData }] = data.dataArray;
        refuseUnless(uid === caller, "Not the caller's entry");
        refuseUnless(await board(rankId).replaceSnapshot(uid, base64Name, batchUserData), 'No such entry');
        return { rankId };
      },
    ),
  };
}
