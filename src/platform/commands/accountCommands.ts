import { PaidRequests } from '../bridge/PaidRequests';
import { SdkLink, type SerialCallback, send } from '../bridge/SdkLink';

/** Start-up, the player's account, the clock, the cloud save, the clipboard, gift codes and the channel's feed. */
export const accountCommands = {
  requestBaseChannelInfo: () => send('/c/getBaseChannelInfo', {}),
  setVersion: (patchPid: string, patchChannel: string, patchHash: string) =>
    send('/c/setVersion', { patchPid, patchChannel, patchHash }),
  checkTimeChange: () => send('/c/checkTimeChange', {}),
  thirdExitGame: () => send('/c/exitGame', {}),

  /** Hosts repeat `userData`. It is never empty, since some answer with an empty text for what they don't fill. */
  requestGetCloudStorage: (userData = '1') => send('/c/getUserCloudStorage', { userData }),
  requestSetCloudStorage: (data: string, immediately = '0', userData?: object) =>
    send('/c/setUserCloudStorage', { userData: JSON.stringify(userData), data, immediately }),
  saveServerRecord: (userData?: string) => send('/c/saveUserData', { userData }),
  getServerRecord: () => send('/c/getUserData', null),

  userLogin: () => send('/c/userLogin'),
  userLoginReport: (playerLevel: number, coin: number, userData?: string) =>
    send('/c/userLoginReport', { playerLevel, coin, userData }),
  userIsLogin: () => send('/c/userIsLogin'),
  loginOut: () => send('/c/loginOut'),
  getUserInfoMsg: () => send('/c/getUserInfoMsg'),
  getChannelUserId: () => send('/c/getChannelUserId', null),
  reportGameRoleInfo: (level: number, roleId: string, roleName: string, serverId: string, serverName: string) =>
    send('/c/reportGameRoleInfo', { roleId, roleName, level, serverId, serverName }),
  openAccountCenter: () => send('/c/openAccountCenter', {}),

  setClipboardData: (text: string, userData = '{}') => send('/c/setClipboardData', { clipboardData: text, userData }),
  getClipboardData: (userData = '{}') => send('/c/getClipboardData', { userData }),
  /**
   * Tells whether it was sent: one at a time, since not every host says which code it answers. Sent again after a lost
   * answer, a code has the same id, by which a host can repeat that answer.
   */
  useCdk(userId: string, cdkStr: string): boolean {
    if (PaidRequests.isAwaited('/c/useCdkey')) return false;
    const requestId = PaidRequests.open('/c/useCdkey', { cdkStr });
    send('/c/useCdkey', { userId, cdkStr, channelId: 0, requestId });
    return true;
  },

  reportChannelFeedSceneLoaded: (userData?: string) => send('/c/reportChannelFeedSceneLoaded', { userData }),
  requestChannelFeedSubscribe: (scene: number, userData: string | null = null, callback?: SerialCallback) =>
    send('/c/requestChannelFeedSubscribe', { scene, userData: SdkLink.registerSerialCallback(userData, callback) }),
  checkChannelFeedSubscribeStatus: (scene: number, userData: string | null = null, callback?: SerialCallback) =>
    send('/c/checkChannelFeedSubscribeStatus', { scene, userData: SdkLink.registerSerialCallback(userData, callback) }),

  contentSecurityCheck: (type: string, content: string, userData?: string) =>
    send('/c/contentSecurityCheck', { type, content, userData }),
  vibrate: (type = 'short', intensity = 'light', userData: string | null = null) =>
    send('/c/phoneVibrate', { type, intensity, userData }),
  tavoWebView: (url: string) => send('/c/tavoWebView', { url }),
  openAppStore: () => send('/c/openAppStore', {}),
  openCommunity: (type: string) => send('/c/openCommunity', { type }),
  reportEventToThird: (event: string, attributes: object, userData?: string) =>
    send('/c/reportEventToThird', { event, attributes, userData }),
};
