/*
 * Tends the relics page: core relic, better relics, breakdown of what is left, strengthening. All
 * that is better must be worn before the breakdown, which takes the bag's contents by quality, and
 * the material is spent last, when the worn set is settled.
 */
import { CustomItem } from '@/screens/growth/items/CustomItem';
import { CustomRemainItems } from '@/screens/growth/relics/CustomRemainItems';
import { EIGHT } from '@/screens/numbered';
import { mgrRelic } from '@/systems/mgrRelic';
import { UiButton } from '@/toolkit/components/UiButton';
import { type Habit, leave, search, strengthen } from '../moves';
import { cellsOf, hasBadge, isOnTop, looks } from '../sight';

const PAGE = 'CustomMainRemainsPage';
const BAG = `${PAGE}/CC_listItems`;

export function* tendRelics(hasErrands: boolean): Habit {
  if (!looks('PanelMain', 'CC_relicLock', 'unlock')) return;
  if (!hasErrands && !hasBadge('PanelMain/CC_imageRelic')) return;
  yield 'PanelMain/CC_imageRelic';
  if (hasBadge('CC_buttonChangeCore')) yield* changeCore();
  yield* wearBetter();
  if (cellsOf(BAG, CustomRemainItems).length > 0) yield* breakDownAll();
  yield* strengthenRelics();
}

function* changeCore(): Habit {
  yield 'CC_buttonChangeCore';
  // Takes the first on offer; an empty list yields no gesture.
  yield* cellsOf('PanelCoreRemains/CC_listRemains', CustomItem).slice(0, 1);
  yield 'PanelCoreRemains/CC_buttonChange';
  yield 'CC_buttonChangeCore';
  yield 'PanelCoreRemains/CC_buttonBreakDown';
  // Leaves only if the panel is still up, or the gesture would meet the page beneath it.
  if (isOnTop('PanelCoreRemains')) yield leave();
}

function* wearBetter(): Habit {
  for (;;) {
    // Searches from scratch after each change, because what he now wears decides which relics are
    // still better.
    const better = yield* search(BAG, CustomRemainItems, cell => looks(cell, 'CC_controllerUp'));
    if (!better) return;
    yield better;
    yield 'PanelRemainDetail/CC_buttonWear';
  }
}

function* breakDownAll(): Habit {
  yield `${PAGE}/CC_buttonBreakDown`;
  yield 'CC_nodeQualitySelect';
  // Picks the last entry of the list of qualities.
  yield* cellsOf('CC_listQualitys', UiButton).slice(-1);
  yield 'PanelRemainsBreakDown/CC_buttonBreakDown';
  if (isOnTop('PanelRemainsBreakDown')) yield leave();
}

function strengthenRelics(): Habit {
  // Empty slots are left out, since there is nothing in them to strengthen.
  const worn = EIGHT.filter(slotId => mgrRelic.getRelicDataBySlot(slotId));
  const dialog = 'PanelRemainWearedDetail';
  return strengthen(
    worn.map(slotId => ({
      cell: `CC_remainSlot${slotId}`,
      level: () => mgrRelic.getRelicDataBySlot(slotId)?.param.level ?? 0,
    })),
    () => looks(dialog, 'CC_bMaterialEnoughCtrl') && !looks(dialog, 'CC_bMaxCtrl'),
  );
}
