/*
 * Colours by quality, with key 7 added by hand after the derived ones.
 */
import type { Rows } from '@/config/tables/list';
import { QUALITIES, qualityLook } from './rules/quality';
import { tabulate } from './rules/rows';

export default {
  ...tabulate(QUALITIES, quality => ({ color: qualityLook(quality).nameColcor })),
  7: { color: 'FFE05A' },
} satisfies Rows<'pet_turntable_quality_db'>;
