/*
 * Picks a duration in `enter` and adds up frame times in `execute` until they reach it.
 */
import { world } from '@/engine/world';
import { BTAction, endedWhen } from '../tree/BTAction';
import type { BTResult } from '../tree/BTNode';

/** Waits a random time between two bounds. */
export class DelayAction extends BTAction {
  private elapsed = 0;
  private duration = 0;

  constructor(
    private readonly min = 0.5,
    private readonly max = 0.5,
  ) {
    super();
  }

  protected override enter(): void {
    this.elapsed = 0;
    this.duration = this.chooseDuration();
  }

  protected override execute(dt: number): BTResult {
    this.elapsed += dt;
    return endedWhen(this.elapsed >= this.duration);
  }

  protected chooseDuration(): number {
    // A `min` above `max` replaces it: bounds of 2 and 1 give a wait of exactly 2.
    const max = Math.max(this.min, this.max);
    return max + (this.min - max) * world.random();
  }
}
