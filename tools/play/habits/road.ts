import { CustomStageItem } from '@/screens/modes/stage/CustomStageItem';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { type Habit, search, tapIfThere, WAIT } from '../moves';
import { fightPower } from '../sight';

export interface RoadMemory {
  /** Since he last came a stage further. */
  defeats: number;
  powerAtDefeat: number;
  isPractising?: boolean;
}

/** Beaten, he walks the stage before until he is this much stronger. */
const READY_AGAIN = 1.08;

/** Into the secret realm if one is open, or else along the road. */
export function* setOut(memory: RoadMemory): Habit {
  yield 'PanelMain/CC_imageFight';
  if (yield* tapIfThere('CC_buttonSecretRealm')) {
    yield 'PanelSecretRealm/CC_buttonEnter';
  } else {
    memory.isPractising = memory.defeats > 0 && fightPower() < READY_AGAIN * memory.powerAtDefeat;
    yield* choose(Math.max(1, mgrGameStage.curStage - Number(memory.isPractising)));
    yield 'CustomMainStagePage/CC_buttonEnter';
  }
  yield WAIT;
}

function* choose(stageId: number): Habit {
  if (mgrGameStage.isStageSelected(stageId)) return;
  const stop = yield* search('CC_listStages', CustomStageItem, row => row.stageId === stageId);
  if (stop) yield stop;
}
