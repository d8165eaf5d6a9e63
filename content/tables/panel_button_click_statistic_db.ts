/*
 * Maps buttons to their statistic ids, by panel and then by button.
 */
import type { Rows } from '@/config/tables/list';
import { tabulate } from './rules/rows';

const COUNTED: Record<string, Record<string, number>> = {
  CustomMainStagePage: { buttonEnter: 32001, buttonGame01: 32002 },
  PanelSecretRealm: { buttonEnter: 32003 },
  PanelGameSettlement: { buttonDouble: 32004 },
};

/**
 * The row repeats both keys, so names are written once, in COUNTED, and cannot drift apart.
 */
export default tabulate(Object.keys(COUNTED), viewName =>
  tabulate(Object.keys(COUNTED[viewName]), buttonVarName => ({
    viewName,
    buttonVarName,
    statisticId: COUNTED[viewName][buttonVarName],
  })),
) satisfies Rows<'panel_button_click_statistic_db'>;
