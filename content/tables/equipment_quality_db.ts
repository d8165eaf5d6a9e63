/*
 * Builds the look of each quality: the shared look plus picture paths that end in its colour.
 * Quality 1 gets no drop effect.
 */
import type { Rows } from '@/config/tables/list';
import { QUALITIES, qualityLook } from './rules/quality';
import { tabulate } from './rules/rows';

export default tabulate(QUALITIES, quality => {
  // The colour is taken out because it belongs in the paths, not in the row.
  const { color, ...look } = qualityLook(quality);
  return {
    ...look,
    qualityBg: `art/common/cell-${color}`,
    qualityBgFromItem: `art/common/cell-${color}`,
    nameIcon: `art/common/quality-${color}`,
    dropLvlBg: `art/drop-rows/drop-row-${color}`,
    selectLight: 'art/common/rays-even',
    dropEffUrl: quality === 1 ? '' : `game/fx/drop/${color}`,
  };
}) satisfies Rows<'equipment_quality_db'>;
