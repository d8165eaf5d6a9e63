import { time } from '@/foundation/helpers/clock';
import { log } from '@/foundation/log';

export enum TaskState {
  pending = 0,
  running = 1,
  completed = 2,
}

/** The work of a task. It calls `done` when it has ended. */
export type TaskWork = (done: () => void, task: Task) => void;

/** One step of a task queue. */
export class Task {
  state = TaskState.pending;

  constructor(
    readonly index: number,
    readonly name: string,
    /** Whether it may run beside its parallel neighbours. */
    readonly isParallel: boolean,
    private readonly work: TaskWork | null | undefined,
  ) {}

  /** `completed` runs once, however often the work reports its end. Work that throws has ended too. */
  run(completed: (elapsedSeconds: number) => void): void {
    const beginTime = time();
    const done = () => {
      if (this.state === TaskState.completed) return;
      this.state = TaskState.completed;
      completed(time() - beginTime);
    };

    this.state = TaskState.running;
    try {
      if (this.work) this.work(done, this);
      else done();
    } catch (error) {
      log.error('TaskBase has error!', error);
      done();
    }
  }
}
