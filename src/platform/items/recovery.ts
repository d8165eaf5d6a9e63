// How an item comes back with time. Stamps are seconds of the device clock.
import * as v from 'valibot';
import { number, text } from '@/config/optionalTable';
import { calcTimeInDay, calcTimeInWeek, getTimeByParam, isOneMonth } from '@/foundation/helpers/calendar';
import { log } from '@/foundation/log';

/**
 * The meaning of recoverTime depends on the mode: the period in seconds for mode 1, the offset
 * from the start of the day or week for modes 2 and 3, unused for mode 4. With recoverOperation 1
 * the amount is added; otherwise it replaces what is held.
 */
export const RecoverRule = v.looseObject({
  itemId: text,
  condition: text,
  maxAmount: number,
  mode: number,
  recoverTime: number,
  recoverOperation: number,
  recoverAmount: number,
});
export type RecoverRule = v.InferOutput<typeof RecoverRule>;

/** An amount, and the time from which its recovery counts: 0 while it doesn't. */
export interface Stock {
  held: number;
  last: number;
}

/**
 * The number of recoveries that have come due, and the stamp to keep afterwards.
 */
interface Due {
  count: number;
  last: number;
}

const MODE = { PERIODIC: 1, DAILY: 2, WEEKLY: 3, MONTHLY: 4 };
const ADD = 1;
const DAY = 86400;

/** The stock as it should be now, and how many recoveries brought it there. */
export function recover(rule: RecoverRule, { held, last }: Stock, now: number): Stock & Due {
  const adds = rule.recoverOperation === ADD;
  // Clearing the stamp keeps time spent at the maximum from counting; once the amount drops,
  // counting starts afresh.
  if (adds && held >= rule.maxAmount) return { held, last: 0, count: 0 };

  const due = dueRecoveries(rule, { held, last }, now);
  if (due.count <= 0) return { held, ...due };
  // Setting ignores maxAmount, and several due recoveries have the same effect as one.
  if (!adds) return { held: rule.recoverAmount, ...due };

  // With 6 held, 1 for each recovery and 11 due, 17 is cut to a maximum of 7 and counting stops.
  const grown = held + rule.recoverAmount * due.count;
  return grown < rule.maxAmount ? { held: grown, ...due } : { held: rule.maxAmount, last: 0, count: due.count };
}

export function secondsToRecovery(rule: RecoverRule, last: number, now: number): number | undefined {
  switch (rule.mode) {
    case MODE.PERIODIC:
      return last > 0 ? Math.max(0, last + rule.recoverTime - now) : undefined;
    case MODE.DAILY:
    case MODE.WEEKLY:
      // The next point is one period after the latest; exactly on a point this gives 0.
      return latestPoint(rule, now) + periodOf(rule) - now;
    case MODE.MONTHLY: {
      const today = new Date(now * 1000);
      // getMonth starts at 0, so adding 2 names the following month counted from 1: July is 6 and
      // gives 8.
      return getTimeByParam(today.getFullYear(), today.getMonth() + 2, 1) - now;
    }
    default:
      log.warn('警告] ItemManager.getRecoverRemainTime 未知mode', rule.mode);
      return undefined;
  }
}

function dueRecoveries(rule: RecoverRule, { held, last }: Stock, now: number): Due {
  // A stamp ahead of now, left when the clock is set back, doesn't count, so no recovery is
  // granted for it.
  const isCounting = last > 0 && last <= now;
  switch (rule.mode) {
    case MODE.PERIODIC: {
      // Counting starts now, except for a full item without a stamp, which stays unstamped.
      if (!isCounting) return { count: 0, last: last <= 0 && held >= rule.maxAmount ? last : now };
      const count = Math.floor((now - last) / rule.recoverTime);
      // Advances by whole periods only, so the remainder isn't lost: 701 seconds at 600 each give
      // 1 and carry over 101.
      return { count, last: last + count * rule.recoverTime };
    }
    case MODE.DAILY:
    case MODE.WEEKLY: {
      const point = latestPoint(rule, now);
      if (!isCounting) return { count: 0, last: point };
      // Needs both a point passed since the stamp and a full period elapsed.
      const count = point > last ? Math.floor((now - last) / periodOf(rule)) : 0;
      return { count, last: count > 0 ? point : last };
    }
    case MODE.MONTHLY:
      // At most one recovery, however many months have passed; without a stamp it is due at once.
      return last > 0 && isOneMonth(last, now) ? { count: 0, last } : { count: 1, last: now };
    default:
      log.warn('警告] mgrItem.refreshRecoverItem 未知mode', rule.itemId, rule.mode);
      return { count: 0, last };
  }
}

function periodOf(rule: RecoverRule): number {
  return rule.mode === MODE.DAILY ? DAY : 7 * DAY;
}

/** The latest moment before now that lies `recoverTime` after the start of a day or a week. */
function latestPoint(rule: RecoverRule, now: number): number {
  const start = Math.round(now - (rule.mode === MODE.DAILY ? calcTimeInDay(now) : calcTimeInWeek(now)));
  const point = start + rule.recoverTime;
  // A point still to come today gives yesterday's: at 4:00 with an offset of five hours, the
  // latest is 5:00 the day before.
  return point < now ? point : point - periodOf(rule);
}
