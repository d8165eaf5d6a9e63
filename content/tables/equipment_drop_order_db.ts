import type { Rows } from '@/config/tables/list';
import { gearId } from './rules/gear';

/** What the first kills of stage 1 drop: a sword, then a coat. */
export default {
  1: {
    equipments: [
      [gearId('WEAPON', 1, 1), 1],
      [gearId('TOP', 1, 1), 1],
    ],
  },
} satisfies Rows<'equipment_drop_order_db'>;
