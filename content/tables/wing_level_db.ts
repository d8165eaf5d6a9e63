/*
 * Builds a row for each wing level up to the growth limit, with its grade, its cost and the wing
 * that goes with the grade.
 */
import type { ItemPair } from '@/config/Const';
import type { Rows } from '@/config/tables/list';
import { GROWTH_LIMIT } from '@/contract/limits';
import { ITEM } from './rules/items';
import { grown, range, round } from './rules/numbers';
import { tabulate } from './rules/rows';
import { LEVELS_IN_GRADE, WINGS } from './rules/wings';

const FIRST_SERAPH_LEVEL = 51;

/** The high levels are paid in seraph feathers, each worth ten plain ones. */
function costAt(level: number): ItemPair {
  const feathers = grown([5, 0.7], level);
  return level < FIRST_SERAPH_LEVEL ? [ITEM.FEATHER, round(feathers)] : [ITEM.SERAPH_FEATHER, round(feathers / 10)];
}

export default tabulate(range(1, GROWTH_LIMIT.wingLevel), level => {
  // Rounding up puts levels 1 to 10 in grade 1 and level 11 in grade 2.
  const grade = Math.ceil(level / LEVELS_IN_GRADE);
  // Grade 4 brings no new wing, so it keeps wings-feather from grade 3.
  const wing = WINGS.findLast(({ fromGrade }) => fromGrade <= grade) ?? WINGS[0];
  return {
    level,
    grade,
    upgradeCost: costAt(level),
    increaseFactor: 20 * level,
    reduceFactor: 20 * level,
    wingId: wing.id,
  };
}) satisfies Rows<'wing_level_db'>;
