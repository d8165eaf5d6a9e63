/*
 * Builds the rows of advertisement events in three groups: one trigger and one `deamon_` row for
 * each view, and one row for each rewarded event. They all start from the same blank row and
 * replace only the fields in which they differ.
 */
import { AD_EVENT_DB_ID, AD_VIEW_NAMES, REWARD_AD_EVENT_IDS } from '@/config/ids/adEvents';
import { COP_DB_ID } from '@/config/ids/rows';
import type { Rows } from '@/config/tables/list';
import type { AdEventRow } from '@/config/tables/platform';
import { DAILY_ADS, ITEM } from './rules/items';
import { byId } from './rules/rows';

function adEvent(id: string, ratioCopId: COP_DB_ID, advId: string): AdEventRow {
  return {
    id,
    name: '',
    condition: '',
    ratioCopId,
    ratioCopIndex: 0,
    cdCopId: '',
    cdCopIndex: 0,
    cdGroup: '',
    cdMode: 0,
    remainCountItemId: '',
    rewrds: [],
    rewardBoxIds: [],
    layout: [],
    advId,
  };
}

/** The screens hand out what their advertisements earn; only the side game's purse is paid from here. */
function rewarded(id: AD_EVENT_DB_ID): AdEventRow {
  // An event without a daily limit finds nothing here, and its row then keeps an empty count item
  // and no cooldown.
  const limit = DAILY_ADS.find(({ event }) => event === id);
  return {
    ...adEvent(id, 'a_reward_ad_ratios', '1001'),
    remainCountItemId: limit?.id ?? '',
    cdCopId: limit?.coolsDown ? COP_DB_ID.a_ad_cds : '',
    rewrds: id === AD_EVENT_DB_ID.reward_start_secondary_game ? [[ITEM.COIN, 200]] : [],
  };
}

/**
 * The prefixes keep the two rows of a view apart. Triggers use element 1 of the cooldown switch,
 * while rewarded events stay at element 0.
 */
export default byId([
  ...AD_VIEW_NAMES.map(view => ({
    ...adEvent(`trigger_${view}`, 'a_trigger_ad_ratios', '2001'),
    cdCopId: COP_DB_ID.a_ad_cds,
    cdCopIndex: 1,
    cdGroup: 'trigger',
  })),
  ...AD_VIEW_NAMES.map(view => adEvent(`deamon_${view}`, 'a_deamon_ad_ratios', '3001')),
  ...REWARD_AD_EVENT_IDS.map(rewarded),
]) satisfies Rows<'ad_event_db'>;
