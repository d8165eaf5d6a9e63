import type { Rows } from '@/config/tables/list';
import { along, type Curve, range, round } from './rules/numbers';
import { attributeLists, keyed } from './rules/rows';

/**
 * An even match for a player, as shares of the common monster ahead of him. A guard has no skills, and so more life
 * than his equal among the players.
 */
const EVEN_MATCH = { ATTACK: 0.73, HP: 5 };

/**
 * How many times that a guard is, by his score. At the foot of a full list, where each day begins, the easy ones and
 * the hard ones stand side by side, so that everybody has a choice.
 */
const STRENGTHS: Curve = [
  [800, 0.8],
  [1150, 0.9],
  [1160, 1.13],
  [1200, 1.5],
];

export default keyed(
  range(80, 120).map(tens => {
    const strength = along(STRENGTHS, 10 * tens);
    return {
      score: 10 * tens,
      ...attributeLists([
        ['ATTACK', round(EVEN_MATCH.ATTACK * strength, 3)],
        ['HP', round(EVEN_MATCH.HP * strength, 3)],
      ]),
    };
  }),
  row => row.score,
) satisfies Rows<'pvp_AI_db'>;
