/*
 * Maps channel records and unprompted host notices to handlers. Most of the work is reshaping a
 * notice for a bus message, but some handlers also act: they store the cop text, switch the patch
 * list or answer the host.
 */
import { CopManager } from '@/config/CopManager';
import { BaseMsg } from '@/foundation/BaseMsg';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { type HostData, send } from '../bridge/SdkLink';
import { type BaseChannelInfo, readBaseChannelInfo, readChannelInfo } from '../channel/ChannelInfo';
import { changeToNormalPatchInfo, changeToTestPatchInfo } from '../patcher/patchSource';
import { nothing, type ResultTable, relay, textOf, whole } from './fields';

/**
 * Only stores a file name. The updater reads it when it next asks for the list, so a request
 * already under way is not affected.
 */
function changePatchInfo(data: HostData): void {
  if (data.bTest) changeToTestPatchInfo();
  else changeToNormalPatchInfo();
  send('/c/changePatchInfoResult', { code: 1 });
}

function skipGuides(): void {
  MsgHandler.sendMsg(BaseMsg.SDK_JUMP_NEW_GUIDE);
  MsgHandler.sendMsg(BaseMsg.GUIDE_DISABLE);
}

/** The channel's records, and what the host says without being asked. */
export function hostNotices(): ResultTable {
  // Shared by the two channel handlers of one table. It stays undefined until the base record
  // arrives, so readChannelInfo has to cope with either order.
  let baseChannelInfo: BaseChannelInfo | undefined;
  return {
    '/c/getBaseChannelInfoResult': relay(BaseMsg._tavoframework_inner_ChannelManager_setBaseChannelInfo, data => {
      // Kept as well as sent, because the channel record is read together with it.
      baseChannelInfo = readBaseChannelInfo(data);
      return baseChannelInfo;
    }),
    '/c/channelInfoResult': relay(BaseMsg._tavoframework_inner_ChannelManager_setChannelInfo, data => {
      log.info('SdkBridgeTavoSDKV7:  copInfo', data.copInfo);
      // relay builds the payload before it sends, so the cop text is already set when listeners
      // hear of the channel.
      CopManager.setRemoteCopStr(textOf(data.copInfo));
      return readChannelInfo(data, baseChannelInfo);
    }),
    '/c/copInfoResult': nothing,
    '/c/lifeCycle': relay(BaseMsg.SDK_LIFE_CYCLE, data => ({ lifeCycle: textOf(data.lifeCycle) })),
    '/c/pauseSound': relay(BaseMsg.SDK_SOUND_PAUSE, nothing),
    '/c/resumeSound': relay(BaseMsg.SDK_SOUND_RESUME, nothing),
    '/c/changePatchInfo': changePatchInfo,
    '/c/jumpNewGuide': skipGuides,
    '/c/launchRewardResult': relay(BaseMsg.SDK_LAUNCH_REWARD_RESULT, nothing),
    '/c/coverLocalStorage': relay(BaseMsg.SDK_COVER_LOCAL_STORAGE_RESULT, data => ({
      ...data,
      data: textOf(data.data),
    })),
    '/c/cleanUpGameArchive': relay(BaseMsg.SDK_CLEAN_UP_GAME_ARCHIVE, whole),
    '/c/checkDebugWhiteUserResult': relay(BaseMsg._tavoframework_inner_ChannelManager_setDebugWhiteUser, data =>
      Boolean(data.isWhiteUser),
    ),
  };
}
