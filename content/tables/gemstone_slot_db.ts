import type { Rows } from '@/config/tables/list';
import { GEMS } from './rules/gems';
import { byId } from './rules/rows';

/** The last two slots give loot rather than strength, and open for an advertisement. */
const OPEN_SLOTS = 7;

export default byId(
  GEMS.map(({ type, picture }, index) => ({
    id: index + 1,
    type,
    bDefault: index < OPEN_SLOTS,
    icon: `art/items/gem-slot-${picture}`,
  })),
) satisfies Rows<'gemstone_slot_db'>;
