import { CustomStageItem } from '@/screens/modes/stage/CustomStageItem';
import { mgrGameStage } from '@/systems/mgrGameStage';
import type { Manner } from '../manners';
import { type Habit, search, tapIfThere, WAIT } from '../moves';
import { fightPower, looks } from '../sight';

export interface RoadMemory {
  /** How often he still means to walk an earlier stage. */
  practiceLeft: number;
  /** How far behind the newest stage that one lies. */
  stepsBack: number;
  powerAtDefeat: number;
}

/** So much stronger, he tries the stage that has beaten him again. */
const GROWTH = 1.08;

/** After each battle on the road. Whom an earlier stage beats too goes further back, until he has won the newest. */
export function planWalks(memory: RoadMemory, { waitsForWord, practiceWalks }: Manner, isWon: boolean): void {
  if (memory.practiceLeft > 0) {
    memory.practiceLeft -= 1;
    if (!isWon) memory.stepsBack += 1;
  } else if (isWon) {
    memory.stepsBack = 1;
  } else if (!waitsForWord || looks('PanelGameSettlement', 'bTellOfWayBack')) {
    memory.practiceLeft = practiceWalks;
    memory.powerAtDefeat = fightPower();
  }
}

/** Into the secret realm if one is open, or else along the road. */
export function* setOut(memory: RoadMemory): Habit {
  yield 'PanelMain/CC_imageFight';
  if (yield* tapIfThere('CC_buttonSecretRealm')) {
    yield 'PanelSecretRealm/CC_buttonEnter';
  } else {
    if (fightPower() >= GROWTH * memory.powerAtDefeat) memory.practiceLeft = 0;
    const stepsBack = memory.practiceLeft > 0 ? memory.stepsBack : 0;
    yield* choose(Math.max(1, mgrGameStage.curStage - stepsBack));
    yield 'CustomMainStagePage/CC_buttonEnter';
  }
  yield WAIT;
}

function* choose(stageId: number): Habit {
  if (mgrGameStage.isStageSelected(stageId)) return;
  const way = stageId < mgrGameStage.getSelectStage() ? 'up' : 'down';
  const stop = yield* search('CC_listStages', CustomStageItem, row => row.stageId === stageId, way);
  if (stop) yield stop;
}
