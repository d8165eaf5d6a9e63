import type { Rows } from '@/config/tables/list';

/** The first key is the current announcement, so a newer date goes on top. */
export default {
  '2027-01-01': [
    { desc: '欢迎来到维斯寇拉', fontSize: 30, storke: 6 },
    { desc: '· 系好红围巾，去找黑雾的源头', fontSize: 21, storke: 0 },
    { desc: '· 每天凌晨5点补满战斗时间', fontSize: 21, storke: 0 },
  ],
} satisfies Rows<'announcement_db'>;
