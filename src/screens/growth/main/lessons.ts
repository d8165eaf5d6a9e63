import { EQUIPMENT_PART } from '@/config/Const';
import { db } from '@/config/db';
import { GUIDE_END_ID, GUIDE_ID } from '@/config/ids/guides';
import { PLAY_METHOD } from '@/config/kinds';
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
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { mgrWing } from '@/systems/mgrWing';
import { canPay, type Price } from '@/systems/rules/costs';
import { sumOf } from '@/systems/rules/numbers';
import { GuideManager } from '@/ui/guide/GuideManager';
import { fashionsOf } from '../wardrobe/fashions';
import { UNLOCKS } from './unlocks';

const FIRST_SLOT = 1;
const SECOND_SLOT = 2;
const BATTLES_BEFORE_BREAK_DOWN = 3;

interface Lesson {
  guideId: number;
  /** The play method whose unlock leads straight into the lesson. It never comes before that. */
  introduces?: PLAY_METHOD;
  /** Whether all that its steps need is there, and he hasn't found out by himself. */
  isDue: () => boolean;
  /** The secret realm to which it leads. */
  realm?: Realm;
}

type Realm = readonly [stageId: number, templateId: number];

/** The lessons that the main screen starts, in the order in which they are asked. One that was broken off comes again. */
const LESSONS: readonly Lesson[] = [
  {
    guideId: GUIDE_ID.LEVEL_UP,
    isDue: () => mgrRole.isCanLevelUp() && isOpen(GUIDE_ID.LEVEL_UP, mgrRole.getLevel()),
  },
  { guideId: GUIDE_ID.EQUIPMENT, isDue: () => !mgrEquipment.wearedEquipments.WEAPON && hasWeaponInBag() },
  // Once he has raised his first stone, he need not do so again. Without the material he can't.
  {
    guideId: GUIDE_END_ID.FIRST_REALM,
    introduces: PLAY_METHOD.RUNE,
    isDue: () => isStoneLessonDue() && (levelOfStone(FIRST_SLOT) > 1 || !mgrTreasure.isCanUpgrade(FIRST_SLOT)),
    realm: [1, 1001],
  },
  { guideId: GUIDE_ID.RUNE_STONES, introduces: PLAY_METHOD.RUNE, isDue: isStoneLessonDue, realm: [1, 1001] },
  { guideId: GUIDE_ID.SECOND_STONE, isDue: isSecondStoneDue },
  { guideId: GUIDE_ID.CORE_RELIC, introduces: PLAY_METHOD.RELIC, isDue: () => mgrRelic.isFirstCoreWaiting() },
  { guideId: GUIDE_ID.BREAK_DOWN, isDue: isBreakingDownDue },
  { guideId: GUIDE_END_ID.STRENGTHEN, isDue: isStrengtheningDue },
  {
    guideId: GUIDE_ID.CLOTHES,
    introduces: PLAY_METHOD.CLOSET,
    isDue: () =>
      mgrClothing.getAllHaveFashionIds().length === 0 && mgrClothing.isFashinCanUnlock(fashionsOf('WEAPON')[0].id),
  },
  {
    guideId: GUIDE_END_ID.SET_GEMSTONE,
    isDue: () =>
      mgrPlayMethod.isPlayMethodUnlocked(PLAY_METHOD.GEMSTONE) &&
      isGemstoneMissing() &&
      mgrGemstone.isHaveBetterGemstone(FIRST_SLOT),
  },
  { guideId: GUIDE_ID.GEMSTONES, introduces: PLAY_METHOD.GEMSTONE, isDue: () => isGemstoneMissing() },
  { guideId: GUIDE_ID.PETS, introduces: PLAY_METHOD.PET, isDue: () => mgrPet.getAllPets().length === 0 && hasEgg() },
  {
    guideId: GUIDE_END_ID.PET_FOLLOWS,
    introduces: PLAY_METHOD.PET,
    isDue: () => mgrPet.getAllPets().length > 0 && !mgrPet.getFollowPet(),
  },
  { guideId: GUIDE_ID.WINGS, introduces: PLAY_METHOD.WING, isDue: () => !mgrWing.isUnlcoked() },
];

/** Starts the first lesson that is due, or the one into which an unlock leads. */
export function startDueLesson(unlocked?: PLAY_METHOD): void {
  // Behind the notice of an unlock it would only glimmer, and end with it.
  if (GuideManager.hasGuideRunning() || mgrPlayMethod.curUnlockPlayMethod()) return;
  const lesson = LESSONS.find(({ guideId, introduces, isDue, realm }) => {
    if (GuideManager.isGuideCompleted(guideId) || (unlocked && introduces !== unlocked)) return false;
    if (introduces && !mgrPlayMethod.isPlayMethodUnlocked(introduces)) return false;
    return isDue() && (!realm || isFree(realm));
  });
  if (!lesson) return;

  const { guideId, introduces, realm } = lesson;
  GuideManager.tryStartGuide(guideId);
  // Where guides are switched off, an unlock still opens its realm, but nothing may drag the player to another page.
  const hasStarted = GuideManager.getRunnungGuideId() === guideId;
  const hasOpened = realm && (unlocked || hasStarted) && mgrSecretRealm.tryTriggerSecretRealm(...realm);
  // Past the first stages, breaking the lesson off must not bring a realm each time.
  if (hasOpened && hasStarted && !mgrGame.isCanTrigerGuide(guideId)) GuideManager.manualMarkComplete(guideId);
  // An unlock has turned to its page already, and by now the player may have left it.
  if (introduces && hasStarted && !unlocked) MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_MAIN_PAGE, UNLOCKS[introduces].page);
}

/** No realm opens while another is open. */
function isFree([, templateId]: Realm): boolean {
  return (mgrSecretRealm.getSecretRealm()?.templateId ?? templateId) === templateId;
}

/** After the first stages a lesson still comes to those who have not found out by themselves. */
function isOpen(guideId: number, level = 1): boolean {
  return level === 1 || mgrGame.isCanTrigerGuide(guideId);
}

/** All three are found, and he has yet to raise the first, or to fetch more of what that takes. */
function isStoneLessonDue(): boolean {
  return mgrTreasure.getNoneTreasureSlot() === undefined && isOpen(GUIDE_ID.RUNE_STONES, levelOfStone(FIRST_SLOT));
}

/** He has gear to spare, and a weapon that can be strengthened with what it brings. */
function isBreakingDownDue(): boolean {
  if (mgrGameStage.getRevengeCount() < BATTLES_BEFORE_BREAK_DOWN || !mgrEquipment.wearedEquipments.WEAPON) return false;
  const spare = mgrEquipment.getSpareEquipments();
  const brought = sumOf(spare, ({ itemId }) => db.get_from_equipment_db(itemId)?.breakItems[0][1] ?? 0);
  return (
    spare.length > 0 && strengtheningCosts().every(([id, amount]) => mgrItems.getItemAmount(id) + brought >= amount)
  );
}

/** He has broken down his first gear, and never spent the stones. */
function isStrengtheningDue(): boolean {
  const { wearedEquipments, equipmentSlotLevels } = mgrEquipment;
  if (!wearedEquipments.WEAPON || Object.keys(equipmentSlotLevels).length > 0) return false;
  return GuideManager.isGuideCompleted(GUIDE_ID.BREAK_DOWN) && canPay(strengtheningCosts());
}

function strengtheningCosts(): readonly Price[] {
  const level = mgrEquipment.getEquipmentSlotLevel(EQUIPMENT_PART.WEAPON);
  return db.get_from_equipment_slot_level_db(EQUIPMENT_PART.WEAPON, level)?.costs ?? [];
}

function isSecondStoneDue(): boolean {
  if (!mgrTreasure.isCanUpgrade(SECOND_SLOT) || !mgrPlayMethod.isPlayMethodUnlocked(PLAY_METHOD.RUNE)) return false;
  const knowsStones = GuideManager.isGuideCompleted(GUIDE_ID.RUNE_STONES);
  return knowsStones && isOpen(GUIDE_ID.SECOND_STONE, levelOfStone(SECOND_SLOT));
}

const levelOfStone = (slotId: number) => mgrTreasure.getTreasureDataBySlotId(slotId)?.param.level ?? 1;
const hasWeaponInBag = () =>
  mgrEquipment
    .getAllEquipments()
    .some(({ itemId }) => db.get_from_equipment_db(itemId)?.part === EQUIPMENT_PART.WEAPON);
const isGemstoneMissing = () => !mgrGemstone.wearedGemstones[FIRST_SLOT];
/** The nest opens with eggs of the first kind. */
const hasEgg = () => mgrItems.getItemAmount(Object.keys(db.get_pet_egg_db())[0]) > 0;
