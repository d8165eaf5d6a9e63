/*
 * Buys feathers, the material of the wings, in the shop and then in the arena's shop if its button
 * is there. In between he merges feathers, but only when the next wing level asks for the seraph
 * kind.
 */
import { db } from '@/config/db';
import { CustomShopItem } from '@/screens/modes/shop/CustomShopItem';
import { THREE } from '@/screens/numbered';
import { mgrWing } from '@/systems/mgrWing';
import { ITEM } from '../../../content/tables/rules/items';
import { type Habit, leave, tapIfThere } from '../moves';
import { cellsOf } from '../sight';

export function* goShopping(): Habit {
  yield 'CustomMainCampPage/CC_buttonShop';
  yield* buyFeathers();
  if (needsSeraphFeathers()) yield* mergeFeathers();
  if (yield* tapIfThere('CC_buttonPvpShop')) yield* buyFeathers();
  yield leave();
}

function needsSeraphFeathers(): boolean {
  // Only the first item of the cost counts. A level without a row has no price, so nothing is
  // merged.
  const [price] = db.get_from_wing_level_db(mgrWing.getLevel())?.upgradeCost ?? [];
  return price === ITEM.SERAPH_FEATHER;
}

/** The picture on the shelf leads there. */
function* mergeFeathers(): Habit {
  yield* feathers().map(({ picture }) => picture);
  yield 'PanelItemDetail/CC_buttonMerge';
  yield 'PanelItemMerge/CC_buttonMax';
  yield 'PanelItemMerge/CC_buttonMerge';
  yield leave();
}

/** Nothing else on the shelves makes him stronger for certain. */
function* buyFeathers(): Habit {
  // The shelves are read once, so each button gets one tap at most per visit.
  for (const { button } of feathers()) yield* tapIfThere(button);
}

const feathers = () =>
  cellsOf('CC_listGoods', CustomShopItem).flatMap(shelf =>
    THREE.filter(place => shelf[`labelName${place}`].text.includes('羽')).map(place => ({
      picture: shelf[`nodeItem${place}`],
      button: shelf[`buttonBuy${place}`],
    })),
  );
