/*
 * Says how items refill by themselves, up to maxAmount.
 */
import type { Rows } from '@/config/tables/list';
import { DAILY_ADS, ITEM } from './rules/items';
import { byId } from './rules/rows';

/** The game's day turns at five in the morning. */
const DAY_TURN = 5 * 3600;

/**
 * In mode 1 recoverTime is an interval, 3000 seconds for one more level-up coupon. In mode 2 it is
 * a second of the day, so 0 means midnight.
 */
export default byId([
  { id: ITEM.FREE_LEVEL_UP, mode: 1, maxAmount: 4, recoverAmount: 1, recoverTime: 50 * 60 },
  { id: ITEM.PVP_CHALLENGE_ITEM, mode: 2, maxAmount: 5, recoverAmount: 5, recoverTime: 0 },
  { id: ITEM.EQUIPMENT_PROTECTED_ITEM, mode: 2, maxAmount: 99999, recoverAmount: 2, recoverTime: DAY_TURN },
  ...DAILY_ADS.map(({ id, views }) => ({
    id,
    mode: 2 as const,
    maxAmount: views,
    recoverAmount: views,
    recoverTime: DAY_TURN,
  })),
]) satisfies Rows<'item_recover_db'>;
