import { CustomStageItem } from '@/screens/modes/stage/CustomStageItem';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { type Habit, search, tapIfThere, WAIT } from '../moves';
import { fightPower } from '../sight';

export interface RoadMemory {
  /** How often he still means to walk the stage before the newest. */
  practiceLeft: number;
  powerAtDefeat: number;
}

/** So much stronger, he tries the stage that has beaten him again. */
const GROWTH = 1.08;

/** Into the secret realm if one is open, or else along the road. */
export function* setOut(memory: RoadMemory): Habit {
  yield 'PanelMain/CC_imageFight';
  if (yield* tapIfThere('CC_buttonSecretRealm')) {
    yield 'PanelSecretRealm/CC_buttonEnter';
  } else {
    if (fightPower() >= GROWTH * memory.powerAtDefeat) memory.practiceLeft = 0;
    yield* choose(Math.max(1, mgrGameStage.curStage - Number(memory.practiceLeft > 0)));
    yield 'CustomMainStagePage/CC_buttonEnter';
  }
  yield WAIT;
}

function* choose(stageId: number): Habit {
  if (mgrGameStage.isStageSelected(stageId)) return;
  const stop = yield* search('CC_listStages', CustomStageItem, row => row.stageId === stageId);
  if (stop) yield stop;
}
