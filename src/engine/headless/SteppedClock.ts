import type { Clock } from '../world';

interface Timer {
  callback: () => void;
  due: number;
  /** Null for one that fires once. */
  period: number | null;
}

/** A timer of 1/60 s must fire in every frame, whatever the sums round to. */
const TOLERANCE = 1e-4;

/** A clock that moves only when it is told to. */
export class SteppedClock implements Clock {
  private time = 0;
  private timerCount = 0;
  private readonly timers = new Map<number, Timer>();
  private readonly deferred: (() => void)[] = [];

  constructor(private startedAt: number) {}

  now(): number {
    return this.startedAt + Math.floor(this.time + TOLERANCE);
  }

  elapsed(): number {
    return this.time;
  }

  setInterval(callback: () => void, milliseconds: number): number {
    const period = Math.max(1, milliseconds);
    return this.add({ callback, due: this.time + period, period });
  }

  setTimeout(callback: () => void, milliseconds: number): number {
    return this.add({ callback, due: this.time + Math.max(1, milliseconds), period: null });
  }

  clear(id: number): void {
    this.timers.delete(id);
  }

  defer(callback: () => void): void {
    this.deferred.push(callback);
  }

  clearAll(): void {
    this.timers.clear();
    this.deferred.length = 0;
  }

  /** Runs what was deferred, and what that defers. Answers whether there was anything. */
  flush(): boolean {
    const busy = this.deferred.length > 0;
    while (this.deferred.length > 0) this.deferred.shift()?.();
    return busy;
  }

  /** Fires every timer on the way, each at its own moment. */
  advance(milliseconds: number): void {
    const end = this.time + milliseconds;
    for (let id = this.nextDue(end); id !== 0; id = this.nextDue(end)) this.fire(id, end);
    this.time = end;
  }

  /** Time passes as for a phone in a pocket: each timer that was missed fires once, afterwards. */
  skip(milliseconds: number): void {
    this.time += milliseconds;
    for (const timer of this.timers.values()) timer.due = Math.max(timer.due, this.time);
  }

  /** Changes the date, as a player can in the device's settings. */
  setDate(milliseconds: number): void {
    this.startedAt += milliseconds - this.now();
  }

  private add(timer: Timer): number {
    this.timers.set(++this.timerCount, timer);
    return this.timerCount;
  }

  private nextDue(end: number): number {
    let first = 0;
    let earliest = end + 2 * TOLERANCE;
    this.timers.forEach(({ due }, id) => {
      if (due >= earliest - TOLERANCE) return;
      first = id;
      earliest = due;
    });
    return first;
  }

  private fire(id: number, end: number): void {
    const timer = this.timers.get(id);
    if (!timer) return;
    this.time = Math.max(this.time, Math.min(timer.due, end));
    if (timer.period === null) this.timers.delete(id);
    else timer.due += timer.period;
    timer.callback();
    this.flush();
  }
}
