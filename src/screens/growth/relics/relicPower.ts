// What a relic is worth in fight power. Relics act through the rune stones, so these compare the stones' attributes.
import type { RelicData } from '@/config/ItemData';
import { mgrRelic, RELIC_SLOT_ID } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';

/** What the hero would gain with this relic, or none, in the slot. */
function powerChangeWith(slotId: number, relic: RelicData | undefined): number {
  const stones = mgrTreasure.wearedTreasures;
  const tried = mgrTreasure.getTreasureAttributes(stones, { ...mgrRelic.getTempWearedRelics(), [slotId]: relic });
  return mgrRole.calcPowerChange(tried, mgrTreasure.getTreasureAttributes(stones, mgrRelic.wearedRelics));
}

/** What the hero would lose without the relic in this slot. */
export function shareOfWorn(slotId: number): number {
  return 0 - powerChangeWith(slotId, undefined);
}

/** Fight power alone can't tell: it knows nothing of the lightning, and early on rounds a whole quality away. */
export function isStrongerCore(relic: RelicData): boolean {
  return mgrRelic.outranksWornCore(relic) || powerChangeWith(RELIC_SLOT_ID.CORE_SLOT_1, relic) > 0;
}
