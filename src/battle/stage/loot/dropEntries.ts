import type { ItemAmount, ItemData, ItemParam } from '@/config/ItemData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrTreasure } from '@/systems/mgrTreasure';

/** A line of a battle's loot: one unit with data of its own, or all of one kind of plain goods. */
export type DropItemEntry = ItemData;

/** Lists the items, and makes the data of their units. Nothing is given to the player. */
export function addDropEntries(entries: DropItemEntry[], items: readonly ItemAmount[]): void {
  for (const { itemId, amount } of items) {
    const createParam = unitMakerOf(itemId);
    if (createParam) {
      for (let made = 0; made < amount; made += 1) entries.push({ itemId, amount: 1, param: createParam() });
      continue;
    }
    const pile = entries.find(entry => entry.itemId === itemId);
    if (pile) pile.amount += amount;
    else entries.push({ itemId, amount });
  }
}

/** Plain goods have no maker. */
function unitMakerOf(itemId: string): (() => ItemParam | undefined) | undefined {
  if (mgrEquipment.isItemEquipment(itemId)) return () => mgrEquipment.addEquipment(itemId, false);
  if (mgrTreasure.isItemTreasure(itemId)) return () => mgrTreasure.addTreasure(itemId, false);
  if (mgrRelic.isItemRelic(itemId)) return () => mgrRelic.addRelic(itemId, false);
  return undefined;
}
