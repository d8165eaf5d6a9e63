import { addDropEntries, type DropItemEntry } from '@/battle/stage/loot/dropEntries';
import { db } from '@/config/db';
import type { ItemAmount } from '@/config/ItemData';
import { RELIC_TYPE } from '@/config/kinds';
import { CTools } from '@/foundation/CTools';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrTreasure } from '@/systems/mgrTreasure';

/** A second set of drops, not yet granted. A rune stone that the player owns can't be made again, and is left out. */
export function doubleDrops(drops: readonly DropItemEntry[]): DropItemEntry[] {
  const doubled: DropItemEntry[] = [];
  addDropEntries(doubled, drops.flatMap(counterpartsOf));
  return doubled.filter(({ itemId, param }) => param || !mgrTreasure.isItemTreasure(itemId));
}

/** For a relic: any relic of the same quality that is worn on a part, and so never a core. */
function counterpartsOf({ itemId, amount }: ItemAmount): ItemAmount[] {
  if (!mgrRelic.isItemRelic(itemId)) return [{ itemId, amount }];

  const quality = db.get_from_relic_db(itemId)?.quality;
  const candidates = Object.entries(db.get_relic_db()).filter(
    ([, row]) => row.quality === quality && row.type !== RELIC_TYPE.CORE && row.type !== RELIC_TYPE.NORMAL,
  );
  const drawn = Array.from({ length: amount }, () => CTools.randomOne(candidates));
  return drawn.flatMap(relic => (relic ? { itemId: relic[0], amount: 1 } : []));
}
