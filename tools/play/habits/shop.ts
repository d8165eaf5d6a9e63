import { CustomShopItem } from '@/screens/modes/shop/CustomShopItem';
import { THREE } from '@/screens/numbered';
import { type Habit, leave, tapIfThere } from '../moves';
import { cellsOf } from '../sight';

export function* goShopping(): Habit {
  yield 'CustomMainCampPage/CC_buttonShop';
  yield* buyFeathers();
  if (yield* tapIfThere('CC_buttonPvpShop')) yield* buyFeathers();
  yield leave();
}

/** Nothing else on the shelves makes him stronger for certain. */
function* buyFeathers(): Habit {
  for (const shelf of cellsOf('CC_listGoods', CustomShopItem)) {
    for (const place of THREE) {
      if (shelf[`labelName${place}`].text.includes('羽')) yield* tapIfThere(shelf[`buttonBuy${place}`]);
    }
  }
}
