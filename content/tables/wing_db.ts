/*
 * Builds the wing table, deriving art paths from the rig id. The wing of grade 1 opens by passing
 * a stage, the later ones by reaching a wing level.
 */
import type { Rows } from '@/config/tables/list';
import { grown } from './rules/numbers';
import { forEachId, stagePassed } from './rules/rows';
import { LEVELS_IN_GRADE, WING_UNLOCK_STAGE, WINGS } from './rules/wings';

export default forEachId(WINGS, ({ id, name, fromGrade }) => ({
  id,
  name,
  icon: `art/items/item-${id}`,
  spineUrl: `skeletons/${id}`,
  condition: fromGrade === 1 ? stagePassed(WING_UNLOCK_STAGE) : `WING_LEVEL>=${grown([1, LEVELS_IN_GRADE], fromGrade)}`,
  unlockDesc: `羽翼${fromGrade}阶解锁`,
})) satisfies Rows<'wing_db'>;
