import { db } from '@/config/db';
import { mgrItems } from '@/systems/mgrItems';
import type { Price } from '@/systems/rules/costs';
import type { UiObject } from '@/toolkit/objects/UiObject';

/** Shows what is owned of a price's item and what is needed, and the item itself unless the layout draws it. */
export function showCost([itemId, amount]: Price, have: UiObject, need: UiObject, icon?: UiObject): void {
  have.text = `${mgrItems.getItemAmount(itemId)}`;
  need.text = `/${amount}`;
  if (icon) icon.icon = db.get_from_item_db(itemId)?.icon ?? '';
}
