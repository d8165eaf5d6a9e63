/*
 * Turns the base tasks, in table order, into invitation rewards whose ids start at 1.
 */
import type { Rows } from '@/config/tables/list';
import base_task_db from './base_task_db';
import { byId } from './rules/rows';

/**
 * Matched to tasks by position, so a sixth task would have no goldNum.
 */
const COINS = [500, 1000, 1500, 3000, 6000];

export default byId(
  Object.values(base_task_db).map((task, index) => ({
    id: index + 1,
    desc: `邀请${task.exeValue}位好友同行`,
    goldNum: COINS[index],
    baseTaskId: task.id,
    statisId: 91001 + index,
  })),
) satisfies Rows<'invite_reward_db'>;
