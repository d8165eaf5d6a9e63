import * as v from 'valibot';
import { db } from '@/config/db';
import { LONGEST_BASE64_NAME, PVP_RANK_ID, RANK_LIST_LENGTH } from '@/contract/rankings';
import { count, finite } from '@/contract/shapes';
import { world } from '@/engine/world';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Base64 } from '@/foundation/record/Base64';
import type { HostData } from '@/platform/bridge/SdkLink';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { readRankEntries, readRankEntry } from '@/systems/arena/rankEntries';
import { afterCalls, askRankService, type OnAnswer } from '@/systems/arena/rankService';
import type { BatchUserData, RankUserItem } from '@/systems/data/RankUserItem';
import { REASON } from '@/systems/data/REASON';
import { dropDamaged } from '@/systems/data/schemas';
import { grant } from '@/systems/rules/costs';
import { nextMidnight } from '@/systems/rules/days';
import { wholeNumber } from '@/systems/rules/numbers';
import { mgrTip } from '@/ui/tips/mgrTip';
import { mgrGame } from './mgrGame';
import { mgrGameTimer } from './mgrGameTimer';

const periodIdSchema = v.union([v.pipe(v.string(), v.nonEmpty()), finite]);
const periodSchema = v.object({
  periods: v.fallback(v.optional(periodIdSchema), undefined),
  userCount: v.fallback(v.pipe(v.unknown(), v.transform(Number), count), 0),
  secondsLeft: v.fallback(v.optional(count), undefined),
});

type PeriodId = v.InferOutput<typeof periodIdSchema>;
type ByRanking<Value> = Partial<Record<string, Value>>;
type Done = () => void;
/** Hears whether the host has accepted the change. */
type OnSettled = (isAccepted: boolean) => void;

/** What the host has told of one period of one ranking. */
interface Period {
  list?: RankUserItem[];
  /** Whether the last request for the list was answered. */
  bListed?: boolean;
  own?: RankUserItem;
  userCount?: number;
  id?: PeriodId;
  /** When it ends, on the corrected clock. */
  endTime?: number;
}

interface RankRecord {
  /** The periods whose reward has been claimed. */
  obtainedPeriods: ByRanking<PeriodId[]>;
  historyMaxScore: ByRanking<unknown>;
}

const newRecord = (): RankRecord => ({ obtainedPeriods: {}, historyMaxScore: {} });

/** Talks to the host's rank service and keeps its answers, for the running period and the last. */
export class mgrRank extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrRank';

  private static saved = newRecord();
  private static currentPeriods: ByRanking<Period> = {};
  private static lastPeriods: ByRanking<Period> = {};
  /** When the periods that were fetched together are out of date, on the corrected clock. */
  private static turnTimes: ByRanking<number> = {};

  static override init(): void {
    super.init();
    this.currentPeriods = {};
    this.lastPeriods = {};
    this.turnTimes = {};
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    dropDamaged(this.saved.obtainedPeriods, v.array(periodIdSchema));
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  /** The stored list itself, in the order of its ranks: the arena changes it in place. */
  static getRankInfos(rankId: string, bLast = false): RankUserItem[] {
    return this.period(rankId, bLast).list ?? [];
  }

  /** False while the host is silent or refuses: the list is then an old one, or none. */
  static isListed(rankId: string): boolean {
    return this.period(rankId).bListed === true;
  }

  static getCurSelfInfo(rankId: string): RankUserItem | undefined {
    return this.period(rankId).own;
  }

  /** The rank is empty until the host tells it. */
  static setCurSelfInfo(rankId: string, own: RankUserItem): void {
    this.period(rankId).own = own;
  }

  static getRankUserNum(rankId: string): number {
    return this.period(rankId).userCount ?? 0;
  }

  /** Seconds until the running period ends, by the host's calendar. Not every host tells. */
  static getRestPeriodTime(rankId: string): number | undefined {
    const { endTime } = this.period(rankId);
    return endTime === undefined ? undefined : Math.max(0, endTime - mgrGameTimer.getRealWorldTime());
  }

  /** Whether a new period may have begun since both were fetched. */
  static isOutdated(rankId: string): boolean {
    return mgrGameTimer.getRealWorldTime() >= (this.turnTimes[rankId] ?? Infinity);
  }

  /** Fetches both periods of a ranking. `done` comes whether or not the host had answers. */
  static requestCompletedRankInfos(rankId: string, done?: Done): void {
    const start = world.clock.now();
    const onPeriod = afterCalls(2, () => {
      const took = (world.clock.now() - start) / 1000;
      // The host may have set the clock right meanwhile.
      const time = mgrGameTimer.getRealWorldTime();
      const midnight = nextMidnight(time - took);
      this.turnTimes[rankId] = Math.min(midnight, this.period(rankId).endTime ?? midnight);
      // Answers from both sides of midnight may be of different days. On a slow line the clock is behind too.
      if (time + took >= midnight) this.period(rankId, true).own = undefined;
      done?.();
    });
    this.requestCurrentRank(rankId, false, onPeriod);
    this.requestCurrentRank(rankId, true, onPeriod);
  }

  static requestCurrentRank(rankId: string, bLast: boolean, done?: Done): void {
    const period = this.period(rankId, bLast);
    const { own, id } = period;
    const isOutdated = this.isOutdated(rankId);
    // The two belong together: an entry that meets the id of another period would be paid a second time.
    Object.assign(period, { own: undefined, id: undefined });
    const onAnswer = afterCalls(3, () => {
      // Only a new period takes the player off a board, and no lost answer.
      const hasTurned = isOutdated || (period.id ?? id) !== id;
      if (!hasTurned && !period.own) Object.assign(period, { own, id });
      done?.();
    });
    this.refreshOwnEntry(rankId, bLast, onAnswer);
    this.refreshPeriodInfo(rankId, bLast, onAnswer);
    this.refreshList(rankId, bLast, onAnswer);
  }

  /** Fetches the entries of some ranks, by rank, without storing them. */
  static requestRankList(
    rankId: string,
    ranks: readonly number[],
    done: (entries: Record<string, RankUserItem>) => void,
  ): void {
    askRankService(
      callback => SdkBridgeTavoSDKV7.getRankRangeListByRangeIds(rankId, ranks, null, false, callback),
      answer => done(readRankEntries(answer?.userInfoList)),
    );
  }

  /** Fetches one player's entry without storing it. `done` also gets the whole answer. */
  static requestUserEntry(
    rankId: string,
    uid: string,
    bLast: boolean,
    done: (entry: RankUserItem | undefined, answer?: HostData) => void,
  ): void {
    askRankService(
      callback => SdkBridgeTavoSDKV7.getUserRankInfo(rankId, uid, null, bLast, callback),
      answer => done(readRankEntry(answer?.userInfo), answer),
    );
  }

  /** Fetches the player's arena entry, and the list too when he is in it. */
  static tryUpdateMyPvpScore(done?: Done): void {
    this.refreshOwnEntry(PVP_RANK_ID, false, () => {
      const own = this.getCurSelfInfo(PVP_RANK_ID);
      if (own && wholeNumber(own.rank) <= RANK_LIST_LENGTH) this.refreshList(PVP_RANK_ID, false, done);
      else done?.();
    });
  }

  /** Commits a score, the player's own when `uid` is empty. */
  static tryCommitScore(rankId: string, uid: string, score: number, snapshot: BatchUserData, done?: OnSettled): void {
    const ownUid = mgrGame.getUserId();
    const base64Name = !uid || uid === ownUid ? ownName() : '';
    this.commitEntry(rankId, { uid: uid || ownUid, base64Name, score: `${score}`, batchUserData: snapshot }, accepted =>
      done?.(accepted !== undefined),
    );
  }

  static commitEntry(rankId: string, entry: Omit<RankUserItem, 'rank'>, onAnswer: OnAnswer): void {
    askRankService(callback => SdkBridgeTavoSDKV7.reportUserRankInfo(rankId, entry, null, callback), onAnswer);
  }

  /** Moves a score by a difference. */
  static modifyScoreByArrayInRank(rankId: string, uid: string, delta: number, done?: OnSettled): void {
    askRankService(
      callback => SdkBridgeTavoSDKV7.modifyScoreByArrayInRank(rankId, uid, delta, null, callback),
      accepted => done?.(accepted !== undefined),
    );
  }

  /** Replaces the snapshot of the player's entry. The host ignores the score that goes with it. */
  static updateRankUserData(rankId: string, uid: string, snapshot: BatchUserData, done?: Done): void {
    const entry = { uid, score: '0', batchUserData: snapshot, base64Name: ownName() };
    askRankService(
      callback => SdkBridgeTavoSDKV7.updateRankUserData(rankId, [uid], [entry], null, callback),
      () => done?.(),
    );
  }

  /** Pays the reward for the player's rank in the last period, once. */
  static tryObtainReward(rankId: string): boolean {
    const { own, id } = this.period(rankId, true);
    const obtained = this.saved.obtainedPeriods[rankId] ?? [];
    if (!own || id === undefined || obtained.some(claimed => `${claimed}` === `${id}`)) return false;
    const rank = wholeNumber(own.rank);
    const rows = Object.values(db.getMap_from_rank_reward_db(rankId) ?? {});
    const row = rows.findLast(({ rankRange: [first, last] }) => first <= rank && rank <= last);
    if (!row) return false;

    mgrTip.addGotItemTips(grant(row.rewards, REASON.RANK_REWARD));
    this.saved.obtainedPeriods[rankId] = [...obtained, id];
    this.saveRecord();
    return true;
  }

  private static period(rankId: string, bLast = false): Period {
    const periods = bLast ? this.lastPeriods : this.currentPeriods;
    periods[rankId] ??= {};
    return periods[rankId];
  }

  private static refreshOwnEntry(rankId: string, bLast: boolean, done: Done): void {
    this.requestUserEntry(rankId, mgrGame.getUserId(), bLast, (entry, answer) => {
      if (entry) {
        this.period(rankId, bLast).own = entry;
        MsgHandler.sendMsg(MESSAGE.MSG_RANK_USER_REFRESH, answer);
      }
      done();
    });
  }

  private static refreshList(rankId: string, bLast: boolean, done?: Done): void {
    askRankService(
      callback => SdkBridgeTavoSDKV7.getRankRangeList(rankId, 1, RANK_LIST_LENGTH, null, bLast, callback),
      answer => {
        this.period(rankId, bLast).bListed = answer !== undefined;
        if (answer) {
          const entries = Object.values(readRankEntries(answer.userInfoList));
          this.period(rankId, bLast).list = entries.sort((a, b) => wholeNumber(a.rank) - wholeNumber(b.rank));
          MsgHandler.sendMsg(MESSAGE.MSG_RANK_LIST_REFRESH);
        }
        done?.();
      },
    );
  }

  private static refreshPeriodInfo(rankId: string, bLast: boolean, done: Done): void {
    askRankService(
      callback => SdkBridgeTavoSDKV7.getRankInfo(rankId, null, bLast, callback),
      answer => {
        const info = v.safeParse(periodSchema, answer?.info);
        if (info.success) {
          const period = this.period(rankId, bLast);
          period.id = info.output.periods;
          period.userCount = info.output.userCount;
          const { secondsLeft } = info.output;
          period.endTime = secondsLeft === undefined ? undefined : mgrGameTimer.getRealWorldTime() + secondsLeft;
        }
        done();
      },
    );
  }
}

/** As many whole characters of the player's name as an entry has room for. */
function ownName(): string {
  const characters = [...mgrGame.nickName].slice(0, LONGEST_BASE64_NAME);
  while (Base64.encode(characters.join('')).length > LONGEST_BASE64_NAME) characters.pop();
  return Base64.encode(characters.join(''));
}
