import * as v from 'valibot';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { finite, texts } from '@/contract/shapes';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { dropDamaged } from '@/systems/data/schemas';
import { QuestGraph } from '@/systems/rules/QuestGraph';
import { E_BASE_TASK_STATE, mgrBaseTask } from './mgrBaseTask';
import { mgrGameTimer } from './mgrGameTimer';

const seriesSchema = v.object({
  /** The open steps, in the order shown. A step stays here after its reward. */
  executingTaskIds: texts,
  /** When a step was last opened, on the in-game calendar. */
  taskStartTime: finite,
});

export type TaskSeriesInfo = v.InferOutput<typeof seriesSchema>;

interface TaskRecord {
  taskInfos: Record<string, TaskSeriesInfo>;
  newTaskIds: string[];
  newTaskIdsInPanel: string[];
  trackSeriesId: string | null;
}

const newRecord = (): TaskRecord => ({ taskInfos: {}, newTaskIds: [], newTaskIdsInPanel: [], trackSeriesId: null });

/** Quest chains. Each step is finished by one base task, and opens once all steps before it are rewarded. */
export class mgrTask extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrTask';

  private static saved = newRecord();
  private static graph?: QuestGraph;

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    this.graph = new QuestGraph(Object.values(db.get_logic_task_db()));
    this.loadDefaultInfo(this.graph);
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    dropDamaged(this.saved.taskInfos, seriesSchema);
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  /** Starts a chain, and tracks it when no other is tracked. */
  static unlockSeriesTask(seriesId: string): void {
    const startId = this.graph?.startOf(seriesId);
    if (!startId) return;
    this.unlockNewTaskId(startId);
    this.saved.trackSeriesId ??= seriesId;
    this.saveRecord();
  }

  /** Opens a step at a position among its chain's open steps, unless it was opened before. */
  static unlockNewTaskId(stepId: string, position = 0): void {
    const row = db.get_from_logic_task_db(stepId);
    if (!row || mgrBaseTask.isBaseTaskUnlocked(row.finishBaseTaskId)) return;
    this.saved.taskInfos[row.seriesId] ??= { executingTaskIds: [], taskStartTime: 0 };
    const series = this.saved.taskInfos[row.seriesId];
    if (series.executingTaskIds.includes(stepId)) {
      mgrBaseTask.unlockBaskTaskId(row.finishBaseTaskId);
      return;
    }

    const isSameSection = (openId: string) => db.get_from_logic_task_db(openId)?.seriesName === row.seriesName;
    if (!series.executingTaskIds.some(isSameSection)) this.saved.newTaskIds.push(stepId);
    series.executingTaskIds.splice(position, 0, stepId);
    series.taskStartTime = mgrGameTimer.now();
    this.saveRecord();
    mgrBaseTask.unlockBaskTaskId(row.finishBaseTaskId);
  }

  /** Opens all steps that follow a step, or none while one of them still waits for another. */
  static triggerNextTasks(stepId: string, position = 0): ERROR_CODE {
    const nextIds = this.graph?.after(stepId) ?? [];
    const isDue = (nextId: string) => this.graph?.before(nextId).every(isRewarded);
    if (nextIds.length === 0 || !nextIds.every(isDue)) return ERROR_CODE.FAILED;
    for (const [offset, nextId] of nextIds.entries()) this.unlockNewTaskId(nextId, position + offset);
    return ERROR_CODE.SUCCESS;
  }

  /** Fits the saved chains to the tables of this build, and opens what has become due. */
  private static loadDefaultInfo(graph: QuestGraph): void {
    for (const [seriesId, series] of Object.entries(this.saved.taskInfos)) {
      const startId = graph.startOf(seriesId);
      if (!startId) delete this.saved.taskInfos[seriesId];
      else if (!series.executingTaskIds.every(stepId => db.get_from_logic_task_db(stepId))) {
        series.executingTaskIds = [graph.endFrom(startId)];
      }
    }
    for (const { executingTaskIds } of Object.values(this.saved.taskInfos)) {
      for (let index = executingTaskIds.length - 1; index >= 0; index--) {
        this.triggerNextTasks(executingTaskIds[index], index);
      }
    }
  }
}

function isRewarded(stepId: string): boolean {
  if (!stepId) return true;
  const baseTaskId = db.get_from_logic_task_db(stepId)?.finishBaseTaskId ?? '';
  return mgrBaseTask.getBaseTaskState(baseTaskId) === E_BASE_TASK_STATE.GetedReward;
}
