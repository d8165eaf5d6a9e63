import type { Done } from '../world';

/** Loads each thing once, however many ask for it meanwhile. A failure is forgotten, so that asking again retries. */
export class LoadCache<Value> {
  protected readonly values = new Map<string, Value>();
  private readonly waiting = new Map<string, Done<Value>[]>();

  constructor(private readonly fetch: (key: string, done: Done<Value>) => void) {}

  get(key: string): Value | undefined {
    return this.values.get(key);
  }

  /** The keys that are loaded or on their way. */
  keys(): string[] {
    return [...this.values.keys(), ...this.waiting.keys()];
  }

  /** Answers at once when the value is there. */
  load(key: string, done: Done<Value>): void {
    const value = this.values.get(key);
    const others = this.waiting.get(key);
    if (value !== undefined) done(null, value);
    else if (others) others.push(done);
    else this.begin(key, [done]);
  }

  delete(key: string): void {
    this.values.delete(key);
  }

  /** Loads that are on their way will tell nobody. */
  clear(): void {
    this.values.clear();
    this.waiting.clear();
  }

  private begin(key: string, callers: Done<Value>[]): void {
    this.waiting.set(key, callers);
    this.fetch(key, (error, value) => {
      if (this.waiting.get(key) !== callers) return;
      this.waiting.delete(key);
      if (value !== null) this.values.set(key, value);
      for (const caller of callers) caller(error, value);
    });
  }
}

export type Job = (done: (error: Error | null) => void) => void;

/** Runs jobs side by side and tells the first error when all have ended. */
export function runAll(jobs: Job[], done: (error: Error | null) => void): void {
  let left = jobs.length;
  let firstError: Error | null = null;
  if (left === 0) done(null);
  for (const job of jobs) {
    job(error => {
      firstError ??= error;
      left -= 1;
      if (left === 0) done(firstError);
    });
  }
}
