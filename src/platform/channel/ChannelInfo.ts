/*
 * Turns the loosely typed messages of a host into the two records that describe the channel: a
 * small base record and the full one. The create functions give the values that hold before a
 * message arrives, and the read functions convert what has arrived. `HOST_FIELDS` drives both
 * sides of the full record, so a field added there gets its default, its type and its reading at
 * once. The full reader returns a partial record meant to be merged over the current one, and may
 * fall back on the base record for the channel's name.
 */
import { isMap, plainText } from '@/foundation/helpers/data';
import type { HostData } from '../bridge/SdkLink';
import { listOf, textOf } from '../results/fields';

/**
 * Compare with the values, not the member names, since some differ: `oppo` is 'oppoqg' and
 * `game4399` is '4399minigame'.
 */
export enum ChannelName {
  toutiao = 'toutiao',
  douyin = 'douyin',
  baidu = 'baidu',
  oppo = 'oppoqg',
  funheadline = 'funheadline',
  game4399 = '4399minigame',
  huawei = 'huawei',
  iqiyi = 'iqiyi',
  kaixin = 'kaixin',
  qq = 'qq',
  weixin = 'weixin',
  xiaomi = 'xiaomiqg',
  uc = 'uc',
  vivo = 'vivo',
  kuaishou = 'kuaishou',
  bilibili = 'bilibili',
  debug = 'debug',
}

export interface PayPoint {
  proName: string;
  price: string;
  payCode: string;
}

/** What a host sends under the same names, each with the value that holds until it does. */
const HOST_FIELDS = {
  cardType: 0,
  /** The host handles leaving the game itself. */
  isThirdExit: false,
  isAbout: false,
  isMoreGame: false,
  isTavoMoreGame: false,
  isJumpLeisureEnabled: false,
  isShareEnabled: false,
  isUseSdkRank: false,
  isShowUrlAdIcon: false,
  isSupportRecordShare: false,
  isSupportClipboardData: false,
  isSupportInstallShortcut: false,
  isSupportFindMinigames: false,
  isSupportRecommendationBtn: false,
  is4399Watermark: false,
  isSupportFollowOfficialAccount: false,
  isSupportChannelMoreGameBox: false,
  isSupportHalloween: false,
  isSupportGridAd: false,
  isSupportFavoriteGuide: false,
  isSupportSubscribe: false,
  isSupportContentSecurityCheck: false,
  isSupportLaunchReward: false,
  isSupportWXGameClub: false,
  isSupportVibrate: false,
  isSupportOpenData: false,
  isSupportOpenAppStore: false,
  isSupportChannelMoreGame: false,
  isSupportChannelFeedSubscribe: false,
  isLaunchGameFromChannelFeed: false,
  isSupportOpenInviteComment: false,
  isSupportFeedback: false,
  isSupportUserInfo: false,
  sdcardPath: '',
  packageVersion: '',
  copChannelId: '',
  tavosdkVersion: '',
  cdkChannelId: '',
  /** The player's id at the host. */
  uuid: '',
  channelUserId: '',
};

/** What the channel, the store or platform that distributes the game, can do. */
export type ChannelInfo = ReturnType<typeof createChannelInfo>;

/**
 * Builds new nested objects at every call, so one record's `payInfo` or `jumpInfo` can be changed
 * without touching another's.
 */
export function createChannelInfo() {
  const payInfo: Record<string, PayPoint> = { '': { payCode: '', price: '', proName: '' } };
  // Typed as string, not as the enum, because a host may send a name that the enum lacks.
  const channelName: string = ChannelName.debug;
  return {
    ...HOST_FIELDS,
    isPayEnabled: false,
    payInfo,
    channelName,
    jumpInfo: [{ gameId: '', url: '' }],
    findmeImageUrl: '',
    customerServiceInfo: '',
    isInstallShortcutHasPrompt: false,
    hasVideoShared: false,
    channelFeedGameChannel: 0,
    channelFeedGameScene: 0,
  };
}

/** The fields that a channel-information message changes. One that is left out, null, a map or a list keeps its value. */
export function readChannelInfo(data: HostData, base?: BaseChannelInfo): Partial<ChannelInfo> {
  // Values are copied without conversion: a host that sends 1 for a flag leaves 1 in the record.
  // From { cardType: 2, uuid: null } just `cardType` is taken.
  const sent = Object.keys(HOST_FIELDS).filter(field => data[field] !== undefined && typeof data[field] !== 'object');
  // An entry that isn't a map is skipped, and the remaining pay points are still read.
  const payPoints = Object.entries(isMap(data.payInfo) ? data.payInfo : {}).flatMap(([payId, point]) =>
    isMap(point)
      ? [[payId, { proName: textOf(point.proName), price: textOf(point.price), payCode: textOf(point.payCode) }]]
      : [],
  );
  // Unlike the copied fields, these four are set by every message. Without `payInfo` the result
  // holds an empty map, which replaces earlier pay points when merged. Payment counts as enabled
  // if the flag is missing or null, but 0 or false turns it off. For the name, `||` also passes
  // over empty texts: with an empty `appName` and a base `channelName` of 'vivo', the result is
  // 'vivo'.
  const info: Partial<ChannelInfo> = {
    ...Object.fromEntries(sent.map(field => [field, data[field]])),
    isPayEnabled: Boolean(data.isPayEnabled ?? true),
    payInfo: Object.fromEntries(payPoints),
    channelName: textOf(data.appName) || base?.channelName || base?.appName || ChannelName.debug,
    jumpInfo: listOf(data.jumpInfo).map(game => ({ gameId: plainText(game.index), url: textOf(game.url) })),
  };
  // Assigned conditionally, so that a message without the image adds no key and a merge keeps the
  // earlier one.
  if (typeof data.findMinigamesImageUrl === 'string') info.findmeImageUrl = data.findMinigamesImageUrl;
  if (Array.isArray(data.customerServiceInfo)) info.customerServiceInfo = textOf(data.customerServiceInfo[0]);
  return info;
}

/** What the loading screen needs before anything else. */
export type BaseChannelInfo = ReturnType<typeof readBaseChannelInfo>;

declare module '@/foundation/MsgHandler' {
  // Merges into the message table of `MsgHandler`, which ties each of these message names to its
  // payload type.
  interface Messages {
    _tavoframework_inner_ChannelManager_setChannelInfo: Partial<ChannelInfo>;
    _tavoframework_inner_ChannelManager_setBaseChannelInfo: BaseChannelInfo;
  }
}

/**
 * Also called with an empty map to produce defaults, so every field must cope with a missing
 * value. `enter_levelId` is not read from the message and starts empty.
 */
export function readBaseChannelInfo(data: HostData) {
  return {
    gameName: textOf(data.gameName),
    gameId: textOf(data.gameId),
    gameLanguage: textOf(data.gameLanguage),
    channelName: textOf(data.channelName),
    appName: textOf(data.appName),
    isShowLicenceInfo: Boolean(data.isShowLicenceInfo),
    licenceInfo: textOf(data.licenceInfo),
    isShowAgeLevelInfo: Boolean(data.isShowAgeLevelInfo),
    ageLevelInfo: textOf(data.ageLevelInfo),
    ageLevelMin: textOf(data.ageLevelMin) || '12',
    isStartGameByTouch: Boolean(data.isStartGameByTouch),
    isSupportUserCloudStorage: Boolean(data.isSupportUserCloudStorage),
    enter_levelId: '',
  };
}

/**
 * The minimum age stays empty here, which tells a record that has had no message from one whose
 * message named no age, where it is '12'.
 */
export const createBaseChannelInfo = (): BaseChannelInfo => ({ ...readBaseChannelInfo({}), ageLevelMin: '' });
