/*
 * Maps each social feature of the host to a command path and a payload built from the arguments.
 * The functions are independent of each other: they hold no state, and each returns whatever send
 * returns. No callback is taken, so userData, where a command has it, goes out as given or as its
 * default. Positions and sizes are gathered into a nested style object, and their unit depends on
 * the command.
 */
import { send } from '../bridge/SdkLink';

export type JumpType = 'single' | 'list' | 'reward';
export type RecordAction = 'start' | 'pause' | 'resume' | 'stop';

/** Sharing, following, other games and screen recording. */
export const socialCommands = {
  // Without arguments the first four fields are undefined in the payload, while userData and
  // commonEventId are still strings.
  openShare: (title?: string, content?: string, url?: string, imagePath?: string, userData = '', commonEventId = '') =>
    send('/c/openShare', { title, content, url, imagePath, userData, commonEventId }),
  queryShare: () => send('/c/queryShare', {}),
  // A caller can't pass userData here: it is fixed at '{}'.
  addGameToMyFavorite: (typeId: number, content: string) =>
    send('/c/addGameToMyFavorite', { typeId, content, userData: '{}' }),
  installShortcut: (userData = '{}') => send('/c/installShortcut', { userData }),
  getShortcutState: (userData = '{}') => send('/c/getShortcutState', { userData }),
  // A single id isn't wrapped into a list, so subscribeId leaves in the form in which it came.
  addSubscribe: (subscribeId: number | readonly number[], userData?: string) =>
    send('/c/addSubscribe', { userData, subscribeId }),
  followOfficialAccount: (type = 1) => send('/c/followOfficialAccount', { type }),
  // Shares its default type with followOfficialAccount, so that both calls without an argument
  // refer to the same type.
  getFollowOfficialAccountState: (type = 1) => send('/c/getFollowOfficialAccountState', { type }),
  getQqGroupNum: () => send('/c/getQqGroupNum', {}),
  joinQqGroup: (index = 1, userData = '') => send('/c/joinQqGroup', { index, userData }),

  wxOpenGameClub: (userData?: string) => send('/c/wxOpenGameClub', { userData }),
  /** The place is given in fractions of the screen, from the left and from the top. */
  wxShowGameClubButton: (
    left: number,
    top: number,
    width: number,
    height: number,
    buttonKey = 'default',
    userData?: string,
  ) => send('/c/wxShowGameClubButton', { buttonKey, style: { left, top, width, height }, userData }),
  // The default key equals that of wxShowGameClubButton, so a show and a hide without a key name
  // the same button. For a button shown under another key, pass that key here too.
  wxHideGameClubButton: (buttonKey = 'default', userData?: string) =>
    send('/c/wxHideGameClubButton', { buttonKey, userData }),
  wxGetGameClubData: (typeList: readonly unknown[], userData?: string) =>
    send('/c/wxGetGameClubData', { typeList, userData }),

  openJump: (gameIndex: number | null, type: JumpType, count = 0) => send('/c/openJump', { gameIndex, type, count }),
  // Takes a string index but no null, the reverse of openJump, and carries userData instead of a
  // count.
  jumpOtherGame: (gameIndex: number | string, type: JumpType, userData = '{}') =>
    send('/c/jumpOtherGame', { gameIndex, type, userData }),
  /** The place is given in window pixels, from the left and from the top. */
  openCrossRecommend: (left: number, top: number, typeId = 0) =>
    send('/c/openRecommendation', { typeId, style: { left, top } }),
  closeCrossRecommend: () => send('/c/closeRecommendation', null),
  /** The place is given in fractions of the screen, from the left and from the top. */
  showChannelMoreGame: (type: 'single' | 'list' | 'table', left?: number, top?: number) =>
    send('/c/showChannelMoreGame', { type, style: left === undefined || top === undefined ? null : { left, top } }),
  hideChannelMoreGame: () => send('/c/hideChannelMoreGame', {}),
  // Calls send without a payload, where the neighbours pass an empty object or null.
  openChannelMoreGameBox: () => send('/c/openChannelMoreGameBox'),
  openTavoMoreGame: () => send('/c/openTavoMoreGame'),
  // The path doesn't follow the method name: search for jumpLeisureSubject when tracing this
  // command.
  openMoreWonderful: () => send('/c/jumpLeisureSubject', {}),
  openAdvancedSetting: () => send('/c/openAdvancedSetting'),

  navigateLaunchRewardScene: () => send('/c/navigateLaunchRewardScene', {}),
  showLaunchRewardIcon: (left: number, top: number, width: number, height: number) =>
    send('/c/showLaunchRewardIcon', { style: { left, top, width, height } }),
  hideLaunchRewardIcon: () => send('/c/hideLaunchRewardIcon', null),

  // The 120 applies only when durationTime is left out; an explicit null is sent as null. The path
  // says recorder, not record.
  recordGameVideo: (action: RecordAction, isRecordVoice = true, durationTime: number | null = 120, type = '2') =>
    send('/c/recorderGameVideo', { action, isRecordVoice, durationTime, type }),
  shareGameVideo: (title = '', content = '', imagePath?: string, userData = '{}') =>
    send('/c/shareGameVideo', { title, content, imagePath, userData }),

  getOpenDataCanvas: () => send('/c/getOpenDataCanvas', {}),
  closeOpenDataCanvas: () => send('/c/closeOpenDataCanvas', {}),
  openInviteComment: () => send('/c/openInviteComment', null),
  showFeedbackAndComplaints: () => send('/c/showFeedbackAndComplaints', null),
};
