/*
 * Builds the table that ties the host's result paths for sharing, shortcuts, following, game
 * jumps, recording and rank data to what the game does with them. Most entries give `relay` a
 * message key and a function that shapes the host's data into the payload. The rest are handlers
 * that decide for themselves whether to send anything, because they also show tips, keep quiet on
 * failure or pass games on to `PaidRequests`. Nothing is remembered here between two results.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { PaidRequests } from '../bridge/PaidRequests';
import { type HostData, SdkLink } from '../bridge/SdkLink';
import {
  grantableRewards,
  listOf,
  nothing,
  outcome,
  pick,
  type ResultTable,
  relay,
  succeeded,
  textOf,
  whole,
} from './fields';

/** The recorder's codes count from 1, and only as numbers. */
const RECORD_ACTIONS = ['start', 'pause', 'resume', 'stop'];

/** The outcome of a command, which the debug log tells with one of two texts. */
function traced<Field extends string>([success, failure]: [string, string], ...fields: Field[]) {
  // The texts and fields are fixed once, when the table is built, and this inner function runs for
  // each result. Without fields, as for the rank data, `outcome` is asked for no extra ones.
  return (data: HostData) => {
    SdkLink.debugLog(succeeded(data) ? success : failure);
    return outcome(data, ...fields);
  };
}

/**
 * Both outcomes reach the listeners with the same three fields, under different keys. Only the
 * failure tip quotes the host's text.
 */
function subscribed(data: HostData): void {
  const isDone = succeeded(data);
  FrameworkAdapter.TipManager_showMsgTip(isDone ? '订阅成功' : `订阅失败:${textOf(data.msg)}`);
  const key = isDone ? BaseMsg.SDK_SUBSCRIBE_SUCCESS : BaseMsg.SDK_SUBSCRIBE_FAIL;
  MsgHandler.sendMsg(key, pick(data, 'msg', 'subscribeId', 'userData'));
}

function followed(data: HostData): void {
  // Only a success is sent. A failure ends in the tip, so a listener must not wait for a message
  // in that case. `Number` turns a type of '2' into 2, and a missing one into NaN.
  if (succeeded(data)) MsgHandler.sendMsg(BaseMsg.SDK_FOLLOW_OFFICIAL_ACCOUNT_SUCCESS, { type: Number(data.type) });
  else FrameworkAdapter.TipManager_showMsgTip(`关注失败:${textOf(data.msg)}暂时无法跳转，请重试`);
}

function followState(data: HostData): void {
  // A failed query is dropped without a message, a tip or a log line, so listeners keep the state
  // they knew.
  if (!succeeded(data)) return;
  const state = { type: Number(data.type), state: Number(data.state) };
  MsgHandler.sendMsg(BaseMsg.SDK_FOLLOW_OFFICIAL_ACCOUNT_STATE_CHANGED, state);
}

function jumpList(data: HostData): void {
  if (!succeeded(data)) {
    SdkLink.debugLog('激励互推数据请求失败!');
    return;
  }
  const list = { jumpInfo: listOf(data.jumpInfo), type: textOf(data.type), ...pick(data, 'msg', 'userData') };
  // The games are noted before the message goes out, so a listener that reacts at once finds them
  // noted already. Lists of another type skip this step.
  if (list.type === 'reward') PaidRequests.noteGames(list.jumpInfo);
  MsgHandler.sendMsg(BaseMsg.SDK_OPEN_JUMP_RESULT, list);
}

function jumpReward(data: HostData) {
  log.log(succeeded(data) ? '激励互推跳转成功!' : '激励互推跳转失败!');
  // The rewards are spread in last and go through `grantableRewards` first, so listeners don't get
  // the host's raw list.
  return { ...outcome(data, 'msg', 'userData'), rewards: grantableRewards(data.rewards) };
}

function recording(data: HostData) {
  // A code of 1 gives 'start' and 4 gives 'stop'. 0 and 5 fall outside the list and give
  // undefined, as does '1', which is text.
  const action = typeof data.code === 'number' ? RECORD_ACTIONS[data.code - 1] : undefined;
  // Success here means that the code was a known one; `succeeded` isn't asked. For an unknown code
  // the action is the host's own text instead.
  return { bSuccessful: action !== undefined, msg: data.msg, action: action ?? textOf(data.action) };
}

/**
 * Each call builds a new table. Where a number is followed by `|| 0`, a missing or unreadable
 * value arrives as 0; the shortcut's state has no such fallback and can be NaN. `bHasPrompt` holds
 * only for a real true, not for 1 or 'true'.
 */
export const socialResults = (): ResultTable => ({
  '/c/shareResult': relay(BaseMsg.SDK_SHARE_RESULT, data => outcome(data, 'code', 'msg', 'userData')),
  '/c/appShareResult': relay(BaseMsg.SDK_APP_SHARE_RESULT, data => outcome(data, 'code', 'msg')),
  '/c/queryShareResult': relay(BaseMsg.SDK_QUERY_SHARE_RESULT, data => ({
    ...outcome(data, 'code', 'msg', 'userData'),
    result: Number(data.result) || 0,
  })),
  '/c/addGameToMyFavoriteResult': relay(BaseMsg.SDK_ADD_GAME_TO_MY_FAVORITE_RESULT, data =>
    outcome(data, 'code', 'userData', 'msg'),
  ),
  '/c/installShortcutResult': relay(BaseMsg.SDK_INSTALL_SHORTCUT_RESULT, data =>
    outcome(data, 'code', 'msg', 'userData'),
  ),
  '/c/getShortcutStateResult': relay(BaseMsg.SDK_GET_SHORTCUT_STATE_RESULT, data => ({
    state: Number(data.state),
    bHasPrompt: data.bHasPrompt === true,
    userData: data.userData,
  })),
  '/c/addSubscribeResult': subscribed,
  '/c/followOfficialAccountResult': followed,
  '/c/getFollowOfficialAccountStateResult': followState,
  '/c/getQqGroupNumResult': relay(
    BaseMsg._tavoframework_inner_ChannelManager_setNumQQGroup,
    data => Number(data.num) || 0,
  ),
  '/c/joinQqGroupResult': relay(BaseMsg.SDK_JOIN_QQ_GROUP_RESULT, nothing),
  '/c/wxOpenGameClubResult': relay(BaseMsg.SDK_WX_OPEN_GAME_CLUB_RESULT, whole),
  '/c/wxGetGameClubDataResult': relay(BaseMsg.SDK_WX_GET_GAME_CLUB_DATA_RESULT, whole),

  '/c/openJumpResult': jumpList,
  '/c/jumpOtherGameResult': relay(
    BaseMsg.SDK_JUMP_OTHER_GAME_RESULT,
    traced(['跳转其他游戏成功!', '跳转其他游戏失败!'], 'msg', 'userData'),
  ),
  '/c/jumpOtherGameRewardResult': relay(BaseMsg.SDK_JUMP_OTHER_GAME_REWARD_RESULT, jumpReward),
  '/c/openRecommendationResult': relay(
    BaseMsg.SDK_OPEN_RECOMMEND_RESULT,
    traced(['开启交叉推荐成功!', '开启交叉推荐失败!'], 'msg'),
  ),
  '/c/closeRecommendationResult': relay(BaseMsg.SDK_CLOSE_RECOMEND_RESULT, data => outcome(data, 'code', 'msg')),
  '/c/showChannelMoreGameResult': relay(BaseMsg.SDK_SHOW_CHANNEL_MORE_GAME_RESULT, whole),
  '/c/hideChannelMoreGameResult': relay(BaseMsg.SDK_HIDE_CHANNEL_MORE_GAME_RESULT, whole),
  '/c/onChannelMoreGameRewardResult': relay(BaseMsg.SDK_ON_CHANNEL_MORE_GAME_REWARD_RESULT, whole),
  '/c/showLaunchRewardIconResult': relay(BaseMsg.SDK_SHOW_LAUNCH_REWARD_ICON_RESULT, whole),
  '/c/hideLaunchRewardIconResult': relay(BaseMsg.SDK_HIDE_LAUNCH_REWARD_ICON_RESULT, whole),
  '/c/openInviteCommentResult': relay(BaseMsg.SDK_OPEN_INVITE_COMMENT_RESULT, whole),
  '/c/showFeedbackAndComplaintsResult': relay(BaseMsg.SDK_SHOW_FEEDBACK_AND_COMPLAINTS_RESULT, whole),
  '/c/getOpenDataCanvasResult': relay(BaseMsg.SDK_GET_OPEN_DATA_CANVAS, whole),

  '/c/recorderGameVideoResult': relay(BaseMsg.SDK_RECORD_GAME_VIDEO_RESULT, recording),
  '/c/shareGameVideoResult': relay(
    BaseMsg.SDK_SHARE_VIDEO_RESULT,
    traced(['录屏分享成功!', '录屏分享失败!'], 'msg', 'userData'),
  ),

  '/c/saveRankDataResult': relay(
    BaseMsg.SDK_SAVE_RANK_DATA_RESUTL,
    traced(['上传排行榜数据成功', '上传排行榜数据失败'], 'msg'),
  ),
  '/c/getRankDataResult': relay(
    BaseMsg.SDK_GET_RANK_DATA_RESULT,
    traced(['获取排行榜数据成功!', '获取排行榜数据失败!']),
  ),
});
