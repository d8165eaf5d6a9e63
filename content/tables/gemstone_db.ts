import type { Rows } from '@/config/tables/list';
import type { GemstoneRow } from '@/config/tables/stones';
import { bonusText } from './rules/attributes';
import { GEMS, gemId } from './rules/gems';
import { round } from './rules/numbers';
import { QUALITIES } from './rules/quality';
import { attributeLists, byId } from './rules/rows';

const WORTH_OF_QUALITY = [1, 1.75, 2.6, 3.75, 5, 6.5];
/** Values are multiples of this, since 2.01% would read as a slip. */
const STEP = 0.0005;

export default byId(
  GEMS.flatMap(gem =>
    QUALITIES.map((quality): GemstoneRow => {
      const value = round(STEP * Math.round((gem.value * WORTH_OF_QUALITY[quality - 1]) / STEP), 4);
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
