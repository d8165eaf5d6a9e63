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

export default {
  // A recording starts in the battle, and can still be ended and shared beside its result.
  ...slot('video_recorder', ['PanelGame', 'PanelGameSettlement'], 'a_video_recorder_ratios'),
  ...slot('link_share', 'PanelGameSettlement', 'a_video_recorder_ratios', 1),
  ...slot('privacy_policy', 'PanelSetting', 'a_privacy_policy_ratios'),
  ...slot('leisure', 'PanelSetting', 'a_leisure_ratios'),
  ...slot('shortcut', 'PanelSetting', 'a_shortcut_ratios'),
  ...slot('launch_reward', 'PanelMain', 'a_launch_reward_ratios'),
  ...slot('jump_game_reward', 'PanelEnergy', 'a_jump_game_reward_ratios'),
  ...slot('jump_game_single', 'PanelEnergy', 'a_jump_game_single_ratios'),
} satisfies Rows<'channel_slot_db'>;
