import { CHANNEL_MODULE_DB_ID, COP_DB_ID } from '@/config/ids/rows';
import { Panels } from '@/config/Panels';
import type { Rows } from '@/config/tables/list';
import { tabulate } from './rules/rows';

/** Both ask when the day's play is over, and only where a host raises the switch. */
export default tabulate([CHANNEL_MODULE_DB_ID.shortcut, CHANNEL_MODULE_DB_ID.subscribe2], moduleId => [
  {
    moduleId,
    viewName: Panels.PanelEnergy,
    viewEventUrl: 'event://PanelEnergy/close',
    condition: '',
    ratioCopId: COP_DB_ID.a_shortcut_ratios,
    ratioCopIndex: 1,
  },
]) satisfies Rows<'channel_trigger_db'>;
