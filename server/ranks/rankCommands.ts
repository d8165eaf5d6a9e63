/*
 * Answers the game's requests to read and change the ranking boards. A request passes its schema
 * first, and then a `Board` for the running or the last period does the reading or writing. The
 * scores are the client's own word, so the commands bound them: by what a duel can give, by the
 * stages that exist and by the moves allowed in a minute. A snapshot goes through `admit` before
 * it is stored, and a player's own entry claims its room before the write.
 */
import * as v from 'valibot';
import {
  ARENA,
  GUARD_UID_PREFIX,
  guardScore,
  LONGEST_BASE64_NAME,
  PVP_RANK_ID,
  RANK_LIST_LENGTH,
  SCORE_PER_STAGE,
} from '@/contract/rankings';
import { hasRow } from '@/contract/tables';
import { type Command, command } from '../command';
import { Allowance } from '../limits/Allowance';
import { refuseUnless } from '../Refusal';
import type { Setup } from '../Setup';
import { admit } from './admit';
import { Board } from './Board';
import { RANK_IDS, type RankId, secondsLeft } from './periods';

/**
 * Bounds the number of ranks in a request as well as their span, since the board reads the whole
 * span.
 */
const WIDEST_LIST = 2 * RANK_LIST_LENGTH;
/** Twice the entry of a hero who owns everything. */
const ENTRY_BODY = 8500;
const MINUTE_MS = 60_000;
/** Each duel moves two scores, and none is over in less than some seconds. */
const MOVES_A_MINUTE = 12;
/** Of a player or a guard, by all others together: anybody can have many user ids. */
const MOVES_OF_AN_ENTRY_A_MINUTE = 5;

/**
 * The sign is allowed because a lost duel moves a score down. Nine digits stay exact as a number.
 */
const Whole = v.pipe(v.string(), v.regex(/^-?\d{1,9}$/), v.transform(Number));
/** A stage's score comes with the fractions of the battle's seconds. */
const Score = v.pipe(v.string(), v.regex(/^\d{1,9}(\.\d{1,20})?$/), v.transform(Number), v.transform(Math.floor));
const Uid = v.pipe(v.string(), v.maxLength(64));
const Ranking = v.picklist(RANK_IDS);
const Period = { rankId: Ranking, isLast: v.optional(v.boolean(), false) };
const UserInfo = v.object({
  uid: Uid,
  score: Score,
  base64Name: v.pipe(v.string(), v.maxLength(LONGEST_BASE64_NAME), v.base64()),
  batchUserData: v.unknown(),
});
type UserInfo = v.InferOutput<typeof UserInfo>;

const isDuelResult = (difference: number) => difference >= -ARENA.loseScore && difference <= ARENA.winScore;

/**
 * The uid is built again from the parsed rank and compared whole. So a guard "07" fails, as 7
 * gives another uid, and one without digits fails as NaN.
 */
function isNewGuard({ uid, score, base64Name }: UserInfo): boolean {
  const rank = Number.parseInt(uid.slice(GUARD_UID_PREFIX.length), 10);
  const isOnList = uid === `${GUARD_UID_PREFIX}${rank}` && rank >= 1 && rank <= RANK_LIST_LENGTH;
  return isOnList && score === guardScore(rank, ARENA.baseScore) && base64Name === '';
}

export function rankCommands(setup: Setup): Record<string, Command> {
  const { database, tables, now } = setup;
  // Made anew for each request: a `Board` fixes its period and its time when constructed, and a
  // kept one would go on writing to a period that is over.
  const board = (rankId: RankId, isLast = false) => new Board(database, rankId, now(), isLast);
  const movesBy = new Allowance(MOVES_A_MINUTE, MINUTE_MS, now);
  const movesOf = new Allowance(MOVES_OF_AN_ENTRY_A_MINUTE, MINUTE_MS, now);

  function snapshotOf({ uid, batchUserData }: UserInfo) {
    const snapshot = admit(uid, batchUserData, setup);
    refuseUnless(snapshot, 'The game would not show this entry');
    return { snapshot, bytes: JSON.stringify(snapshot).length };
  }

  return {
    getRankInfo: command(v.object(Period), async (_caller, { rankId, isLast }) => {
      const asked = board(rankId, isLast);
      const info = { periods: asked.period, userCount: await asked.size() };
      return { rankId, isLast, info: isLast ? info : { ...info, secondsLeft: secondsLeft(rankId, now()) } };
    }),

    getUserInfoByIdInRank: command(v.object({ ...Period, uid: Uid }), async (_caller, { rankId, isLast, uid }) => {
      const userInfo = await board(rankId, isLast).entryOf(uid);
      refuseUnless(userInfo, 'No such entry');
      return { rankId, isLast, userInfo };
    }),

    getUserInfoListByRankId: command(
      v.object({ ...Period, rangeIds: v.pipe(v.array(v.pipe(Whole, v.minValue(1))), v.maxLength(WIDEST_LIST)) }),
      async (_caller, { rankId, isLast, rangeIds }) => {
        // Without ranks, `Math.min` would give Infinity, which `BigInt` in the board's query can't
        // take.
        if (rangeIds.length === 0) return { rankId, isLast, userInfoList: {} };
        const [first, last] = [Math.min(...rangeIds), Math.max(...rangeIds)];
        refuseUnless(last - first < WIDEST_LIST, 'The ranks lie too far apart');
        const entries = await board(rankId, isLast).entriesBetween(first, last);
        // The board returns the whole span: for ranks 3 and 9 it reads seven entries, and two of
        // them stay. A rank that nobody holds is missing from the answer.
        const asked = entries.filter(entry => rangeIds.includes(Number(entry.rank)));
        return { rankId, isLast, userInfoList: Object.fromEntries(asked.map(entry => [entry.rank, entry])) };
      },
    ),

    reportUserInfoInRank: command(
      v.object({ rankId: Ranking, userInfo: UserInfo }),
      async (caller, { rankId, userInfo }) => {
        const { uid, score, base64Name } = userInfo;
        const { snapshot, bytes } = snapshotOf(userInfo);
        const asked = board(rankId);
        if (uid !== caller.uid) {
          refuseUnless(rankId === PVP_RANK_ID && isNewGuard(userInfo), "Not the caller's entry");
          // A guard that stands already keeps what duels have done to his score.
          await asked.put(uid, score, base64Name, snapshot, false);
        } else if (rankId === PVP_RANK_ID) {
          refuseUnless(isDuelResult(score - ARENA.baseScore), 'Not the score of a first duel');
          caller.claimRoom(bytes);
          // `put` changes nothing where an entry exists and returns false, so nobody gets back to
          // a first duel's score by reporting again.
          refuseUnless(await asked.put(uid, score, base64Name, snapshot, false), 'The entry exists');
        } else {
          refuseUnless(hasRow(tables('stage_db'), Math.floor(score / SCORE_PER_STAGE)), 'No such stage');
          // Read before the write, which needs the old score for the maximum and the old size for
          // the claim. Both are undefined for a first entry.
          const known = await asked.peek(uid);
          caller.claimRoom(bytes, known?.bytes);
          // A game that hasn't fetched the board commits every win, also that of an early stage played again.
          await asked.put(uid, Math.max(score, known?.score ?? 0), base64Name, snapshot);
        }
        return { rankId };
      },
      ENTRY_BODY,
    ),

    modifyScoreByArray: command(
      v.object({
        info: v.object({ rankid: v.literal(PVP_RANK_ID), uids: v.strictTuple([Uid]), scores: v.strictTuple([Whole]) }),
      }),
      async (caller, { info }) => {
        const [[uid], [difference]] = [info.uids, info.scores];
        refuseUnless(isDuelResult(difference), 'More than a duel gives');
        // A caller who has no moves left is refused before the other entry's allowance is asked.
        // Moves of his own entry count against his allowance alone.
        refuseUnless(movesBy.take(caller.uid) && (uid === caller.uid || movesOf.take(uid)), 'Too many score changes');
        // The sum and its lower limit are worked out within one UPDATE, so two duels that end
        // together both count.
        refuseUnless(await board(PVP_RANK_ID).moveScore(uid, difference, ARENA.lowestScore), 'No such entry');
        return {};
      },
    ),

    // The score that comes with it means nothing.
    updateRankUserData: command(
      v.object({ rankId: Ranking, data: v.object({ dataArray: v.strictTuple([UserInfo]) }) }),
      async (caller, { rankId, data }) => {
        const [userInfo] = data.dataArray;
        refuseUnless(userInfo.uid === caller.uid, "Not the caller's entry");
        const { snapshot, bytes } = snapshotOf(userInfo);
        const asked = board(rankId);
        const known = await asked.peek(caller.uid);
        refuseUnless(known, 'No such entry');
        caller.claimRoom(bytes, known.bytes);
        // Score and time of reaching it stay as they are, so the entry keeps its rank.
        await asked.replaceSnapshot(caller.uid, userInfo.base64Name, snapshot);
        return { rankId };
      },
      ENTRY_BODY,
    ),
  };
}
