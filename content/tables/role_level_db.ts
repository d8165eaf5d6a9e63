import type { AttributePair } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { grown, range, round } from './rules/numbers';
import { attributeLists, tabulate } from './rules/rows';

const FIRST_GAINS: AttributePair[] = [
  ['ATTACK', 3.2],
  ['DEFENSE', 1.5],
  ['HP', 19.3],
];

export default tabulate(range(1, 500), level => ({
  level,
  needExp: round(15 + 10 * (level - 1) ** 2.05),
  ...attributeLists(FIRST_GAINS.map(([key, gain]) => [key, round(gain * grown([1, 0.5], level))])),
})) satisfies Rows<'role_level_db'>;
