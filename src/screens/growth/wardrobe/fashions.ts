import { db } from '@/config/db';
import type { FashionRow } from '@/config/tables/hero';

/** In the order of the table. */
export function fashionsOf(part: string): FashionRow[] {
  return Object.values(db.get_fashion_db()).filter(fashion => fashion.part === part);
}
