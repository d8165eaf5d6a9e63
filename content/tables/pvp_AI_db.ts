import type { AttributePair } from '@/config/tables/hero';
import type { Rows } from '@/config/tables/list';
import { along, type Curve, range, round } from './rules/numbers';
import { attributeLists, keyed } from './rules/rows';

/** An even match for a player, as shares of the common monster on the stage after his. */
const EVEN_MATCH = { ATTACK: 0.48, HP: 2.55 };
/**
 * A guard has no skills. So he takes more blows than his equal among the players, and deals a heavy one now and then,
 * which also leaves the weaker side a chance. The shown power counts neither, and therefore tells how hard he is.
 */
const IN_PLACE_OF_SKILLS: AttributePair[] = [
  ['DAMAGE_REDUCTION', 0.65],
  ['CRITICAL_RATIO', 0.2],
  ['CRITICAL_DAMAGE', 4],
];

/**
 * How many times an even match a guard is, by his score. At the foot of a full list, where each day begins, easy ones
 * and hard ones stand side by side, so that everybody has a choice, also on days when he lags behind his stage.
 */
const STRENGTHS: Curve = [
  [800, 0.75],
  [1150, 0.8],
  [1160, 1.1],
  [1200, 1.6],
];

export default keyed(
  range(80, 120).map(tens => {
    const strength = along(STRENGTHS, 10 * tens);
    return {
      score: 10 * tens,
      ...attributeLists([
        ['ATTACK', round(EVEN_MATCH.ATTACK * strength, 3)],
        ['HP', round(EVEN_MATCH.HP * strength, 3)],
        ...IN_PLACE_OF_SKILLS,
      ]),
    };
  }),
  row => row.score,
) satisfies Rows<'pvp_AI_db'>;
