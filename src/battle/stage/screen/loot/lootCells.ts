/*
 * Holds the size of a loot cell and springs a row of cells up in turn.
 */
import { tween } from '@/engine/tween/Tween';
import type { UiObject } from '@/toolkit/objects/UiObject';

export const LOOT_CELL_SIZE = 100;

const POP_SECONDS = 0.22;
const POP_GAP_SECONDS = 0.04;

/** Lets cells spring up one after another. */
export function popCellsIn(cells: readonly UiObject[], delay: number): void {
  for (const [index, cell] of cells.entries()) {
    cell.setPivot(0.5, 0.5);
    cell.setScale(0);
    // With a delay of 0.5, the third cell starts at 0.58.
    tween(cell)
      .delay(delay + index * POP_GAP_SECONDS)
      .to(POP_SECONDS, { scaleX: 1, scaleY: 1 }, { easing: 'backOut' })
      .start();
  }
}
