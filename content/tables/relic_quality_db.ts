/*
 * Derives the look and base figures of each relic quality, with one colour choosing both medal and
 * light.
 */
import type { Rows } from '@/config/tables/list';
import { grown, round } from './rules/numbers';
import { QUALITIES, qualityLook } from './rules/quality';
import { tabulate } from './rules/rows';

/**
 * Halving rounds up, so qualities 3 and 4 both get 2 in baseAttributeNumWeights.
 */
export default tabulate(QUALITIES, quality => {
  const { color, nameColcor, nameStrokeColor } = qualityLook(quality);
  return {
    nameColcor,
    nameStrokeColor,
    bgIcon: `art/common/medal-${color}`,
    coreEff: `ui://remainCore/light-${color}`,
    baseAttributeNumWeights: [[Math.ceil(quality / 2), 1]],
    charactRatio: round(grown([0.12, 0.06], quality), 2),
  };
}) satisfies Rows<'relic_quality_db'>;
