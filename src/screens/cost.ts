import { db } from '@/config/db';
import { mgrItems } from '@/systems/mgrItems';
import { canPay, type Price } from '@/systems/rules/costs';
import type { Controller } from '@/toolkit/motion/Controller';
import type { UiObject } from '@/toolkit/objects/UiObject';

export interface CostDisplay {
  icon: UiObject;
  have: UiObject;
  need: UiObject;
  enough: Controller;
}

/** Shows a price as its item, what is owned of it and what is needed. */
export function showCost({ icon, have, need, enough }: CostDisplay, price: Price): void {
  const [itemId, amount] = price;
  icon.icon = db.get_from_item_db(itemId)?.icon ?? '';
  have.text = `${mgrItems.getItemAmount(itemId)}`;
  need.text = `/${amount}`;
  enough.selectedPage = canPay(price);
}
