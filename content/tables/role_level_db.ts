import type { AttributePair } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { grown, range, round } from './rules/numbers';
import { attributeLists, tabulate } from './rules/rows';

const LAST_LEVEL = 500;

/**
 * The first is each level's bargain. Whoever takes what comes first, or what looks best, gets some of both. So does a
 * thumb that taps on where it has found the button for the next level: on short screens the middle card covers that.
 */
const ODD_GAINS: AttributePair[] = [
  ['ATTACK', 3.2],
  ['HP', 9.6],
  ['DEFENSE', 0.75],
];
const EVEN_GAINS: AttributePair[] = [
  ['HP', 19.3],
  ['ATTACK', 1.6],
  ['DEFENSE', 1.5],
];
/** All levels beyond the table offer what its last one does, so that has no bargain. */
const LAST_GAINS: AttributePair[] = [
  ['ATTACK', 3.2],
  ['HP', 19.3],
  ['DEFENSE', 1.5],
];

function gainsOf(level: number): AttributePair[] {
  if (level === LAST_LEVEL) return LAST_GAINS;
  return level % 2 === 1 ? ODD_GAINS : EVEN_GAINS;
}

export default tabulate(range(1, LAST_LEVEL), level => ({
  level,
  needExp: round(15 + 10 * (level - 1) ** 2.05),
  ...attributeLists(gainsOf(level).map(([key, gain]) => [key, round(gain * grown([1, 0.5], level))])),
})) satisfies Rows<'role_level_db'>;
