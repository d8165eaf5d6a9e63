/*
 * Maps the results that a host sends for accounts, cloud storage, the clipboard and gift codes to
 * their handlers. Relayed results are reshaped, or passed on whole, and go out as bus messages. A
 * gift code is different, as its handler grants the items before it sends its message, and the
 * feed subscription results go only to SdkLink's serial callback.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { isMap } from '@/foundation/helpers/data';
import { MsgHandler } from '@/foundation/MsgHandler';
import { type HostData, SdkLink } from '../bridge/SdkLink';
import { grantableRewards, listOf, outcome, pick, type ResultTable, relay, succeeded, textOf, whole } from './fields';

/**
 * Grants what a redeemed code brings, and ends in exactly one message, failed or successful.
 */
function useGiftCode(data: HostData): void {
  SdkLink.debugLog('使用cdk结果：%s cdk返回的code:%s', data.message, data.code);
  // Unknown items and unusable amounts drop out here: a count of "3" becomes 3, while 0 and 1.5
  // are discarded.
  const items = grantableRewards(listOf(data.data).map(({ goodsid, count }) => [goodsid, count]));
  // A host that lists nothing has paid by itself.
  const isUnknown = items.length === 0 && Array.isArray(data.data) && data.data.length > 0;
  // A successful code still fails if it names rewards and none can be granted. If one of two is
  // known, that one is granted and the result counts as a success. bLost only chooses the text of
  // the tip.
  if (!succeeded(data) || isUnknown) {
    FrameworkAdapter.TipManager_showMsgTip(data.bLost ? '网络不稳定，请稍后再试！' : '兑换码无效!');
    MsgHandler.sendMsg(BaseMsg.SDK_USE_CDK_FAILED);
    return;
  }
  // The items are added before the message, so its listeners find them already granted.
  for (const [itemId, amount] of items) {
    FrameworkAdapter.ItemManager_addItemAmount(itemId, amount, FrameworkAdapter.ITEM_CHANGE_REASON_CDK);
    FrameworkAdapter.TipManager_addGotItemTip(itemId, amount);
  }
  MsgHandler.sendMsg(BaseMsg.SDK_USE_CDK_SUCCESSFUL, { items });
}

/** Some hosts report success with the word "null" for a name. */
function userInfo(data: HostData) {
  // The template turns a real null into "null" too, so null, "null" and "NULL" all count as
  // nameless. A missing nickName gives "undefined" and does not.
  const isNameless = isMap(data.userInfo) && `${data.userInfo.nickName}`.toLowerCase() === 'null';
  // For a nameless user the code becomes 0, which makes bSuccessful false. The nested data is
  // still the host's own record with its original code.
  return { ...outcome(isNameless ? { ...data, code: 0 } : data, 'code', 'msg'), data };
}

function loginState(data: HostData) {
  SdkLink.debugLog(succeeded(data) ? '登录查询: 已登录' : '登录查询: 未登录');
  return { bLogin: succeeded(data) };
}

function logout(data: HostData) {
  SdkLink.debugLog(succeeded(data) ? '登出成功' : '登出失败');
  return outcome(data);
}

/**
 * Serves both setting and reading the clipboard. A missing text arrives as an empty one.
 */
const clipboard = (data: HostData) => ({
  ...outcome(data, 'code', 'msg', 'userData'),
  clipboardData: textOf(data.clipboardData),
});
/**
 * Reaches only the callback for this userData, so no bus listener hears of it.
 */
const toSerialCallback = (data: HostData) => SdkLink.triggerSerialCallback(data.userData, data);

/**
 * Builds a new table at each call. Of the conversions, the time check divides serverTime by 1000,
 * so 5000 leaves as 5, and a missing one gives NaN. Reading cloud storage hands userData back as
 * it came, while writing turns it into text.
 */
export const accountResults = (): ResultTable => ({
  '/c/checkTimeChangeResult': relay(BaseMsg.SDK_CHECK_TIME_CHANGE_RESULT, data => ({
    bChange: Boolean(data.bChange),
    serverTime: Number.parseFloat(textOf(data.serverTime)) / 1000,
    bDeviceTime: Boolean(data.bDeviceTime),
  })),
  '/c/getUserCloudStorageResult': relay(BaseMsg.SDK_GET_USER_CLOUD_STORAGE_REAULT, data => ({
    // What is no text can't be read, and must not pass for an empty copy that an upload may overwrite.
    bSuccess: succeeded(data) && typeof (data.data || '') === 'string',
    storage: textOf(data.data),
    bService: Boolean(data.bService),
    userData: data.userData,
  })),
  '/c/setUserCloudStorageResult': relay(BaseMsg.SDK_SET_USER_CLOUD_STORAGE_REAULT, data => ({
    bSuccess: succeeded(data),
    msg: textOf(data.msg),
    userData: textOf(data.userData),
  })),
  '/c/saveUserDataResult': relay(BaseMsg.SDK_SAVE_USER_DATA_RESULT, data => outcome(data, 'code', 'msg')),
  '/c/getUserDataResult': relay(BaseMsg.SDK_GET_USER_DATA_RESULT, data => ({
    ...outcome(data, 'code', 'msg'),
    storageData: data.userData,
  })),

  '/c/userLoginResult': relay(BaseMsg.SDK_USER_LOGIN_RESULT, data => outcome(data, 'userData', 'code')),
  '/c/userLoginReportResult': relay(BaseMsg.SDK_USER_LOGIN_REPORT_RESULT, data => outcome(data, 'userData', 'code')),
  '/c/userIsLoginResult': relay(BaseMsg.SDK_USER_IS_LOGIN_RESULT, loginState),
  '/c/loginOutResult': relay(BaseMsg.SDK_USER_LOGIN_OUT_RESULT, logout),
  '/c/getUserInfoMsgResult': relay(BaseMsg.SDK_GET_USER_INFO_MSG_RESULT, userInfo),
  '/c/getChannelUserIdResult': relay(BaseMsg.SDK_GET_CHANNEL_USER_ID_RESULT, whole),
  '/c/openAccountCenterResult': relay(BaseMsg.SDK_OPEN_ACCOUNT_CENTER_RESULT, whole),
  '/c/reportGameRoleInfoResult': relay(BaseMsg.SDK_REPORT_GAME_ROLE_INFO_RESULT, whole),

  '/c/setClipboardDataResult': relay(BaseMsg.SDK_SET_CLIPBOARD_DATA_RESULT, clipboard),
  '/c/getClipboardDataResult': relay(BaseMsg.SDK_GET_CLIPBOARD_DATA_RESULT, clipboard),
  '/c/useCdkey': useGiftCode,

  '/c/reportChannelFeedSceneLoadedResult': relay(BaseMsg.REPORT_CHANNEL_FEED_SCENE_LOADED_RESULT, whole),
  '/c/requestChannelFeedSubscribeResult': toSerialCallback,
  '/c/checkChannelFeedSubscribeStatusResult': toSerialCallback,

  '/c/contentSecurityCheckResult': relay(BaseMsg.SDK_CONTENT_SECURITY_CHECK_RESULT, data =>
    pick(data, 'code', 'msg', 'type', 'content', 'result', 'userData'),
  ),
  '/c/reportEventToThirdResult': relay(BaseMsg.SDK_REPORT_EVENT_TO_THIRD_RESULT, whole),
  '/c/openCommunityResult': relay(BaseMsg.SDK_OPEN_COMMUNITY_RESULT, whole),
});
