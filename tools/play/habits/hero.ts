/*
 * Tends the hero's page: levels first, then better gear, then the rest of the bag is broken down,
 * and at last the worn gear is strengthened. Wearing comes before each breakdown, so that nothing
 * better is lost with the rest.
 */
import { EQUIPMENT_PART } from '@/config/Const';
import { CustomEquipmentItem } from '@/screens/growth/equipment/CustomEquipmentItem';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRole } from '@/systems/mgrRole';
import type { Manner } from '../manners';
import { type Habit, strengthen, tapIfThere } from '../moves';
import { cellsOf, looks, sees } from '../sight';

const PAGE = 'CustomMainPlayerPage';

export function* tendHero(manner: Manner): Habit {
  if (!sees(PAGE)) yield 'PanelMain/CC_imageRole';
  if (!sees('CC_listEquips')) yield* tapIfThere('CC_buttonEquipment');
  yield* levelUp(manner);
  yield* wearBetter();
  // What was out of sight moves up as the rest goes.
  while (bag().length > 0 && (yield* tapIfThere(`${PAGE}/CC_buttonBreakDown`))) yield* wearBetter();
  yield* strengthenGear();
}

const bag = () => cellsOf('CC_listEquips', CustomEquipmentItem);

function* levelUp(manner: Manner): Habit {
  for (;;) {
    // The free level is taken only when he cannot pay for one.
    if (looks(PAGE, 'bCanLevelUp')) yield 'CC_buttonLevelUp';
    else if (sees('CC_buttonFreeLevelUp') && looks(PAGE, 'CC_videoLevelUp', 'canUse')) yield 'CC_buttonFreeLevelUp';
    else return;
    yield* takeGain(manner);
  }
}

export function* takeGain({ chooseGain }: Manner): Habit {
  // Read after the level-up, so this is the row of the level just reached.
  const row = mgrRole.getRoleLevelDb(mgrRole.getLevel());
  if (row) yield `CC_buttonAttri${row.attributeNames.indexOf(chooseGain(row)) + 1}`;
}

function* wearBetter(): Habit {
  for (;;) {
    // Looked up anew after each change, since putting one piece on alters what counts as better.
    const better = bag().find(cell => looks(cell, 'bUp'));
    if (!better) return;
    yield better;
    yield 'CC_nodeNew/CC_buttonChange';
  }
}

function strengthenGear(): Habit {
  const parts = Object.values(EQUIPMENT_PART);
  const worn = parts.filter(part => mgrEquipment.getEquipmentByPart(part));
  const dialog = 'PanelEquipmentInfo';
  return strengthen(
    worn.map(part => ({
      cell: `CC_nodePart${parts.indexOf(part) + 1}`,
      level: () => mgrEquipment.getEquipmentSlotLevel(part),
    })),
    () => looks(dialog, 'bMaterialEnough') && !looks(dialog, 'bMax'),
  );
}
