import { EQUIPMENT_PART } from '@/config/Const';
import { CustomEquipmentItem } from '@/screens/growth/equipment/CustomEquipmentItem';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRole } from '@/systems/mgrRole';
import { type Habit, strengthen, tapIfThere } from '../moves';
import { cellsOf, looks, sees } from '../sight';

const PAGE = 'CustomMainPlayerPage';
/** Attack, life, attack, defence. */
const GAINS = [1, 3, 1, 2];

export function* tendHero(): Habit {
  if (!sees(PAGE)) yield 'PanelMain/CC_imageRole';
  if (!sees('CC_listEquips')) yield* tapIfThere('CC_buttonEquipment');
  yield* levelUp();
  yield* wearBetter();
  // What was out of sight moves up as the rest goes.
  while (bag().length > 0 && (yield* tapIfThere(`${PAGE}/CC_buttonBreakDown`))) yield* wearBetter();
  yield* strengthenGear();
}

const bag = () => cellsOf('CC_listEquips', CustomEquipmentItem);

function* levelUp(): Habit {
  for (;;) {
    if (looks(PAGE, 'bCanLevelUp')) yield 'CC_buttonLevelUp';
    else if (sees('CC_buttonFreeLevelUp') && looks(PAGE, 'CC_videoLevelUp', 'canUse')) yield 'CC_buttonFreeLevelUp';
    else return;
    yield `CC_buttonAttri${GAINS[(mgrRole.getLevel() - 1) % GAINS.length]}`;
  }
}

function* wearBetter(): Habit {
  for (;;) {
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
