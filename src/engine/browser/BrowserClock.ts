/*
 * Hands out browser timers and remembers the id of each one still running, so that all can be
 * cancelled together.
 */
import type { Clock } from '../world';

/** The device's clock and timers. */
export class BrowserClock implements Clock {
  private readonly timers = new Set<number>();
  private deferred: (() => void)[] = [];

  now(): number {
    return Date.now();
  }

  elapsed(): number {
    return performance.now();
  }

  setInterval(callback: () => void, milliseconds: number): number {
    const id = window.setInterval(callback, milliseconds);
    this.timers.add(id);
    return id;
  }

  setTimeout(callback: () => void, milliseconds: number): number {
    const id = window.setTimeout(() => {
      this.timers.delete(id);
      callback();
    }, milliseconds);
    this.timers.add(id);
    return id;
  }

  clear(id: number): void {
    // Browsers number timeouts and intervals from one pool, so this stops either kind.
    if (this.timers.delete(id)) window.clearTimeout(id);
  }

  defer(callback: () => void): void {
    const queue = this.deferred;
    queue.push(callback);
    queueMicrotask(() => queue.shift()?.());
  }

  clearAll(): void {
    for (const id of this.timers) this.clear(id);
    // Microtasks already queued hold on to this array, so emptying it leaves them nothing to run.
    // The fresh one keeps them from taking callbacks that are deferred later.
    this.deferred.length = 0;
    this.deferred = [];
  }
}
