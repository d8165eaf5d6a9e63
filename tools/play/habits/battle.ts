/*
 * Supplies the gestures from the first step of a battle to the closing of its result. The habits
 * are generators that yield one gesture at a time and read the screen again before the next, so
 * fight ends by itself once another panel lies on top. A fork in the road goes before any mark.
 */
import { GameController } from '@/battle/stage/GameController';
import { GAME_MODE } from '@/config/Const';
import type { Point } from '@/engine/math/Vec2';
import { screen } from '@/engine/screen';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { markToTap } from '../../battle/SimplePlayer';
import type { Manner } from '../manners';
import { type Habit, tapAt, tapIfThere, WAIT } from '../moves';
import { isOnTop, looks } from '../sight';
import { planWalks, type RoadMemory } from './road';

export function* fight({ chooseMark }: Manner): Habit {
  while (isOnTop('PanelGame') && GameController.ins) {
    const arrow = arrowSpot(GameController.ins);
    yield arrow ? tapAt(arrow) : (markPath(GameController.ins, chooseMark) ?? WAIT);
  }
}

/** Takes the loot, twice where he has a ticket, and thinks about how the road went. */
export function* settle(memory: RoadMemory, manner: Manner): Habit {
  const battle = GameController.ins;
  // Has to come before the taps below, as planWalks may read a hint from the settlement panel.
  if (battle?.MODE === GAME_MODE.MAIN) planWalks(memory, manner, battle.bWin === true);

  yield WAIT;
  const isPaidByTicket = looks('PanelGameSettlement', 'CC_controllerBtnState', 'normal');
  if (battle?.bWin && isPaidByTicket) yield* tapIfThere('CC_buttonDouble');
  yield 'PanelGameSettlement/CC_buttonOk';
}

/** At a fork: now one branch and now the other, so that he finds the chests of both. */
export function arrowSpot({ road, camera }: GameController): Point | undefined {
  const arrow = road?.bWaitingSelectPath && road.pathArrows[mgrGameStage.getRevengeCount() % 2].arrowNode;
  if (!arrow) return undefined;
  const { x, y } = camera.worldToScreen(arrow.getBoundingBoxToWorld().center);
  // Turns a height counted from the bottom into one from the top: with a frame of 1280, a scale of
  // 2 and y = 300, the tap goes to 490.
  return { x: x / screen.scale, y: (screen.frameSize.height - y) / screen.scale };
}

export function markPath({ role, MODE }: GameController, chooseMark = markToTap): string | undefined {
  const mark = role && MODE !== GAME_MODE.PVP ? chooseMark(role) : undefined;
  // Marks count from 0 and their nodes from 1. Mark 0 is a valid choice, hence the comparison with
  // undefined.
  return mark === undefined ? undefined : `PanelGame/CC_mark${mark + 1}`;
}
