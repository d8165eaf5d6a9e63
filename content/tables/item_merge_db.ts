/*
 * Lists the merges: ten feathers become one seraph feather.
 */
import type { Rows } from '@/config/tables/list';
import { ITEM } from './rules/items';

export default {
  [ITEM.FEATHER]: { itemId: ITEM.FEATHER, needAmount: 10, mergedItemId: ITEM.SERAPH_FEATHER },
} satisfies Rows<'item_merge_db'>;
