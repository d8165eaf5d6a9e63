/*
 * Picks the cell and title pictures for each pet quality by its colour.
 */
import type { Rows } from '@/config/tables/list';
import { PET_QUALITIES } from './rules/pets';
import { qualityLook } from './rules/quality';
import { tabulate } from './rules/rows';

export default tabulate(PET_QUALITIES, quality => {
  const { color } = qualityLook(quality);
  const title = `art/common/quality-${color}`;
  // Both title fields share one picture.
  return { qualityBg: `art/common/cell-${color}`, outputQuality: title, qualityTitle: title };
}) satisfies Rows<'pet_quality_db'>;
