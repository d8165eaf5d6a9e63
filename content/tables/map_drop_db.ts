/*
 * Links each drop level to its drop, as level 5 to equipmentDrop_5.
 */
import type { Rows } from '@/config/tables/list';
import { DROP_LEVELS } from './rules/road';
import { tabulate } from './rules/rows';

export default tabulate(DROP_LEVELS, level => ({
  level,
  dropId: `equipmentDrop_${level}`,
})) satisfies Rows<'map_drop_db'>;
