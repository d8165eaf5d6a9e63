/*
 * Gives every value of MARK_TYPE the same num, 2.
 */
import { MARK_TYPE } from '@/config/kinds';
import type { Rows } from '@/config/tables/list';
import { tabulate } from './rules/rows';

export default tabulate(Object.values(MARK_TYPE), () => ({ num: 2 })) satisfies Rows<'mark_pool_db'>;
