/*
 * Makes one invitation task for each number of friends: `invite_5` asks for a share count of at
 * least 5.
 */
import type { Rows } from '@/config/tables/list';
import type { BaseTaskRow } from '@/config/tables/progress';
import { byId } from './rules/rows';

export default byId(
  [1, 3, 5, 10, 20].map(
    (friends): BaseTaskRow => ({
      id: `invite_${friends}`,
      exeMsg: 'MSG_SHARE_SUCCESS_AMOUNT',
      param: '',
      symbol: 'GREATOREQUAL',
      exeValue: friends,
      bDefaultUnlock: true,
    }),
  ),
) satisfies Rows<'base_task_db'>;
