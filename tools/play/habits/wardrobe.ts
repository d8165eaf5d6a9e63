/*
 * Goes through the wardrobe part by part and taps only fashions with a badge or, on errands, ones
 * he can pay for. What he unlocks or buys is put on at once.
 */
import { db } from '@/config/db';
import { CustomFashionItem } from '@/screens/growth/wardrobe/CustomFashionItem';
import { CustomWardrobePart } from '@/screens/growth/wardrobe/CustomWardrobePart';
import { canPay } from '@/systems/rules/costs';
import { type Habit, leave, tapIfThere } from '../moves';
import { cellsOf, hasBadge, looks } from '../sight';

const fashions = () => cellsOf('PanelWardrobe/CC_listItems', CustomFashionItem);

/** Claims what he has found, and on his errands buys what he can afford. */
export function* tendWardrobe(isBuying: boolean): Habit {
  yield 'CC_buttonWardrobe';
  for (const part of cellsOf('CC_listPart', CustomWardrobePart)) {
    if (!isBuying && !hasBadge(part)) continue;
    yield part;
    for (const index of fashions().keys()) {
      // Fetched again by its index, as the taps on the one before may have changed the cells.
      const fashion = fashions()[index];
      if (!hasBadge(fashion) && !(isBuying && isAffordable(fashion))) continue;
      yield fashion;
      // Buying is tried only where there is nothing to unlock.
      if (!(yield* tapIfThere('PanelWardrobe/CC_buttonUnlock'))) yield* tapIfThere('PanelWardrobe/CC_buttonBuy');
      yield* tapIfThere('PanelWardrobe/CC_buttonWear');
    }
  }
  yield leave();
}

function isAffordable(cell: CustomFashionItem): boolean {
  const [access, goodId] = db.get_from_fashion_db(cell.fashionId)?.access ?? [];
  const good = access === 'BUY' && goodId ? db.get_from_shop_db(goodId) : undefined;
  // Must still be locked, or he would pay for one he owns.
  return good !== undefined && looks(cell, 'CC_bLockCtrl') && canPay([good.cost]);
}
