import { mgrGame } from '@/systems/mgrGame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { GuideManager } from '@/ui/guide/GuideManager';

const GUIDE = { LEVEL_UP: 410, REALM_LOOT: 260, SECOND_STONE: 270, BREAK_DOWN: 120 };
const SECOND_SLOT = 2;
const BATTLES_BEFORE_BREAK_DOWN = 3;

/** The lessons that no unlock brings, in the order in which they are asked. */
const LESSONS: readonly [guideId: number, isDue: () => boolean][] = [
  [GUIDE.LEVEL_UP, () => mgrRole.isCanLevelUp() && isOpen(GUIDE.LEVEL_UP, mgrRole.getLevel())],
  [GUIDE.SECOND_STONE, isSecondStoneDue],
  [GUIDE.BREAK_DOWN, () => mgrGameStage.getRevengeCount() >= BATTLES_BEFORE_BREAK_DOWN],
];

/** Starts the first lesson that is due. One that has to wait for another is found again at the next look. */
export function startDueLesson(): void {
  // Behind the notice of an unlock it would only glimmer, and end with it.
  if (GuideManager.hasGuideRunning() || mgrPlayMethod.curUnlockPlayMethod()) return;
  const lesson = LESSONS.find(([guideId, isDue]) => !GuideManager.isGuideCompleted(guideId) && isDue());
  if (lesson) GuideManager.tryStartGuide(lesson[0]);
}

/** After the first stages a lesson still comes to those who have not found out by themselves. */
function isOpen(guideId: number, level = 1): boolean {
  return level === 1 || mgrGame.isCanTrigerGuide(guideId);
}

function isSecondStoneDue(): boolean {
  if (!mgrTreasure.isCanUpgrade(SECOND_SLOT)) return false;
  const hasLoot = GuideManager.isGuideCompleted(GUIDE.REALM_LOOT);
  return hasLoot && isOpen(GUIDE.SECOND_STONE, mgrTreasure.getTreasureDataBySlotId(SECOND_SLOT)?.param.level);
}
