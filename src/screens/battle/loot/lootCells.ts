/*
 * Fills cells with granted loot and animates their entrance. The class of a cell decides how a
 * drop is shown: a relic cell gets relic data or nothing, an equipment cell gets the stored piece
 * or the plain item, and other cells are only resized.
 */
import type { DropItemEntry } from '@/battle/stage/loot/dropEntries';
import { isRelicData } from '@/config/ItemData';
import { tween } from '@/engine/tween/Tween';
import { CustomEquipmentItem } from '@/screens/growth/equipment/CustomEquipmentItem';
import { CustomRemainItems } from '@/screens/growth/relics/CustomRemainItems';
import { mgrEquipment } from '@/systems/mgrEquipment';
import type { UiObject } from '@/toolkit/objects/UiObject';

export const LOOT_CELL_SIZE = 100;

const POP_SECONDS = 0.22;
/**
 * Added once per index: with a delay of 0 the third cell starts at 0.08 s and ends at 0.30 s.
 */
const POP_GAP_SECONDS = 0.04;

/** Shows loot that has been granted. A piece of equipment is shown as it lies in the bag. */
export function fillLootCell(cell: UiObject, drop: DropItemEntry): void {
  cell.setSize(LOOT_CELL_SIZE, LOOT_CELL_SIZE);
  if (cell instanceof CustomRemainItems) cell.fillData(isRelicData(drop) ? drop : undefined, false);
  if (!(cell instanceof CustomEquipmentItem)) return;

  const uuid = mgrEquipment.isItemEquipment(drop.itemId) ? drop.param?.uuid : undefined;
  // Without a uuid there is no stored piece to look up, so the drop itself is drawn.
  if (uuid === undefined) cell.fillDataWithNormalItem(drop);
  else cell.fillData(mgrEquipment.getEquipmentData(drop.itemId, uuid));
}

/** Lets cells spring up one after another. */
export function popCellsIn(cells: readonly UiObject[], delay: number): void {
  for (const [index, cell] of cells.entries()) {
    cell.setPivot(0.5, 0.5);
    cell.setScale(0);
    tween(cell)
      .delay(delay + index * POP_GAP_SECONDS)
      .to(POP_SECONDS, { scaleX: 1, scaleY: 1 }, { easing: 'backOut' })
      .start();
  }
}
