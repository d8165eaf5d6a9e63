/*
 * Lists slots 1 to 8 and slot 101, each with empty unlock condition texts.
 */
import type { Rows } from '@/config/tables/list';
import { range } from './rules/numbers';
import { tabulate } from './rules/rows';

const CORE_SLOT = 101;

export default tabulate([...range(1, 8), CORE_SLOT], id => ({
  id,
  unlockCondition: '',
  unlockConditionDesc: '',
})) satisfies Rows<'relic_slot_db'>;
