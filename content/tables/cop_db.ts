/*
 * Turns a flat list of switches, ratios and texts into the rows of `cop_db`. Each id in VALUES
 * becomes one row: its type follows from the part of the id before the first underscore, and its
 * value is written as a single string. The id doubles as the row's name.
 */
import type { COP_DB_ID } from '@/config/ids/rows';
import type { Rows } from '@/config/tables/list';
import { byId } from './rules/rows';

/**
 * An id whose prefix is not listed here gets `undefined` as its type. `rank_black_uids` is cut to
 * `rank`, so its type is `SA`.
 */
const TYPE_OF_PREFIX: Record<string, string> = { a: 'IA', b: 'B', i: 'I', s: 'S', rank: 'SA' };

/** The values of a release on a plain web page. A host may override them. */
const VALUES: Record<COP_DB_ID, string | number | boolean | number[]> = {
  b_single_player_game: true,
  b_open_game01: true,
  b_share_enabled: true,
  b_video_recorder_enabled: true,
  b_show_cdk: true,
  b_invaite_reward: true,
  b_close_rank: false,
  b_close_start_plot: false,
  b_douyin_material: false,
  b_internal_material: false,
  b_follow_kuaishou: false,
  b_show_douyin_more_game: false,
  b_show_shortcut_wx: false,
  b_show_start_reward: false,
  b_skip_first_conversion: false,
  a_reward_ad_ratios: [100],
  a_video_recorder_ratios: [100, 100],
  a_privacy_policy_ratios: [0, 100],
  a_trigger_ad_ratios: [0],
  a_deamon_ad_ratios: [0, 0, 0],
  a_jump_game_reward_ratios: [0],
  a_jump_game_single_ratios: [0, 0],
  a_launch_reward_ratios: [0],
  a_leisure_ratios: [0, 0],
  a_channel_more_game: [0, 0, 0, 0, 0, 0, 0],
  a_shortcut_ratios: [0, 0, 0, 0, 0, 0, 0],
  a_ad_cds: [60, 180],
  i_privacy_mode: 0,
  i_subscribe_pop_cd: 86400,
  rank_black_uids: [],
  s_game_name: '维斯寇拉',
  s_kefu_text:
    '进度只存在这个浏览器里，有的浏览器七天没来就会清空。有「存档」按钮请常点，以便找回。清除数据或换设备后，存档也找不回。',
};

/**
 * `flat` lets single values and lists take the same path: `true` becomes "true", `[60, 180]`
 * becomes "60;180", and an empty list becomes "".
 */
export default byId(
  Object.entries(VALUES).map(([id, value]) => ({
    id,
    name: id,
    type: TYPE_OF_PREFIX[id.split('_')[0]],
    value: [value].flat().join(';'),
  })),
) satisfies Rows<'cop_db'>;
