/*
 * Collects tasks while pending, then runs them from `start` until all have ended or someone stops
 * or destroys the queue. Two counters, of started and of completed tasks, carry the schedule:
 * their difference is the number still running, and the started count is also the index of the
 * next task. Both a looping timer and the end of a task call `schedule`, which starts as many
 * tasks as the order, the limit and the time of the tick allow. Loads that fail end their task
 * like any other, so they don't hold up the queue.
 */
import type { Node } from '@/engine/Node';
import { type AssetKind, JsonAsset, Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { CCLifeCycleMonitor } from '@/foundation/CCLifeCycleMonitor';
import { time } from '@/foundation/helpers/clock';
import { spriteFramePath } from '@/foundation/helpers/loading';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';
import { UiPackage } from '@/toolkit/UiPackage';
import { Task, TaskState, type TaskWork } from './Task';

export enum TaskManagerState {
  pending = 0,
  running = 1,
  completed = 2,
  destroyed = 3,
}

/**
 * A loader has to call `done` on failure too. The queue sets no time limit, so a silent loader
 * keeps its task running until the queue is stopped or destroyed.
 */
export type ResourceLoader = (url: string, type: AssetKind, done: (error?: unknown) => void) => void;

/** The tick, and how long quick tasks may follow each other before the next one has to wait for it. */
const TICK = 1 / 60;

/** Runs asynchronous tasks strictly in list order: a serial one alone, neighbouring parallel ones side by side. */
export class TaskManager {
  static readonly MAX_TASK_COUNT = 10;

  completedTaskCount = 0;
  private tasks: Task[] = [];
  private state = TaskManagerState.pending;
  private startedTaskCount = 0;
  private loadBeginTime = 0;
  /**
   * When the latest tick began. Tasks that end between two ticks are measured against it as well.
   */
  private frameBeginTime = 0;
  private timer?: Timer;
  private resourceLoader?: ResourceLoader;
  private progressCallback?: (completedCount: number, taskCount: number) => void;
  private completedCallback?: (elapsedSeconds: number) => void;

  constructor(
    readonly name = '',
    private readonly logsProgress = false,
  ) {}

  get taskCount(): number {
    return this.tasks.length;
  }

  isPending(): boolean {
    return this.state === TaskManagerState.pending;
  }

  isRunning(): boolean {
    return this.state === TaskManagerState.running;
  }

  isCompleted(): boolean {
    return this.state === TaskManagerState.completed;
  }

  isDestroyed(): boolean {
    return this.state === TaskManagerState.destroyed;
  }

  getStateName(): string {
    // A numeric enum also maps its numbers back to their names.
    return TaskManagerState[this.state];
  }

  addCall(work: TaskWork | null | undefined, name = '', parallel = false): void {
    this.addTask('addCall', name || `TaskCallback[${this.taskCount + 1}]`, parallel, work);
  }

  delayTime(seconds: number, node?: Node | null, name = '', parallel = false): void {
    this.addCall(done => Timer.callLater(seconds, done, node), name, parallel);
  }

  addResource(url: string | undefined, type: AssetKind, name = '', parallel = false, loader?: ResourceLoader): void {
    // Without a path no task is added, so the task count doesn't include it.
    if (!url) return;
    // The loader is chosen now, not when the task runs: first the argument, then the queue's own,
    // then the engine's.
    const load: ResourceLoader = loader ?? this.resourceLoader ?? ((...request) => resources.load(...request));
    this.addTask('addResource', name || this.nameOfLoad(url), parallel, done => {
      load(url, type, endOfLoad('TaskLoadResource load has some error:', done));
    });
  }

  addPreResource(url: string | undefined, type: AssetKind, name = '', parallel = false, loader?: ResourceLoader): void {
    if (!url) return;
    // The default preloads by path alone and leaves the type out. A custom loader is given the
    // type too.
    const load: ResourceLoader =
      loader ?? this.resourceLoader ?? ((path, _type, done) => resources.preload(path, done));
    this.addTask('addResource', name || this.nameOfLoad(url), parallel, done => {
      load(url, type, endOfLoad('TaskPreLoadResource load has some error:', done));
    });
  }

  addPrefab(url: string | undefined, parallel = true): void {
    this.addResource(url, Prefab, '', parallel);
  }

  addSprite(url: string | undefined, parallel = true): void {
    // An empty path is passed on as it is, so that `addResource` still skips it instead of loading
    // a path built from nothing.
    this.addResource(url && spriteFramePath(url), SpriteFrame, '', parallel);
  }

  addSpine(url: string | undefined, parallel = true): void {
    this.addResource(url, SkeletonData, '', parallel);
  }

  addJson(url: string | undefined, parallel = true): void {
    this.addResource(url, JsonAsset, '', parallel);
  }

  /** Loads a UI package together with those it depends on. */
  addFguiPapckage(packageName: string, name = '', parallel = false): void {
    this.addTask('addFguiPapckage', name || this.nameOfLoad(packageName), parallel, done => {
      UiPackage.load(packageName, endOfLoad('TaskLoadFguiPackage loadPackage has some error:', done));
    });
  }

  /** The loader of the resource tasks that are added from now on. */
  setResourceLoadFun(loader: ResourceLoader): void {
    this.resourceLoader = loader;
  }

  setProgressCallback(callback: (completedCount: number, taskCount: number) => void): void {
    this.progressCallback = callback;
  }

  setCompletedCallback(callback: (elapsedSeconds: number) => void): void {
    if (this.completedCallback) {
      log.warn(`TaskManager.setCompletedCallback 完成回调已存在，重新设置会覆盖之前的回调方法! name=[${this.name}]`);
    }
    this.completedCallback = callback;
  }

  /** With a node, the queue is destroyed together with it. */
  start(completed?: ((elapsedSeconds: number) => void) | null, node?: Node | null): void {
    // A queue runs once: neither a completed nor a destroyed one returns to pending.
    if (!this.isPending()) {
      log.warn('TaskManager.loadAll 当前状态不是pending，无法重复加载！name=[%s], state=[%d]', this.name, this.state);
      return;
    }
    if (completed) this.setCompletedCallback(completed);
    if (node?.isValid) CCLifeCycleMonitor.attachBelow(node, { fOnDestroy: () => this.destroy() });

    this.trace('TaskManager[%s]开始全部任务，任务数：%d', this.taskCount);
    this.state = TaskManagerState.running;
    this.loadBeginTime = time();
    // The timer must exist before the first tick. An empty queue, or one whose tasks all end at
    // once, stops within that tick, and `stop` could not end a timer that was made later.
    this.timer = Timer.callLoop(TICK, () => this.tick(), true);
    this.tick();
  }

  /** Ends the run and calls back. Tasks that are still under way no longer count. */
  stop(): void {
    if (this.isDestroyed()) return;
    this.timer?.stop();
    // The state changes before the callback runs, so the callback finds the queue completed, and
    // late ends of tasks are ignored.
    this.state = TaskManagerState.completed;
    const elapsed = time() - this.loadBeginTime;
    this.trace('TaskManager[%s] 停止所有任务，用时%dms。', elapsed * 1000);

    // The callback is taken out before it is called, so a second `stop` calls nobody.
    const completed = this.completedCallback;
    this.completedCallback = undefined;
    completed?.(elapsed);
  }

  /** Ends the run without calling back. */
  destroy(): void {
    // This state is final: `start` refuses it and `stop` returns at once. The emptied list also
    // makes the task count 0.
    this.state = TaskManagerState.destroyed;
    this.tasks = [];
    this.timer?.stop();
  }

  private addTask(adder: string, name: string, parallel: boolean, work: TaskWork | null | undefined): void {
    if (this.isPending()) this.tasks.push(new Task(this.taskCount, name, parallel, work));
    else log.warn('TaskManagerState.%s 只有pending状态可添加任务，当前状态：%s', adder, this.getStateName());
  }

  private nameOfLoad(url: string): string {
    return `TaskFguiPackage[${this.taskCount + 1}-${url}]`;
  }

  private tick(): void {
    this.frameBeginTime = time();
    this.schedule();
  }

  /** A task that ends at once comes back here before its start returns, so every round reads the state anew. */
  private schedule(): void {
    // The end is tested before anything is started, so a queue without tasks completes too.
    if (this.isRunning() && this.completedTaskCount >= this.taskCount) this.stop();
    while (this.isRunning() && this.hasTimeLeft() && this.mayStartNext()) this.startNext();
  }

  private hasTimeLeft(): boolean {
    return time() - this.frameBeginTime < TICK;
  }

  private mayStartNext(): boolean {
    // This also keeps the lines below from reading past the end of the list.
    if (this.startedTaskCount === this.taskCount) return false;
    const runningCount = this.startedTaskCount - this.completedTaskCount;
    if (runningCount === 0) return true;

    // A serial task that still runs is always the one that started last.
    const last = this.tasks[this.startedTaskCount - 1];
    const serialRuns = !last.isParallel && last.state === TaskState.running;
    // A serial task fails the first test while anything runs, so it starts only through the return
    // above, when the count is 0. A parallel one may join up to nine others, unless the one before
    // it is serial and still running.
    return this.tasks[this.startedTaskCount].isParallel && !serialRuns && runningCount < TaskManager.MAX_TASK_COUNT;
  }

  private startNext(): void {
    const task = this.tasks[this.startedTaskCount];
    // The count rises before the task runs. A task that ends at once schedules the next one from
    // inside `run`, and with the old count it would start the same task again.
    this.startedTaskCount += 1;
    this.trace('TaskManager[%s] 任务[%d-%s]开始执行。', task.index + 1, task.name);
    task.run(elapsed => this.onTaskCompleted(task, elapsed));
  }

  private onTaskCompleted(task: Task, elapsed: number): void {
    // Tasks can't be cancelled, so one may still end after the queue was stopped or destroyed. Its
    // end changes no count.
    if (!this.isRunning()) return;
    this.completedTaskCount += 1;
    this.progressCallback?.(this.completedTaskCount, this.taskCount);
    this.trace('TaskManager[%s] 任务[%d-%s]执行完毕，耗时%dms', task.index + 1, task.name, elapsed * 1000);
    // When the tick's time is used up, the timer goes on from here, and this holds for completing
    // the queue as well. The progress callback may have stopped the queue, which `schedule` checks
    // for itself.
    if (this.hasTimeLeft()) this.schedule();
  }

  private trace(pattern: string, ...values: unknown[]): void {
    // The queue's name is put in first, so every pattern has to begin with its own %s for it.
    if (this.logsProgress) log.log(pattern, this.name, ...values);
  }
}

/** A failed load is logged, and counts as done like any other. */
function endOfLoad(failureText: string, done: () => void): (error?: unknown) => void {
  return error => {
    if (error) log.error(failureText, error);
    done();
  };
}
