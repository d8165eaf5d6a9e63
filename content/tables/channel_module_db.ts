/*
 * Gives each channel module id a row. Class and slot view names are derived from the id, and the
 * entry in SPECIFICS, if there is one, is laid over these defaults.
 */
import { CHANNEL_MODULE_DB_ID } from '@/config/ids/rows';
import { Panels } from '@/config/Panels';
import type { Rows } from '@/config/tables/list';
import type { ChannelModuleRow } from '@/config/tables/platform';
import { ITEM } from './rules/items';
import { pascalCase, tabulate } from './rules/rows';

/**
 * The empty view name replaces the derived one. `game_club` takes the same slot mode without this
 * constant and so keeps its derived view.
 */
const DRAWN_BY_HOST = { slotMode: 2, slotUiViewName: '' };
/** A subscription counts until six in the evening of the next day. */
const SUBSCRIPTION_SECONDS = '64800';

/**
 * Ids left out here keep the defaults. `subscribe2` names the class of `subscribe` instead of one
 * derived from its own id, and the first of their params, 1 or 2, tells the two apart.
 */
const SPECIFICS: Partial<Record<CHANNEL_MODULE_DB_ID, Partial<ChannelModuleRow>>> = {
  channel_more_game_single: DRAWN_BY_HOST,
  favorite: DRAWN_BY_HOST,
  grid_ad: DRAWN_BY_HOST,
  recommendation: DRAWN_BY_HOST,
  style_ad: DRAWN_BY_HOST,
  game_club: { slotMode: 2 },
  follow: {
    ...DRAWN_BY_HOST,
    panelViewName: Panels.PanelFollow,
    rewards: [
      [ITEM.COIN, 2000],
      [ITEM.EQUIPMENT_PROTECTED_ITEM, 2],
    ],
  },
  shortcut: { panelViewName: Panels.PanelShortcut, rewards: [[ITEM.COIN, 1000]] },
  launch_reward: { panelViewName: Panels.PanelSideReward, rewards: [[ITEM.COIN, 100]] },
  jump_game_reward: { panelViewName: Panels.PanelJumpGameReward },
  link_share: { rewards: [[ITEM.COIN, 200]] },
  video_recorder: { rewards: [[ITEM.COIN, 200]] },
  subscribe: { rewards: [[ITEM.EQUIPMENT_PROTECTED_ITEM, 2]], params: ['1', SUBSCRIPTION_SECONDS] },
  subscribe2: {
    moduleClassName: 'ChannelModuleSubscribe',
    panelViewName: Panels.PanelSubscribe2,
    rewards: [[ITEM.COIN, 500]],
    params: ['2', SUBSCRIPTION_SECONDS],
  },
};

/**
 * The specifics must be spread last to win over the defaults. They replace whole fields, so a list
 * of rewards is never merged.
 */
export default tabulate(Object.values(CHANNEL_MODULE_DB_ID), id => ({
  id,
  name: id,
  moduleClassName: `ChannelModule${pascalCase(id)}`,
  slotMode: 1,
  slotUiViewName: `CustomChannelSlotUi${pascalCase(id)}`,
  panelViewName: '',
  rewards: [],
  params: [],
  ...SPECIFICS[id],
})) satisfies Rows<'channel_module_db'>;
