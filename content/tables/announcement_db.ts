import type { Rows } from '@/config/tables/list';

/**
 * The first key is the current announcement, so a newer date goes on top.
 * A key that is a whole number would lose its place.
 */
export default {
  '2027-01-01': [
    { desc: '[color=#FFB84D]欢迎来到维斯寇拉[/color]', fontSize: 30, storke: 3 },
    { desc: '·  系好红围巾，去找黑雾的源头', fontSize: 21, storke: 0 },
    { desc: '·  每天[color=#CF3743]凌晨5点[/color]补满战斗时间', fontSize: 21, storke: 0 },
    { desc: '·  怒气攒满就会[color=#CF3743]狂暴8秒[/color]，出手又快又狠', fontSize: 21, storke: 0 },
  ],
} satisfies Rows<'announcement_db'>;
