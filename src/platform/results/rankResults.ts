/*
 * Passes the host's rank results on unchanged. Each command gets a handler from answer that is
 * bound to one message key and gives the result to two receivers in turn.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { type MessageKey, MsgHandler } from '@/foundation/MsgHandler';
import { type HostHandler, SdkLink } from '../bridge/SdkLink';
import type { ResultTable } from './fields';

/** Whoever asked hears the answer before the bus does. */
function answer(key: MessageKey): HostHandler {
  return data => {
    // Uses the result's userData to find the callback. Both receivers are handed the same object,
    // so neither should change it.
    SdkLink.triggerSerialCallback(data.userData, data);
    MsgHandler.sendMsg(key, data);
  };
}

export const rankResults = (): ResultTable => ({
  '/c/getUserNumInRankResult': answer(BaseMsg.SDK_GET_USERNUM_IN_RANK_RESULT),
  '/c/getUserInfoByIdInRankResult': answer(BaseMsg.SDK_GET_USER_RANK_INFO_RESULT),
  '/c/getUserInfoByIdListInRankResult': answer(BaseMsg.SDK_GET_RANK_USER_LIST_RESULT),
  '/c/getUserInfoListByRankIdResult': answer(BaseMsg.SDK_GET_RANK_RANGE_LIST_RESULT),
  '/c/reportUserInfoInRankResult': answer(BaseMsg.SDK_REPORT_USER_RANK_INFO_RESULT),
  '/c/modifyScoreByArrayResult': answer(BaseMsg.SDK_MODIFY_SCORE_BY_ARRAY_RESULT),
  '/c/getRankInfoResult': answer(BaseMsg.SDK_GET_RANK_INFO_RESULT),
  '/c/updateRankUserDataResult': answer(BaseMsg.SDK_UPDATE_RANK_USER_DATA_RESULT),
});
