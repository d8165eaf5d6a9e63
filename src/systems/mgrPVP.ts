import { GAME_MODE, ITEM_ID } from '@/config/Const';
import { CopManager } from '@/config/CopManager';
import { db } from '@/config/db';
import { MAIN_PAGE } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import type { PvpBaseConfigRow } from '@/config/tables/contests';
import { findIllegalField } from '@/contract/legality';
import { ARENA, GUARD_UID_PREFIX, PVP_RANK_ID, RANK_LIST_LENGTH } from '@/contract/rankings';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Timer } from '@/foundation/Timer';
import { Tools } from '@/foundation/Tools';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { makeGuard } from '@/systems/arena/guards';
import { displayName } from '@/systems/arena/rankEntries';
import { afterCalls } from '@/systems/arena/rankService';
import type { BatchUserData, RankUserItem } from '@/systems/data/RankUserItem';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { canPay, grant, pay } from '@/systems/rules/costs';
import { wholeNumber } from '@/systems/rules/numbers';
import { atOnce, type Reveal } from '@/systems/rules/results';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { mgrClothing } from './mgrClothing';
import { mgrGame } from './mgrGame';
import { mgrGameTimer } from './mgrGameTimer';
import { mgrRank } from './mgrRank';
import { mgrRole } from './mgrRole';

const ARENA_MAP = 'cfg/stages/MapPlayer';
/** The size of a ladder of which the host knows nothing. */
const DEFAULT_LADDER_SIZE = 200;
const OPPONENT_COUNT = 5;
/** How often a duel is sent again whose answer is missing, and by how many seconds the pause grows each time. */
const MOST_REPEATS = 3;
const REPEAT_PAUSE = 5;
const CHALLENGE_EVENT = 72001;

type Done = () => void;

/** The arena: duels against other players' snapshots, on a ladder that guards fill up. */
export class mgrPVP extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrPVP';

  /** Seconds between two refreshes of the opponents. */
  static readonly findCd = 5;
  private static lastFindTime = 0;

  static get baseConfig(): PvpBaseConfigRow {
    return db.get_pvp_base_config_db()[1];
  }

  static override init(): void {
    super.init();
    this.lastFindTime = 0;
  }

  static override saveRecord(): void {
    this.writeRecord({});
  }

  /** The player's snapshot as of now. It is a copy, which later growth leaves alone. */
  static getRankingInfo(): BatchUserData {
    return structuredClone({
      ...mgrRole.getGrowth(),
      power: mgrRole.calcFightPower(mgrRole.getBatchData()),
      clothingIds: mgrClothing.getCurAllPartClothingIds(),
    });
  }

  static getUserName(item: RankUserItem): string {
    return displayName(item);
  }

  static checkRankingInfoLegality(item: RankUserItem): boolean {
    const field = findIllegalField(item, name => db[`get_${name}`]());
    if (field) {
      log.error(`数据非法: ${field}`, item);
      return false;
    }
    const blacklist = CopManager.getArrayValue('rank_black_uids');
    if (item.uid && Array.isArray(blacklist) && blacklist.includes(item.uid)) {
      log.error('黑名单: uid', item);
      return false;
    }
    return true;
  }

  /**
   * Takes the illegal entries out of a ranking's list, and sets the cheats' scores to 0. `done` hears how many those
   * were. An entry that can't be read may be the host's doing, and costs nobody his score.
   */
  static handleIllegalRankInfo(rankId: string, done: (count: number) => void): void {
    const list = mgrRank.getRankInfos(rankId);
    const illegal = list.toReversed().filter(item => !this.checkRankingInfoLegality(item));
    for (const item of illegal) list.splice(list.indexOf(item), 1);

    const cheats = illegal.filter(({ damagedField }) => !damagedField);
    if (cheats.length === 0) done(0);
    const onAnswer = afterCalls(cheats.length, () => done(cheats.length));
    for (const { uid, base64Name, batchUserData } of cheats) {
      mgrRank.commitEntry(rankId, { uid, base64Name, score: '0', batchUserData }, onAnswer);
    }
  }

  /** The guard of a rank. He is made anew each time, since the ladder renumbers the entries that it holds. */
  static randomOneRankItemByRankId(rank: number): RankUserItem {
    return makeGuard(rank, this.baseConfig.rankBaseScore);
  }

  /** Stores the guards with the host while the ladder is short of a full list. */
  static tryUploadAi(): void {
    if (mgrRank.getRankInfos(PVP_RANK_ID).length >= RANK_LIST_LENGTH) return;
    for (const rank of ranksBetween(1, RANK_LIST_LENGTH)) {
      const { score, batchUserData } = this.randomOneRankItemByRankId(rank);
      mgrRank.tryCommitScore(PVP_RANK_ID, `${GUARD_UID_PREFIX}${rank}`, wholeNumber(score), batchUserData);
    }
  }

  /** The top of the ladder, with a guard for each rank that nobody holds. */
  static getRankList(): RankUserItem[] {
    const list = mgrRank.getRankInfos(PVP_RANK_ID);
    const vacant = ranksBetween(1, RANK_LIST_LENGTH).filter(rank => !list.some(item => item.rank === `${rank}`));
    list.push(...vacant.map(rank => this.randomOneRankItemByRankId(rank)));
    list.sort((a, b) => wholeNumber(b.score) - wholeNumber(a.score));
    list.forEach((item, index) => {
      item.rank = `${index + 1}`;
    });
    return list;
  }

  static getRestCanFindTime(): number {
    return this.findCd - mgrGameTimer.secondsFrom(this.lastFindTime);
  }

  /** Draws opponents from the ranks around the player's. Unless forced, too early a call only shows a tip. */
  static findOpponents(bForce: boolean, done: (opponents: RankUserItem[]) => void): void {
    const wait = this.getRestCanFindTime();
    if (!bForce && wait > 0) {
      mgrTip.showMsgTip(`${wait.toFixed(1)}秒后可刷新！`);
      return;
    }
    if (!bForce) this.lastFindTime = mgrGameTimer.getRealWorldTime();

    const ranks = Tools.randomGotArrayDatas(this.getCandidateRanks(), OPPONENT_COUNT);
    log.log('本次随机的对手名次', ranks);
    mgrRank.requestRankList(PVP_RANK_ID, ranks, entries => {
      // His own rank may be out of date: others have moved since.
      const mayFight = (entry: RankUserItem) =>
        entry.uid !== mgrGame.getUserId() && this.checkRankingInfoLegality(entry);
      const opponentAt = (rank: number) =>
        entries[rank] && mayFight(entries[rank]) ? entries[rank] : this.randomOneRankItemByRankId(rank);
      done(ranks.toSorted((a, b) => a - b).map(opponentAt));
    });
  }

  /** Starts a duel. The ticket is spent only once the arena has loaded. */
  static startStage(opponent: RankUserItem, onStarted?: (() => void) | null): void {
    if (!canPay([[ITEM_ID.PVP_CHALLENGE_ITEM, 1]])) {
      mgrTip.showMsgTip('挑战券不足');
      return;
    }
    const { clothingIds, wingId } = opponent.batchUserData;
    const clothes = [
      ...clothingIds.map(clothingId => db.get_from_clothing_db(clothingId, true)?.partSpine),
      wingId ? db.get_from_wing_db(wingId)?.spineUrl : undefined,
    ];
    BattleLoader.load({ mapUrl: ARENA_MAP, clothes }, stageMapJson => {
      onStarted?.();
      this.useChallengeCount();
      ViewManager.closeAllPanels();
      ViewManager.openPanel(Panels.PanelGame, {
        stageMapJson,
        stageId: 1,
        gameMode: GAME_MODE.PVP,
        oppoRankUserItem: opponent,
      });
    });
  }

  static useChallengeCount(): void {
    pay([[ITEM_ID.PVP_CHALLENGE_ITEM, 1]]);
    StatisticalManager.commonEvent(CHALLENGE_EVENT);
  }

  /** Settles a duel. The result screen doesn't wait for the host to move the scores. */
  static endGamePVP(bWin: boolean, opponent: RankUserItem, reveal: Reveal = atOnce): void {
    const { winScore, loseScore, winRewards, loseRewards } = this.baseConfig;
    // His place depends on both scores, so he asks for it when both have been moved.
    const onMoved = afterCalls(opponent.uid ? 2 : 1, refreshOwnScore);
    this.addRankingScore(bWin ? winScore : -loseScore, mgrGame.getUserId(), onMoved);
    if (opponent.uid) this.addRankingScore(bWin ? -loseScore : winScore, opponent.uid, onMoved);
    this.saveRecord();

    const accumulateDropItems = grant(bWin ? winRewards : loseRewards);
    const context = { accumulateDropItems, bWin, oppoRankUserItem: opponent };
    reveal(() => ViewManager.openPanel(Panels.PanelPvpSettlement, context)?.onClose(returnToArena));
  }

  /** Moves a score on the ladder. `done` comes whether or not the host does so; by default his own is then fetched. */
  static addRankingScore(delta: number, uid: string, done?: Done): void {
    if (uid === mgrGame.getUserId()) {
      this.addOwnScore(delta, done ?? refreshOwnScore, mgrRank.getCurSelfInfo(PVP_RANK_ID));
      return;
    }
    mgrRank.requestUserEntry(PVP_RANK_ID, uid, false, entry => {
      const change = entry ? scoreChange(entry, delta) : 0;
      if (change === 0) done?.();
      else mgrRank.modifyScoreByArrayInRank(PVP_RANK_ID, uid, change, () => done?.());
    });
  }

  /**
   * Counts a duel for the player. Where the answer is missing, his entry tells: if that is still as `before`, the duel is
   * sent again. If none is found, the day may have turned and taken it along, and a first one is tried: the ladder
   * refuses that where he has an entry.
   */
  private static addOwnScore(delta: number, done: Done, entry?: RankUserItem, before = entry, repeats = 0): void {
    const uid = mgrGame.getUserId();
    const batchUserData = this.getRankingInfo();
    const change = entry ? scoreChange(entry, delta) : this.baseConfig.rankBaseScore + delta;
    const score = `${wholeNumber(entry?.score ?? '') + change}`;
    const onFound = (found?: RankUserItem) => {
      if (found) mgrRank.setCurSelfInfo(PVP_RANK_ID, found);
      if (found && (before ? found.score !== before.score : found.score === score)) done();
      else this.addOwnScore(delta, done, found, found ?? before, repeats + 1);
    };
    const moved = { uid, base64Name: '', rank: '', ...entry, score, batchUserData };
    const onSettled = (isMoved: boolean) => {
      // The day may have turned meanwhile.
      if (isMoved && mgrRank.getCurSelfInfo(PVP_RANK_ID) === before) mgrRank.setCurSelfInfo(PVP_RANK_ID, moved);
      if (isMoved || repeats === MOST_REPEATS) done();
      else Timer.callLater(REPEAT_PAUSE * repeats, () => mgrRank.requestUserEntry(PVP_RANK_ID, uid, false, onFound));
    };
    if (!entry) mgrRank.tryCommitScore(PVP_RANK_ID, uid, change, batchUserData, onSettled);
    else if (change === 0) done();
    else {
      mgrRank.modifyScoreByArrayInRank(PVP_RANK_ID, uid, change, onSettled);
      mgrRank.updateRankUserData(PVP_RANK_ID, uid, batchUserData);
    }
  }

  /** A player who isn't on the ladder yet looks up from its foot. */
  private static getCandidateRanks(): number[] {
    const known = Math.max(mgrRank.getRankInfos(PVP_RANK_ID).length, mgrRank.getRankUserNum(PVP_RANK_ID));
    const total = known || DEFAULT_LADDER_SIZE;
    const ownRank = wholeNumber(mgrRank.getCurSelfInfo(PVP_RANK_ID)?.rank ?? '') || total;
    const [better, worse] = this.baseConfig.findRange;
    return ranksBetween(Math.max(1, ownRank - better), Math.min(total, ownRank + worse)).filter(
      rank => rank !== ownRank,
    );
  }
}

function ranksBetween(first: number, last: number): number[] {
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}

function scoreChange({ score }: RankUserItem, delta: number): number {
  const old = wholeNumber(score);
  return Math.max(ARENA.lowestScore, old + delta) - old;
}

/** A new list may come with the score, and is swept like any other before it is shown. */
function refreshOwnScore(): void {
  const announce = () => MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_MY_RANK_SCORE);
  mgrRank.tryUpdateMyPvpScore(() => mgrPVP.handleIllegalRankInfo(PVP_RANK_ID, announce));
}

function returnToArena(): void {
  ViewManager.closePanel(Panels.PanelGame);
  ViewManager.openPanel(Panels.PanelMain, { mianPage: MAIN_PAGE.CAMP });
  ViewManager.openPanel(Panels.PanelPvp);
}
