import type { Rows } from '@/config/tables/list';
import { QUALITIES, qualityLook } from './rules/quality';
import { tabulate } from './rules/rows';

/** The highest quality can only be exchanged, which costs enough without a risk. */
const MERGE_CHANCES = [0.8, 0.7, 0.55, 0.4, 0.3, 1];

export default tabulate(QUALITIES, quality => {
  const { color } = qualityLook(quality);
  return {
    mergeSuccessRatio: MERGE_CHANCES[quality - 1],
    boxExp: quality,
    kuangEff: `art/items/gem-setting-${color}`,
    mergeIcon: `art/items/gem-raw-${color}`,
  };
}) satisfies Rows<'gemstone_quality_db'>;
