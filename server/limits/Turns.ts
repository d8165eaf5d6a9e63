import { setImmediate } from 'node:timers/promises';

/** A round of the event loop accepts one connection, and a request needs several rounds. Idle ones take microseconds. */
const PAUSE_ROUNDS = 32;
/** What takes no longer needs no pause after it. */
const SHORT_MS = 5;
/** A database server is asked no more at once, and whoever has started and waits for it can't be overtaken. */
const MOST_STARTED = 20;
/** In milliseconds. To read and answer a request takes time too. */
const LEAST_CHARGE = 1;

interface Line {
  /** The milliseconds that its address has been charged. */
  charge: number;
  waiting: (() => void)[];
}

/**
 * Starts one piece of work after another. The address that has taken the least time goes first, so much or heavy work
 * waits for itself.
 */
export class Turns {
  /** By address. */
  private readonly lines = new Map<string, Line>();
  /** The charge of the last one started. Newcomers begin there, or they would shut out all the others. */
  private level = 0;
  private started = 0;
  private tellOfEnd = () => {};

  async take<Result>(address: string, work: () => Result): Promise<Awaited<Result>> {
    const line = this.lines.get(address) ?? { charge: 0, waiting: [] };
    line.charge = Math.max(line.charge, this.level);
    const isIdle = this.lines.size === 0;
    this.lines.set(address, line);
    await new Promise<void>(resolve => {
      line.waiting.push(resolve);
      if (isIdle) this.startAll();
    });
    line.charge += LEAST_CHARGE;
    this.started += 1;
    const start = performance.now();
    try {
      return await work();
    } finally {
      line.charge += performance.now() - start;
      this.started -= 1;
      this.tellOfEnd();
    }
  }

  private async startAll(): Promise<void> {
    for (let line = this.findNext(); line; line = this.findNext()) {
      this.level = line.charge;
      const start = performance.now();
      line.waiting.shift()?.();
      // These two still hold the work itself.
      await setImmediate();
      await setImmediate();
      const end = performance.now();
      if (end - start > SHORT_MS) await letOthersArrive(end + end - start);
      while (this.started >= MOST_STARTED) {
        await new Promise<void>(resolve => {
          this.tellOfEnd = resolve;
        });
      }
    }
    this.lines.clear();
  }

  private findNext(): Line | undefined {
    let next: Line | undefined;
    for (const [address, line] of this.lines) {
      if (line.waiting.length > 0) next = next && next.charge <= line.charge ? next : line;
      else if (line.charge <= this.level) this.lines.delete(address);
    }
    return next;
  }
}

async function letOthersArrive(end: number): Promise<void> {
  for (let round = 0; round < PAUSE_ROUNDS && performance.now() < end; round++) await setImmediate();
}
