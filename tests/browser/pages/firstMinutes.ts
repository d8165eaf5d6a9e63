// The page's side of the first minutes: it says where to touch and what there is to see, and changes nothing.
import { GameController } from '@/battle/stage/GameController';
import { EQUIPMENT_PART } from '@/config/Const';
import type { Point } from '@/engine/math/Vec2';
import { screen } from '@/engine/screen';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrRole } from '@/systems/mgrRole';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { reach } from '../../../tools/headless/findObjects';
import { arrowSpot, markPath } from '../../../tools/play/habits/battle';
import { guidedSpot, isOnTop } from '../../../tools/play/sight';

function inWindow(spot: Point | undefined): Point | undefined {
  // From design units to the frame's pixels by the scale, then to the window's pixels by the ratio
  // of the widths. With a scale of 1.5 and a frame of 800 in a window of 400, the ratio is 0.75
  // and x 100 becomes 75. A missing spot stays missing.
  const ratio = (screen.scale * innerWidth) / screen.frameSize.width;
  return spot && { x: spot.x * ratio, y: spot.y * ratio };
}

export const spotOf = (path: string) => inWindow(reach(path));

export function look() {
  if (!ViewManager.bInited) return { panels: [] };
  // A panel counts only when it has loaded and finished opening, so a touch is not aimed at one
  // that still moves.
  const panels = ViewManager.getPanels().filter(panel => panel.isResourceLoaded() && !panel.bOpening);
  // Until the battle has started this is undefined, and with it the arrow, the mark, isFighting
  // and kills.
  const battle = GameController.ins?.bGameStart ? GameController.ins : undefined;
  const mark = battle && markPath(battle);
  return {
    panels: panels.map(panel => panel.viewName),
    guide: GuideManager.getRunnungGuideId(),
    guided: inWindow(guidedSpot()),
    arrow: inWindow(battle && arrowSpot(battle)),
    mark: mark && isOnTop('PanelGame') ? spotOf(mark) : undefined,
    isFighting: battle?.role?.bFighting,
    kills: battle?.killMonsterCount,
  };
}

export const progress = () => ({
  stage: mgrGameStage.curStage,
  level: mgrRole.getLevel(),
  weapon: mgrEquipment.getEquipmentByPart(EQUIPMENT_PART.WEAPON)?.itemId,
  bag: mgrEquipment.getAllEquipments().map(({ itemId }) => itemId),
  power: mgrRole.calcFightPower(mgrRole.getBatchData()),
});
