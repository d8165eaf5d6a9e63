/*
 * Makes the round of the camp: shop, wardrobe, wings, arena. Without errands he comes only for a
 * badge. The shop precedes the wings because their upgrades can cost the feathers bought there,
 * and the duel is last because its battle takes over the screen.
 */
import { CustomWingItem } from '@/screens/growth/wings/CustomWingItem';
import { mgrWing } from '@/systems/mgrWing';
import { type Habit, leave, tapIfThere } from '../moves';
import { cellsOf, hasBadge, looks, sees } from '../sight';
import { duel } from './arena';
import { goShopping } from './shop';
import { tendWardrobe } from './wardrobe';

export function* visitCamp(hasErrands: boolean): Habit {
  if (!looks('PanelMain', 'CC_campLock', 'unlock')) return;
  if (!hasErrands && !hasBadge('PanelMain/CC_imageCamp')) return;
  yield 'PanelMain/CC_imageCamp';
  if (hasErrands && sees('CC_titleShop') && !mgrWing.isMaxLevel()) yield* goShopping();
  if (hasErrands || hasBadge('CC_titleCloset')) yield* tendWardrobe(hasErrands);
  if (sees('CC_titleWing') && (hasErrands || hasBadge('CC_titleWing'))) yield* raiseWings();
  if (hasBadge('CC_titlePvp')) yield* duel();
}

function* raiseWings(): Habit {
  yield 'CC_buttonWing';
  yield* tapIfThere('PanelWing/CC_buttonUnlock');
  // Both states are read again after every upgrade, so he stops when the material runs out or the
  // top level is reached.
  while (looks('PanelWing', 'CC_controllerEnough') && !looks('PanelWing', 'CC_controllerState', 'maxLevel')) {
    yield sees('CC_buttonUpgradeBig') ? 'CC_buttonUpgradeBig' : 'PanelWing/CC_buttonUpgrade';
  }
  if (hasBadge('CC_buttonAppearance')) {
    yield 'CC_buttonAppearance';
    yield* cellsOf('CC_listWing', CustomWingItem).filter(hasBadge);
    yield leave();
  }
  yield leave();
}
