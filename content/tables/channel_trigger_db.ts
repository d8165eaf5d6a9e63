import { type CHANNEL_MODULE_DB_ID, COP_DB_ID } from '@/config/ids/rows';
import type { Panels } from '@/config/Panels';
import type { Rows } from '@/config/tables/list';

function trigger(
  moduleId: CHANNEL_MODULE_DB_ID,
  viewName: Panels,
  event: string,
  ratioCopIndex: number,
): Rows<'channel_trigger_db'> {
  const viewEventUrl = `event://${viewName}/${event}`;
  const ratioCopId = COP_DB_ID.a_shortcut_ratios;
  return { [moduleId]: [{ moduleId, viewName, viewEventUrl, condition: '', ratioCopId, ratioCopIndex }] };
}

/** Each asks at a moment of its own, which no guide leads through, and only where a host raises its switch. */
export default {
  ...trigger('shortcut', 'PanelEnergy', 'close', 1),
  // The arena also closes when a duel begins.
  ...trigger('subscribe2', 'PanelPvp', 'buttonBack/click', 2),
  ...trigger('follow', 'PanelShop', 'close', 3),
  // It asks on every event, so it gets one that happens once a launch.
  ...trigger('favorite', 'PanelLoading', 'close', 4),
} satisfies Rows<'channel_trigger_db'>;
