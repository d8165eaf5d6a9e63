/*
 * Turns ranking requests into bridge messages, one path and one payload at a time. The requests
 * that accept a callback pass through ask, which registers it with SdkLink and sends the value it
 * gets back in place of the caller's own userData. getRankListSdk and saveRankData take no
 * callback and go around ask. No state is held here.
 */
import { SdkLink, type SerialCallback, send } from '../bridge/SdkLink';

type RankId = string | number;
type UserData = string | null;
type Callback = SerialCallback | undefined;

/**
 * The registered value is written last, so it would replace a userData field already present in
 * data. Registration runs while the payload is built, and so before send is called.
 */
function ask(path: string, data: object, userData: UserData, callback: Callback): void {
  send(path, { ...data, userData: SdkLink.registerSerialCallback(userData, callback) });
}

/** The host's rankings. `isLast` asks for the period before the running one. */
export const rankCommands = {
  getUserRankInfo: (rankId: RankId, uid: string, userData: UserData = null, isLast = false, callback?: Callback) =>
    ask('/c/getUserInfoByIdInRank', { uid, rankId, isLast }, userData, callback),

  getRankRangeList(
    rankId: RankId,
    from: number,
    to: number,
    userData: UserData = null,
    isLast = false,
    callback?: Callback,
  ) {
    // Both ends count and may come in either order: from 5 to 3 gives a length of 3 and the ranks
    // 3, 4 and 5. Equal ends give one rank.
    const ranks = Array.from({ length: Math.abs(to - from) + 1 }, (_, index) => Math.min(from, to) + index);
    rankCommands.getRankRangeListByRangeIds(rankId, ranks, userData, isLast, callback);
  },

  // Ids go out as strings, so 3 and '3' produce the same request.
  getRankRangeListByRangeIds: (
    rankId: RankId,
    ids: readonly (number | string)[],
    userData: UserData = null,
    isLast = false,
    callback?: Callback,
  ) => ask('/c/getUserInfoListByRankId', { rangeIds: ids.map(String), rankId, isLast }, userData, callback),

  getRankUserList: (
    rankId: RankId,
    uidList: string[],
    userData: UserData = null,
    isLast = false,
    callback?: Callback,
  ) => ask('/c/getUserInfoByIdListInRank', { uidList, rankId, isLast }, userData, callback),

  getRankInfo: (rankId: RankId, userData: UserData = null, isLast = false, callback?: Callback) =>
    ask('/c/getRankInfo', { rankId, isLast }, userData, callback),

  getUserNumInRank: (rankIds: RankId[], userData: UserData = null, isLast = false, callback?: Callback) =>
    ask('/c/getUserNumInRank', { rankIds, isLast }, userData, callback),

  reportUserRankInfo: (rankId: RankId, userInfo: object, userData: UserData = null, callback?: Callback) =>
    ask('/c/reportUserInfoInRank', { userInfo, rankId }, userData, callback),

  // One player's score in the shape of a batch: uids and scores are parallel lists with one entry
  // each, and a score of 12 goes out as '12'. The rank id sits inside info as rankid, in lower
  // case, unlike in the neighbouring commands.
  modifyScoreByArrayInRank: (
    rankId: RankId,
    uid: string,
    score: number,
    userData: UserData = null,
    callback?: Callback,
  ) =>
    ask('/c/modifyScoreByArray', { info: { uids: [uid], scores: [`${score}`], rankid: rankId } }, userData, callback),

  updateRankUserData: (
    rankId: RankId,
    uidArray: string[],
    dataArray: unknown[],
    userData: UserData = null,
    callback?: Callback,
  ) => ask('/c/updateRankUserData', { data: { uidArray, dataArray }, rankId }, userData, callback),

  // Nothing is registered here, so the payload has no userData.
  getRankListSdk: (dataNum: number, rankName: string, order: number, rankType: number) =>
    send('/c/getRankData', { dataNum, rankName, order, rankType }),

  // The one command whose fields stand beside `cmd`.
  saveRankData: (startTime: number, endTime: number, rankName: string, score: number, order: number) =>
    SdkLink.sendMsgToSdk({ cmd: '/c/saveRankData', startTime, endTime, rankName, score, order }),
};
