/*
 * One row under key 1; ten boxes cost 4500 instead of 5000.
 */
import type { Rows } from '@/config/tables/list';

export default { 1: { freeBoxCd: 55, boxOneCost: 500, boxTenCost: 4500 } } satisfies Rows<'gemstone_base_config_db'>;
