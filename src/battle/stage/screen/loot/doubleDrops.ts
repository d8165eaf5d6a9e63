import { db } from '@/config/db';
import { RELIC_TYPE } from '@/config/kinds';
import { CTools } from '@/foundation/CTools';
import type { ItemData, ItemParam } from '@/systems/data/ItemData';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrTreasure } from '@/systems/mgrTreasure';

/** A second set of drops, not yet granted: a new unit for each unit, and the plain goods summed up by item. */
export function doubleDrops(drops: readonly ItemData[]): ItemData[] {
  const doubled: ItemData[] = [];
  for (const { itemId, amount } of drops) {
    const makeUnit = unitMakerFor(itemId);
    if (makeUnit) {
      for (let made = 0; made < amount; made += 1) doubled.push(...makeUnit());
      continue;
    }
    const known = doubled.find(entry => entry.itemId === itemId);
    if (known) known.amount += amount;
    else doubled.push({ itemId, amount });
  }
  return doubled;
}

function unitMakerFor(itemId: string): (() => ItemData[]) | undefined {
  if (mgrEquipment.isItemEquipment(itemId)) return () => unit(itemId, mgrEquipment.addEquipment(itemId, false));
  if (mgrTreasure.isItemTreasure(itemId)) return () => unit(itemId, mgrTreasure.addTreasure(itemId, false));
  if (mgrRelic.isItemRelic(itemId)) return () => relicLike(itemId);
  return undefined;
}

/** A unit that can't be made, such as a second copy of a rune stone, is left out. */
function unit(itemId: string, param: ItemParam | undefined): ItemData[] {
  return param ? [{ itemId, amount: 1, param }] : [];
}

/** Any relic of the same quality that is worn on a part; never a core. */
function relicLike(droppedId: string): ItemData[] {
  const quality = db.get_from_relic_db(droppedId)?.quality;
  const candidates = Object.entries(db.get_relic_db()).filter(
    ([, row]) => row.quality === quality && row.type !== RELIC_TYPE.CORE && row.type !== RELIC_TYPE.NORMAL,
  );
  const itemId = CTools.randomOne(candidates)?.[0];
  return itemId ? unit(itemId, mgrRelic.addRelic(itemId, false)) : [];
}
