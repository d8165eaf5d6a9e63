/*
 * A fixed price list under keys 1 to 4.
 */
import type { Rows } from '@/config/tables/list';

export default {
  1: { price: 300 },
  2: { price: 800 },
  3: { price: 2000 },
  4: { price: 5000 },
} satisfies Rows<'pet_skill_lock_price_db'>;
