import { ITEM_ID } from '@/config/Const';
import { PVP_RANK_ID } from '@/contract/rankings';
import { CTools } from '@/foundation/CTools';
import { Tools } from '@/foundation/Tools';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrItemRecover } from '@/systems/mgrItemRecover';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRank } from '@/systems/mgrRank';
import { nextMidnight } from '@/systems/rules/days';
import type { UiObject } from '@/toolkit/objects/UiObject';
import type { UiText } from '@/toolkit/text/UiText';

const TICKET = ITEM_ID.PVP_CHALLENGE_ITEM;
const AN_HOUR = 3600;

interface TicketLabels {
  labelCount: UiText;
  labelCountRecoverTime: UiText;
}

/** Writes the tickets and the time to the next one, followed by `suffix`. `countdown` hides while none is coming. */
export function showTickets(labels: TicketLabels, countdown: UiObject, suffix: string): void {
  const count = mgrItems.getItemAmount(TICKET);
  const cap = mgrItemRecover.getRecoverMaxAmount(TICKET);
  labels.labelCount.text = `${count}/${cap}`;
  countdown.visible = count < cap;
  if (!countdown.visible) return;

  const seconds = mgrItemRecover.getRecoverRemainTime(TICKET) ?? 0;
  // The tickets come back at midnight, which is hours away for most of the day.
  const pattern = seconds < AN_HOUR ? '%M:%S' : '%H:%M:%S';
  labels.labelCountRecoverTime.text = Tools.formatTime(seconds, pattern) + suffix;
}

/** How long the arena's period still runs: to the host's midnight, or to that of a device whose host doesn't tell. */
export function periodTimeLeft(): string {
  const now = mgrGameTimer.getRealWorldTime();
  return CTools.calcTimeInDayHourMinute(mgrRank.getRestPeriodTime(PVP_RANK_ID) ?? nextMidnight(now) - now);
}
