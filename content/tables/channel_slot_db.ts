import type { CHANNEL_MODULE_DB_ID, COP_DB_ID } from '@/config/ids/rows';
import type { Panels } from '@/config/Panels';
import type { Rows } from '@/config/tables/list';

function slot(
  moduleId: CHANNEL_MODULE_DB_ID,
  panels: Panels | Panels[],
  ratioCopId: COP_DB_ID,
  ratioCopIndex = 0,
): Rows<'channel_slot_db'> {
  const rows = [panels].flat().map(viewName => [viewName, { moduleId, viewName, ratioCopId, ratioCopIndex }]);
  return { [moduleId]: Object.fromEntries(rows) };
}

/** Each feature has its own element of a switch, so a host can raise one without the others. */
export default {
  // A recording starts in the battle, and can still be ended and shared beside its result.
  ...slot('video_recorder', ['PanelGame', 'PanelGameSettlement'], 'a_video_recorder_ratios'),
  ...slot('link_share', 'PanelGameSettlement', 'a_video_recorder_ratios', 1),
  ...slot('privacy_policy', 'PanelSetting', 'a_privacy_policy_ratios'),
  ...slot('4399_logo', 'PanelMain', 'a_privacy_policy_ratios', 1),
  ...slot('leisure', 'PanelSetting', 'a_leisure_ratios'),
  ...slot('game_club', 'PanelSetting', 'a_leisure_ratios', 1),
  // The elements 1 to 4 are those of the triggers.
  ...slot('shortcut', 'PanelSetting', 'a_shortcut_ratios'),
  ...slot('subscribe', 'PanelShop', 'a_shortcut_ratios', 5),
  ...slot('subscribe2', 'PanelAnnounceMent', 'a_shortcut_ratios', 6),
  ...slot('launch_reward', 'PanelMain', 'a_launch_reward_ratios'),
  ...slot('jump_game_reward', 'PanelEnergy', 'a_jump_game_reward_ratios'),
  ...slot('jump_game_single', 'PanelEnergy', 'a_jump_game_single_ratios'),
  ...slot('jump_game_list', 'PanelEnergy', 'a_jump_game_single_ratios', 1),
  // The elements 0 and 1 show the host's list beside two dialogs.
  ...slot('channel_more_game_list', 'PanelMain', 'a_channel_more_game', 2),
  ...slot('channel_more_game_single', 'PanelShop', 'a_channel_more_game', 3),
  ...slot('more_game_box', 'PanelMain', 'a_channel_more_game', 4),
  ...slot('tavo_more_game', 'PanelMain', 'a_channel_more_game', 5),
  ...slot('recommendation', 'PanelPvpSettlement', 'a_channel_more_game', 6),
  // The element 0 is the banner's. The element also names a style ad to the host: this one is 4002.
  ...slot('style_ad', 'PanelGameBag', 'a_deamon_ad_ratios', 1),
  ...slot('grid_ad', 'PanelPreSecondaryGame', 'a_deamon_ad_ratios', 2),
} satisfies Rows<'channel_slot_db'>;
