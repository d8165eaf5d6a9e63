/*
 * Ties each message key from the host to the type of its payload, in three degrees of certainty. A
 * plain `HostData` promises nothing, so a listener must check the type of each field it reads. An
 * `Outcome` adds a `bSuccessful` that is surely a boolean, and some messages name further fields
 * with fixed types. These types vanish at run time, so whoever sends a message has to make sure
 * that the named fields are really there.
 */
import type { ItemPair } from '../FrameworkAdapter';

/** The fields of a message from the host. Nothing about them is certain. */
export type HostData = Readonly<Record<string, unknown>>;

/** Whether a command succeeded, beside the fields of its result as they came. */
type Outcome = HostData & { bSuccessful: boolean };

/** The payload of each message that tells what the host answered or reported; `undefined` where there is none. */
export interface HostMessages {
  SDK_BASE_CHANNEL_INFO_CHANGED: undefined;
  SDK_CHANNEL_INFO_RESULT: undefined;
  SDK_LIFE_CYCLE: { lifeCycle: string };
  SDK_CLICK_ADV_RESULT: HostData;
  SDK_CLOSE_RECOMEND_RESULT: Outcome;
  SDK_SUBSCRIBE_SUCCESS: HostData;
  SDK_SUBSCRIBE_FAIL: HostData;
  SDK_FOLLOW_OFFICIAL_ACCOUNT_SUCCESS: { type: number };
  SDK_FOLLOW_OFFICIAL_ACCOUNT_STATE_CHANGED: { type: number; state: number };
  SDK_CONTENT_SECURITY_CHECK_RESULT: HostData;
  SDK_SHARE_RESULT: Outcome;
  /**
   * Only `bSuccessful` and `result` have known types here; any other field still reads as
   * `unknown`.
   */
  SDK_QUERY_SHARE_RESULT: Outcome & { result: number };
  SDK_USE_CDK_SUCCESSFUL: { items: ItemPair[] };
  SDK_USE_CDK_FAILED: undefined;
  SDK_USER_LOGIN_RESULT: Outcome;
  SDK_USER_LOGIN_REPORT_RESULT: Outcome;
  SDK_USER_IS_LOGIN_RESULT: { bLogin: boolean };
  SDK_USER_LOGIN_OUT_RESULT: Outcome;
  SDK_SAVE_RANK_DATA_RESUTL: Outcome;
  SDK_GET_RANK_DATA_RESULT: Outcome;
  SDK_RECORD_GAME_VIDEO_RESULT: Outcome & { action: string };
  SDK_SHARE_VIDEO_RESULT: Outcome;
  /**
   * Has no `bSuccessful`, so a listener can't ask for success as with an `Outcome`. The fields
   * inside each `jumpInfo` entry are unchecked as well.
   */
  SDK_OPEN_JUMP_RESULT: HostData & { jumpInfo: HostData[]; type: string };
  SDK_JUMP_OTHER_GAME_REWARD_RESULT: Outcome & { rewards: ItemPair[] };
  SDK_JUMP_OTHER_GAME_RESULT: Outcome;
  SDK_OPEN_RECOMMEND_RESULT: Outcome;
  SDK_SAVE_USER_DATA_RESULT: Outcome;
  SDK_GET_USER_DATA_RESULT: Outcome;
  SDK_ADD_GAME_TO_MY_FAVORITE_RESULT: Outcome;
  /**
   * `data` is itself unchecked: its fields need the same care as those of a bare `HostData`.
   */
  SDK_GET_USER_INFO_MSG_RESULT: Outcome & { data: HostData };
  SDK_APP_SHARE_RESULT: Outcome;
  SDK_INSTALL_SHORTCUT_RESULT: Outcome;
  SDK_GET_SHORTCUT_STATE_RESULT: HostData & { state: number; bHasPrompt: boolean };
  /**
   * `clipboardData` is a string by type even when `bSuccessful` is false, so look at the flag
   * before using the text.
   */
  SDK_GET_CLIPBOARD_DATA_RESULT: Outcome & { clipboardData: string };
  SDK_SET_CLIPBOARD_DATA_RESULT: Outcome & { clipboardData: string };
  SDK_CHECK_DEBUG_WHITE_USER_RESULT: { isWhiteUser: boolean };
  /**
   * May come without a payload, so test for `undefined` before reading `bChange`.
   */
  SDK_CHECK_TIME_CHANGE_RESULT: { bChange: boolean; serverTime: number; bDeviceTime: boolean } | undefined;
  /**
   * The flag is `bSuccess` here and in the next message, not `bSuccessful`, so neither fits code
   * that takes an `Outcome`.
   */
  SDK_GET_USER_CLOUD_STORAGE_REAULT: { bSuccess: boolean; storage: string; bService?: boolean; userData?: unknown };
  SDK_SET_USER_CLOUD_STORAGE_REAULT: { bSuccess: boolean; msg?: string; userData?: string };
  SDK_GET_QQ_GROUP_NUM_RESULT: { numQQGroup: number };
  SDK_JOIN_QQ_GROUP_RESULT: undefined;
  /**
   * `mgrSound` turns this into a pause under a tag of its own. `SDK_SOUND_RESUME` lifts only that
   * tag, so sound stays off while another tag still pauses.
   */
  SDK_SOUND_PAUSE: undefined;
  SDK_SOUND_RESUME: undefined;
  SDK_JUMP_NEW_GUIDE: undefined;
  SDK_LAUNCH_REWARD_RESULT: undefined;
  SDK_WX_OPEN_GAME_CLUB_RESULT: HostData;
  REPORT_CHANNEL_FEED_SCENE_LOADED_RESULT: HostData;
  SDK_GET_USERNUM_IN_RANK_RESULT: HostData;
  SDK_GET_USER_RANK_INFO_RESULT: HostData;
  SDK_GET_RANK_USER_LIST_RESULT: HostData;
  SDK_GET_RANK_RANGE_LIST_RESULT: HostData;
  SDK_REPORT_USER_RANK_INFO_RESULT: HostData;
  SDK_MODIFY_SCORE_BY_ARRAY_RESULT: HostData;
  SDK_GET_RANK_INFO_RESULT: HostData;
  SDK_UPDATE_RANK_USER_DATA_RESULT: HostData;
  SDK_WX_GET_GAME_CLUB_DATA_RESULT: HostData;
  SDK_GET_OPEN_DATA_CANVAS: HostData;
  SDK_GET_DYNAMIC_PAY_INFO: HostData;
  SDK_OPEN_ACCOUNT_CENTER_RESULT: HostData;
  SDK_REPORT_EVENT_TO_THIRD_RESULT: HostData;
  SDK_OPEN_COMMUNITY_RESULT: HostData;
  /**
   * `data` is a whole save record as JSON text and may be absent. When a valid one replaces the
   * local record, the old record is kept as a backup.
   */
  SDK_COVER_LOCAL_STORAGE_RESULT: { data?: string };
  SDK_REPORT_GAME_ROLE_INFO_RESULT: HostData;
  SDK_CLEAN_UP_GAME_ARCHIVE: HostData;
  SDK_ON_CHANNEL_MORE_GAME_REWARD_RESULT: HostData;
  SDK_SHOW_CHANNEL_MORE_GAME_RESULT: HostData;
  SDK_HIDE_CHANNEL_MORE_GAME_RESULT: HostData;
  SDK_SHOW_LAUNCH_REWARD_ICON_RESULT: HostData;
  SDK_HIDE_LAUNCH_REWARD_ICON_RESULT: HostData;
  SDK_OPEN_INVITE_COMMENT_RESULT: HostData;
  SDK_SHOW_FEEDBACK_AND_COMPLAINTS_RESULT: HostData;
  SDK_GET_CHANNEL_USER_ID_RESULT: HostData;
  _tavoframework_inner_ChannelManager_setDebugWhiteUser: boolean;
  _tavoframework_inner_ChannelManager_setNumQQGroup: number;
}
