import type { ItemPair } from '@/config/Const';
import type { ItemAmount, ItemData } from '@/config/ItemData';
import { mgrItems } from '@/systems/mgrItems';
import { mgrTip } from '@/ui/tips/mgrTip';

/** An item id and an amount, as the tables write prices and rewards. */
export type Price = Readonly<ItemPair>;

export function canPay(prices: readonly Price[]): boolean {
  return prices.every(([itemId, amount]) => mgrItems.getItemAmount(itemId) >= amount);
}

export function pay(prices: readonly Price[], reason = ''): void {
  for (const [itemId, amount] of prices) mgrItems.addItemAmount(itemId, -amount, reason);
}

/** Puts the rewards into the bag without showing them, and lists them for whoever does. */
export function grant(rewards: readonly Price[], reason = ''): ItemAmount[] {
  return rewards.flatMap(([itemId, amount]) => mgrItems.receive(itemId, amount, reason));
}

export function grantWithTip(itemId: string, amount: number, reason: string | number = ''): ItemAmount[] {
  const received = mgrItems.receive(itemId, amount, reason);
  for (const item of received) mgrTip.addGotItemTip(item.itemId, item.amount);
  return received;
}

/** Pays out what a battle collected. An entry with a `param` is a single unit, whatever its amount. */
export function grantDrops(drops: readonly ItemData[], reason: string): void {
  for (const { itemId, amount, param } of drops) {
    mgrItems.addItemAmount(itemId, param ? 1 : amount, reason, false, param ?? undefined);
  }
}
