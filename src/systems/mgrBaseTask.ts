/*
 * Keeps a state and a progress for each row of the base task table and moves them on as game
 * events come in. Loading restores the saved tasks first, then indexes the rows by event and adds
 * those that the save didn't mention. An event passed to commitData reaches the rows indexed under
 * it, and advance decides whether it finishes the task. Events and unlocks only mark the record as
 * changed, and a timer writes it later; setting a state directly saves at once.
 */
import * as v from 'valibot';
import { db } from '@/config/db';
import type { BaseTaskRow } from '@/config/tables/progress';
import { textEnum } from '@/config/textEnum';
import { finite } from '@/contract/shapes';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Timer } from '@/foundation/Timer';
import { dropDamaged } from '@/systems/data/schemas';
import { mgrGameTimer } from './mgrGameTimer';

/** In the order in which a task passes through them. */
export enum E_BASE_TASK_STATE {
  /**
   * States are compared with >=, and EXPRESSION repeats the numbers 1 to 3 for conditions, so
   * neither the order nor the values can change here alone.
   */
  locked = 1,
  Executing = 2,
  Finished = 3,
  GetedReward = 4,
}

/** The events that the game commits. */
export const E_BASE_TASK_MESSEGE = textEnum(['WATCH_AD_VIDEO', 'MSG_SHARE_SUCCESS_AMOUNT']);

const FLUSH_INTERVAL = 1 / 30;
/** The comparisons whose progress is a number to show; the others are only done or not. */
const COUNTING_SYMBOLS: readonly BaseTaskRow['symbol'][] = [
  'GREATOREQUAL',
  'ACCUMULATE',
  'CONTINUE_ACCUMULATE',
  'DAY_CONTINUE',
];

export interface BaseTaskInfo {
  taskId: string;
  state: E_BASE_TASK_STATE;
  /**
   * Stays at 0 for rows that only compare a single event's value, such as LESS or EQUAL.
   */
  curProgress: number;
  /** The in-game day that last counted. */
  lastDayIndex: number;
}

/**
 * Every field may be absent, because saveRecord leaves out the state and any zero.
 */
const savedTaskSchema = v.partial(
  v.object({ state: v.enum(E_BASE_TASK_STATE), curProgress: finite, lastDayIndex: finite }),
);
type SavedTask = v.InferOutput<typeof savedTaskSchema>;

interface BaseTaskRecord {
  /** The executing tasks. Locked ones aren't saved. */
  baseTaskInfos: Record<string, SavedTask>;
  finishedBaseTaskIds: string[];
  rewardedBaseTaskIds: string[];
}

/**
 * A function, because saveRecord pushes ids into the lists; a shared object would collect them
 * again with each save.
 */
const newRecord = (): BaseTaskRecord => ({ baseTaskInfos: {}, finishedBaseTaskIds: [], rewardedBaseTaskIds: [] });

/** Small trackers that each watch one kind of event, and finish when its value meets their row. */
export class mgrBaseTask extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrBaseTask';

  /**
   * Holds locked tasks too, so after loading every row of the table has an entry.
   */
  private static readonly baseTaskInfos = new Map<string, BaseTaskInfo>();
  /** The rows by the event that they watch. */
  private static readonly registeredExecutingTask = new Map<string, BaseTaskRow[]>();
  private static __bRecordChanged__ = false;
  private static updateTimer?: Timer;

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    // A repeated load would otherwise leave two loops running.
    this.updateTimer?.stop();
    this.updateTimer = Timer.callLoop(FLUSH_INTERVAL, () => this.flushRecord(), true);
    MsgHandler.registerListeners(this, {
      [BaseMsg.AD_MANAGER_REWARD_AD_SUCCESS]: () => this.commitData(E_BASE_TASK_MESSEGE.WATCH_AD_VIDEO, 1),
      [BaseMsg.SDK_QUERY_SHARE_RESULT]: ({ result }) =>
        this.commitData(E_BASE_TASK_MESSEGE.MSG_SHARE_SUCCESS_AMOUNT, result),
    });
  }

  static override loadRecord(): void {
    const saved = this.readRecord(newRecord());
    this.baseTaskInfos.clear();
    // Cleared before registerRows, which sets it again when it unlocks a task by default.
    this.__bRecordChanged__ = false;
    for (const [taskId, task] of Object.entries(dropDamaged(saved.baseTaskInfos, savedTaskSchema))) {
      this.track(taskId, task.state ?? E_BASE_TASK_STATE.Executing, task);
    }
    // A later track replaces an earlier one, so an id found in several places ends in the furthest
    // state: rewarded over finished, finished over executing.
    for (const taskId of saved.finishedBaseTaskIds) this.track(taskId, E_BASE_TASK_STATE.Finished, { lastDayIndex: 1 });
    for (const taskId of saved.rewardedBaseTaskIds)
      this.track(taskId, E_BASE_TASK_STATE.GetedReward, { lastDayIndex: 1 });
    this.registerRows();
  }

  static override saveRecord(): void {
    const record = newRecord();
    for (const { taskId, state, curProgress, lastDayIndex } of this.baseTaskInfos.values()) {
      if (state === E_BASE_TASK_STATE.Finished) record.finishedBaseTaskIds.push(taskId);
      if (state === E_BASE_TASK_STATE.GetedReward) record.rewardedBaseTaskIds.push(taskId);
      if (state !== E_BASE_TASK_STATE.Executing) continue;
      // An untouched task is saved as an empty object, and track fills the zeros in again on
      // loading.
      record.baseTaskInfos[taskId] = {
        ...(curProgress ? { curProgress } : {}),
        ...(lastDayIndex ? { lastDayIndex } : {}),
      };
    }
    this.writeRecord(record);
  }

  /** Any number of events between two ticks costs one save. */
  static flushRecord(): void {
    if (!this.__bRecordChanged__) return;
    this.__bRecordChanged__ = false;
    this.saveRecord();
  }

  /** Feeds an event to the executing tasks that watch it with that parameter. */
  static commitData(eventKey: string, value: number, param: string | number = ''): void {
    for (const row of this.registeredExecutingTask.get(eventKey) ?? []) {
      const task = this.baseTaskInfos.get(row.id);
      // The parameter is compared as text, so the number 3 matches a row's "3", and an event
      // without one reaches only rows whose parameter is empty.
      if (task?.state !== E_BASE_TASK_STATE.Executing || row.param !== `${param}`) continue;
      this.__bRecordChanged__ = true;
      if (!advance(task, row, value)) continue;
      task.state = E_BASE_TASK_STATE.Finished;
      // The state is set before the message goes out, so a listener that asks for it finds the
      // task finished. The save still waits for the next tick.
      MsgHandler.sendMsg(MESSAGE.MSG_BASE_TASK_FINISHED, row.id);
    }
  }

  static getBaseTaskState(taskId: string): E_BASE_TASK_STATE {
    return this.baseTaskInfos.get(taskId)?.state ?? E_BASE_TASK_STATE.locked;
  }

  /**
   * Takes any state without comparing it to the present one, so setting Finished twice sends the
   * message twice. An unknown task gives false and saves nothing.
   */
  static setBaseTaskState(taskId: string, state: E_BASE_TASK_STATE): boolean {
    const task = this.baseTaskInfos.get(taskId);
    if (!task) return false;
    task.state = state;
    if (state === E_BASE_TASK_STATE.Finished) MsgHandler.sendMsg(MESSAGE.MSG_BASE_TASK_FINISHED, taskId);
    if (state === E_BASE_TASK_STATE.GetedReward) MsgHandler.sendMsg(MESSAGE.MSG_BASE_TASK_REWARD, taskId);
    this.saveRecord();
    return true;
  }

  static isBaseTaskUnlocked(taskId: string): boolean {
    return this.getBaseTaskState(taskId) >= E_BASE_TASK_STATE.Executing;
  }

  /** Sets a task tracking; false when it is unknown or tracks already. */
  static unlockBaskTaskId(taskId: string): boolean {
    const task = this.baseTaskInfos.get(taskId);
    // Only an executing task is refused; a finished or rewarded one goes back to executing with
    // the progress it had.
    if (!task || task.state === E_BASE_TASK_STATE.Executing) return false;
    task.state = E_BASE_TASK_STATE.Executing;
    this.__bRecordChanged__ = true;
    return true;
  }

  static getBaseTaskProgress(taskId?: string): [current: number, target: number] {
    const row = taskId ? db.get_from_base_task_db(taskId) : undefined;
    if (!row) return [0, 1];
    const bDone = this.getBaseTaskState(row.id) >= E_BASE_TASK_STATE.Finished;
    if (!COUNTING_SYMBOLS.includes(row.symbol)) return [bDone ? 1 : 0, 1];
    // A finished task shows its full target, since its own number may overshoot (3 plus 4 against
    // a target of 5) and isn't saved once it is done.
    return [bDone ? row.exeValue : (this.baseTaskInfos.get(row.id)?.curProgress ?? 0), row.exeValue];
  }

  private static track(
    taskId: string,
    state: E_BASE_TASK_STATE,
    { curProgress = 0, lastDayIndex = 0 }: SavedTask = {},
  ): void {
    this.baseTaskInfos.set(taskId, { taskId, state, curProgress, lastDayIndex });
  }

  private static registerRows(): void {
    const byEvent = this.registeredExecutingTask;
    byEvent.clear();
    for (const row of Object.values(db.get_base_task_db())) {
      byEvent.set(row.exeMsg, [...(byEvent.get(row.exeMsg) ?? []), row]);
      // Must come before the unlocking below, which refuses a task that has no entry.
      if (!this.baseTaskInfos.has(row.id)) this.track(row.id, E_BASE_TASK_STATE.locked);
      if (row.bDefaultUnlock && !this.isBaseTaskUnlocked(row.id)) this.unlockBaskTaskId(row.id);
    }
  }
}

/** Applies an event's value to a task, and tells whether that finishes it. */
function advance(task: BaseTaskInfo, { symbol, exeValue }: BaseTaskRow, value: number): boolean {
  // The plain comparisons return at once and leave the progress alone; the counting ones update it
  // and fall to the shared test at the end.
  switch (symbol) {
    case 'NONE':
      return true;
    case 'LESS':
      return value < exeValue;
    case 'LESSEQUAL':
      return value <= exeValue;
    case 'GREATOR':
      return value > exeValue;
    case 'EQUAL':
      return value === exeValue;
    case 'GREATOREQUAL':
      // The latest value replaces the progress, so 9 followed by 3 shows 3.
      task.curProgress = value;
      break;
    case 'ACCUMULATE':
      task.curProgress += value;
      break;
    case 'CONTINUE_ACCUMULATE':
      // A value of 0 breaks the run: after 2 and 1 the progress is 3, and a 0 brings it back to 0.
      task.curProgress = value === 0 ? 0 : task.curProgress + value;
      break;
    case 'DAY_CONTINUE': {
      const day = mgrGameTimer.getCurDayIndex();
      // Further events on a day that has counted change nothing.
      if (day === task.lastDayIndex) return false;
      // With 2 days counted and day 4 the last, an event on day 5 makes 3, while one on day 7
      // starts again at 1. The event's value plays no part.
      task.curProgress = day === task.lastDayIndex + 1 ? task.curProgress + 1 : 1;
      task.lastDayIndex = day;
    }
  }
  return task.curProgress >= exeValue;
}
