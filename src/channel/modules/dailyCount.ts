import { Tools } from '@/foundation/Tools';
import { isToday } from './ChannelModuleBase';

export const NO_REWARDS = { dailyReceivedCount: 0, lastResetTime: 0 };

/** The rewards paid today, by a stored count. A day turns only when the game starts, not while it runs. */
export function countOfToday({ dailyReceivedCount, lastResetTime }: typeof NO_REWARDS): typeof NO_REWARDS {
  if (isToday(lastResetTime)) return { dailyReceivedCount, lastResetTime };
  return { dailyReceivedCount: 0, lastResetTime: Tools.time() };
}
