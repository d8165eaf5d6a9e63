/*
 * Builds the chests of each stage: one on the road, and the side chests that the stage's map
 * module names.
 */
import type { Rows } from '@/config/tables/list';
import type { StageBoxRow } from '@/config/tables/stages';
import { chapterOf, moduleOf, STAGES } from './rules/road';
import { tabulate } from './rules/rows';

/** From here on, the first side chest of every chapter holds an egg. */
const FIRST_EGG_STAGE = 16;

function chest(stage: number, id: string): StageBoxRow {
  const dropPosName = `${id}_dropPos`;
  if (id === 'road') return { dropIds: [`chest_${stage}`], dropCount: -1, dropPosName };

  // All three conditions must hold, so a side1 chest at the second place of a chapter has the
  // plain side drop.
  const hasEgg = id === 'side1' && stage >= FIRST_EGG_STAGE && chapterOf(stage).place === 1;
  return { dropIds: hasEgg ? ['egg', 'side'] : ['side'], dropCount: 1, dropPosName };
}

export default tabulate(STAGES, stage =>
  tabulate(['road', ...moduleOf(stage).sideChests], id => chest(stage, id)),
) satisfies Rows<'stage_box_db'>;
