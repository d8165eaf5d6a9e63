import { EQUIPMENT_PART } from '@/config/Const';
import { CustomEquipmentItem } from '@/screens/growth/equipment/CustomEquipmentItem';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRole } from '@/systems/mgrRole';
import { type Habit, leave, tapIfThere } from '../moves';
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
  yield* strengthen();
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

/** Always the weakest part, for as long as the stones last. */
function* strengthen(): Habit {
  const parts = Object.values(EQUIPMENT_PART);
  const levelOf = (part: EQUIPMENT_PART) => mgrEquipment.getEquipmentSlotLevel(part);
  for (let canPay = true; canPay; ) {
    const [weakest] = parts
      .filter(part => mgrEquipment.getEquipmentByPart(part))
      .sort((a, b) => levelOf(a) - levelOf(b));
    if (!weakest) return;

    yield `CC_nodePart${parts.indexOf(weakest) + 1}`;
    canPay = looks('PanelEquipmentInfo', 'bMaterialEnough') && !looks('PanelEquipmentInfo', 'bMax');
    if (canPay) yield 'PanelEquipmentInfo/CC_buttonUpgrade';
    yield leave();
  }
}
