// What a relic is worth in fight power. Relics act through the rune stones, so these compare the stones' attributes.

import type { RelicData, Worn } from '@/config/ItemData';
import type { Attributes } from '@/systems/data/BatchData';
import { mgrRelic, RELIC_SLOT_ID } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { addAttributes } from '@/systems/rules/attributes';

type Measure = (relics: Worn<RelicData>) => Attributes;

const throughStones: Measure = relics => mgrTreasure.getTreasureAttributes(mgrTreasure.wearedTreasures, relics);

const withCharacteristics: Measure = relics => {
  const sum = throughStones(relics);
  addAttributes(sum, mgrRelic.getRelicCharacterAttributes(relics));
  return sum;
};

function wornWith(slotId: number, relic: RelicData | undefined): Worn<RelicData> {
  return { ...mgrRelic.getTempWearedRelics(), [slotId]: relic };
}

/** What the hero would lose without the relic in this slot. */
export function shareOfWorn(slotId: number): number {
  return 0 - mgrRole.calcPowerChange(throughStones(wornWith(slotId, undefined)), throughStones(mgrRelic.wearedRelics));
}

/** Whether a core relic beats the worn one, by its lines alone or together with its characteristic. */
export function isStrongerCore(relic: RelicData): boolean {
  const tried = wornWith(RELIC_SLOT_ID.CORE_SLOT_1, relic);
  return [throughStones, withCharacteristics].some(
    measure => mgrRole.calcPowerChange(measure(tried), measure(mgrRelic.wearedRelics)) > 0,
  );
}
