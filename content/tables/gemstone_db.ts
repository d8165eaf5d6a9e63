/*
 * Makes one gemstone row for every pairing of gem and quality, with the description and the
 * attribute lists drawn from the same value.
 */
import type { Rows } from '@/config/tables/list';
import type { GemstoneRow } from '@/config/tables/stones';
import { bonusText } from './rules/attributes';
import { GEMS, gemId } from './rules/gems';
import { QUALITIES } from './rules/quality';
import { attributeLists, byId } from './rules/rows';

export default byId(
  GEMS.flatMap(gem =>
    QUALITIES.map((quality): GemstoneRow => {
      // Qualities count from 1 and the list from 0, so `values` needs an entry for each quality.
      const value = gem.values[quality - 1];
      return {
        id: gemId(gem, quality),
        name: gem.name,
        icon: `art/items/gem-${gem.picture}`,
        quality,
        desc: bonusText(gem.type, value),
        access: ['金蟾宝箱', '宝石合成'],
        type: gem.type,
        ...attributeLists([[gem.type, value]]),
      };
    }),
  ),
) satisfies Rows<'gemstone_db'>;
