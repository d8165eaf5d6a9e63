import type { ItemLook } from '@/config/tables/items';
import item_db from '../item_db';
import pet_egg_db from '../pet_egg_db';
import pet_skill_book_db from '../pet_skill_book_db';

/** The name and icon of a plain item, a skill card or an egg. */
export function itemLook(id: string): Pick<ItemLook, 'name' | 'icon'> {
  const { name, icon } = item_db[id] ?? pet_skill_book_db[id] ?? pet_egg_db[id];
  return { name, icon };
}
