// Remote switches, advertisements, statistics and channel features.
import type { ItemPair } from '../Const';

export interface CopRow {
  id: string;
  name: string;
  /** I, S, B, or a list of them: IA, SA, BA. */
  type: string;
  value: string;
}

/** Names the element of a list switch that holds a chance in percent. */
export interface RatioSwitch {
  ratioCopId: string;
  ratioCopIndex: number;
}

export interface AdEventRow extends RatioSwitch {
  id: string;
  name: string;
  condition: string;
  cdCopId: string;
  cdCopIndex: number;
  cdGroup: string;
  cdMode: number;
  /** The item whose amount counts the views left, empty for no limit. */
  remainCountItemId: string;
  rewrds: ItemPair[];
  rewardBoxIds: string[];
  layout: number[];
  advId: string;
  advType?: string;
}

export interface PanelRow {
  viewName: string;
  panelName: string;
  triggerAdMode: number;
  triggerAdEventId: string;
  /** 1 shows the standing ad, 0 hides that of lower panels, -1 lets it through. */
  deamonAdMode: number;
  deamonAdEventId: string;
  customAdMode?: number;
  customAdEventId?: string;
  durationStatisticId: number;
  channelTriggerModuleIds: string[];
  channelSlotModuleIds: string[];
  buttonVarNames: string[];
}

export interface PanelButtonClickStatisticRow {
  viewName: string;
  buttonVarName: string;
  statisticId: number;
}

export interface ChannelModuleRow {
  id: string;
  name: string;
  moduleClassName: string;
  /** 1 where the game draws the slot, else the host does. */
  slotMode: number;
  slotUiViewName: string;
  panelViewName: string;
  rewards: ItemPair[];
  params: string[];
}

export interface ChannelSlotRow extends RatioSwitch {
  moduleId: string;
  viewName: string;
}

export interface ChannelTriggerRow extends RatioSwitch {
  moduleId: string;
  viewName: string;
  viewEventUrl: string;
  condition: string;
}

export interface PlatformTables {
  cop_db: CopRow;
  ad_event_db: AdEventRow;
  panel_db: PanelRow;
  panel_button_click_statistic_db: PanelButtonClickStatisticRow;
  channel_module_db: ChannelModuleRow;
  channel_slot_db: ChannelSlotRow;
  channel_trigger_db: ChannelTriggerRow;
}
