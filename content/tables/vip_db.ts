/*
 * Builds the VIP rows, in which both attributes grow by 0.01 per level.
 */
import type { VipRow } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { keyed } from './rules/rows';

/**
 * The index is the level, so leaving level 0 takes 5 and the last row is level 5.
 */
const ADS_TO_LEAVE_LEVEL = [5, 15, 40, 100, 250, 600];

export default keyed(
  ADS_TO_LEAVE_LEVEL.map(
    (levelUpExp, level): VipRow => ({
      level,
      levelUpExp,
      attributes: [
        ['DROP_RATIO', level / 100],
        ['MARK_SPEED', level / 100],
      ],
      dailyRewards: [],
    }),
  ),
  row => row.level,
) satisfies Rows<'vip_db'>;
