import { EQUIPMENT_PART } from '@/config/Const';
import { db } from '@/config/db';
import { GUIDE_END_ID, GUIDE_ID } from '@/config/ids/guides';
import { MAIN_PAGE, type PLAY_METHOD } from '@/config/kinds';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { canPay } from '@/systems/rules/costs';
import { GuideManager } from '@/ui/guide/GuideManager';

const SECOND_SLOT = 2;
const BATTLES_BEFORE_BREAK_DOWN = 3;

/**
 * The lessons that no unlock brings, and those whose unlock was shown but which the player left half-way, in the order
 * in which they are asked.
 */
const LESSONS: readonly [guideId: number, isDue: () => boolean, page?: MAIN_PAGE][] = [
  [GUIDE_ID.LEVEL_UP, () => mgrRole.isCanLevelUp() && isOpen(GUIDE_ID.LEVEL_UP, mgrRole.getLevel())],
  [GUIDE_ID.SECOND_STONE, isSecondStoneDue],
  [GUIDE_ID.BREAK_DOWN, () => mgrGameStage.getRevengeCount() >= BATTLES_BEFORE_BREAK_DOWN],
  [GUIDE_END_ID.STRENGTHEN, isStrengtheningDue],
  [
    GUIDE_ID.CLOTHES,
    () => isUnlocked('CLOSET') && !hasClaimedClothes() && mgrClothing.isHaveFashionUnlock(),
    MAIN_PAGE.CAMP,
  ],
  [
    GUIDE_END_ID.SET_GEMSTONE,
    () => isUnlocked('GEMSTONE') && !mgrGemstone.wearedGemstones[1] && mgrGemstone.isHaveBetterGemstone(1),
  ],
  [GUIDE_ID.PETS, () => isUnlocked('PET') && mgrPet.getAllPets().length === 0 && hasEgg()],
  [GUIDE_END_ID.PET_FOLLOWS, () => isUnlocked('PET') && mgrPet.getAllPets().length > 0 && !mgrPet.getFollowPet()],
  [GUIDE_ID.WINGS, () => isUnlocked('WING') && !mgrWing.isUnlcoked(), MAIN_PAGE.CAMP],
];

/** Starts the first lesson that is due. One that has to wait for another is found again at the next look. */
export function startDueLesson(): void {
  // Behind the notice of an unlock it would only glimmer, and end with it.
  if (GuideManager.hasGuideRunning() || mgrPlayMethod.curUnlockPlayMethod()) return;
  const lesson = LESSONS.find(([guideId, isDue]) => !GuideManager.isGuideCompleted(guideId) && isDue());
  if (!lesson) return;
  const [guideId, , page] = lesson;
  GuideManager.tryStartGuide(guideId);
  // Where guides are switched off, nothing may drag the player to another page.
  if (page && GuideManager.getRunnungGuideId() === guideId) MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_MAIN_PAGE, page);
}

/** After the first stages a lesson still comes to those who have not found out by themselves. */
function isOpen(guideId: number, level = 1): boolean {
  return level === 1 || mgrGame.isCanTrigerGuide(guideId);
}

/** He has broken down his first gear, and never spent the stones. */
function isStrengtheningDue(): boolean {
  const { wearedEquipments, equipmentSlotLevels } = mgrEquipment;
  if (!wearedEquipments.WEAPON || Object.keys(equipmentSlotLevels).length > 0) return false;
  const costs = db.get_from_equipment_slot_level_db(EQUIPMENT_PART.WEAPON, 0)?.costs;
  return GuideManager.isGuideCompleted(GUIDE_ID.BREAK_DOWN) && costs !== undefined && canPay(costs);
}

function isSecondStoneDue(): boolean {
  if (!mgrTreasure.isCanUpgrade(SECOND_SLOT)) return false;
  const knowsStones = GuideManager.isGuideCompleted(GUIDE_ID.RUNE_STONES);
  return knowsStones && isOpen(GUIDE_ID.SECOND_STONE, mgrTreasure.getTreasureDataBySlotId(SECOND_SLOT)?.param.level);
}

const isUnlocked = (method: PLAY_METHOD) => mgrPlayMethod.isPlayMethodUnlocked(method);
const hasClaimedClothes = () => mgrClothing.getAllHaveFashionIds().length > 0;
const hasEgg = () => Object.keys(db.get_pet_egg_db()).some(itemId => mgrItems.getItemAmount(itemId) > 0);
