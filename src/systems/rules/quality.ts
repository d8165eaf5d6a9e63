import { db } from '@/config/db';
import type { ItemAmount } from '@/config/ItemData';

/** The item table holds the quality of relics, gemstones and pets too. */
export function qualityOf({ itemId }: Pick<ItemAmount, 'itemId'>): number {
  return db.get_from_item_db(itemId)?.quality ?? 0;
}

/** Items of one quality keep their order. */
export function bestFirst<Item extends ItemAmount>(items: readonly Item[]): Item[] {
  return items.toSorted((first, second) => qualityOf(second) - qualityOf(first));
}
