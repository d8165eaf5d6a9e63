/*
 * Makes a row for every panel, starting from one set of defaults without ads. The few panels that
 * differ are listed in ADS, and their fields replace the defaults.
 */
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { STATISTICAL_SID } from '@/config/ids/analytics';
import { Panels } from '@/config/Panels';
import type { Rows } from '@/config/tables/list';
import type { PanelRow } from '@/config/tables/platform';
import { PANEL_NUMBERS } from './rules/panelNumbers';
import { tabulate } from './rules/rows';

const SEE_THROUGH = { deamonAdMode: -1 };

/**
 * A panel not listed here spreads undefined, which adds nothing. Those with SEE_THROUGH change
 * deamonAdMode alone and keep the empty event id.
 */
const ADS: Partial<Record<Panels, Partial<PanelRow>>> = {
  PanelGameSettlement: { triggerAdMode: 1, triggerAdEventId: AD_EVENT_DB_ID.trigger_PanelGameSettlement },
  PanelSetting: { deamonAdMode: 1, deamonAdEventId: AD_EVENT_DB_ID.deamon_PanelSetting },
  PanelGuide: SEE_THROUGH,
  PanelPrompt: SEE_THROUGH,
  PanelGetItemDialog: SEE_THROUGH,
};

export default tabulate(Object.values(Panels), viewName => ({
  viewName,
  panelName: '',
  triggerAdMode: 0,
  triggerAdEventId: '',
  deamonAdMode: 0,
  deamonAdEventId: '',
  durationStatisticId: STATISTICAL_SID.面板时长统计 + PANEL_NUMBERS[viewName],
  channelTriggerModuleIds: [],
  channelSlotModuleIds: [],
  buttonVarNames: [],
  ...ADS[viewName],
})) satisfies Rows<'panel_db'>;
