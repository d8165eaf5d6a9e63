/*
 * Gives each gear part a row that holds only its name.
 */
import type { Rows } from '@/config/tables/list';
import { GEAR_PARTS } from './rules/gear';
import { forEachId } from './rules/rows';

export default forEachId(GEAR_PARTS, ({ name }) => ({ name })) satisfies Rows<'equipment_part_db'>;
