import { easing } from '@/engine/tween/easing';
import { stage, type Ticking } from '../stage';
import type { Offset } from './Offset';

/** Takes an offset to each new goal in a set time. Goals that come before the first frame are taken at once. */
export class Slide implements Ticking {
  private from = { x: 0, y: 0 };
  private goal = { x: 0, y: 0 };
  private progress = 1;
  private isFresh = true;

  constructor(
    private readonly offset: Offset,
    private readonly seconds: number,
  ) {
    stage.ticking.add(this);
  }

  set(x = 0, y = 0): void {
    this.from = { x: this.offset.x, y: this.offset.y };
    this.goal = { x, y };
    this.progress = this.isFresh ? 1 : 0;
    if (this.isFresh) this.offset.set(x, y);
    stage.ticking.add(this);
  }

  tick(seconds: number): void {
    const { from, goal } = this;
    this.isFresh = false;
    this.progress = Math.min(1, this.progress + seconds / this.seconds);
    const rest = 1 - easing.quadOut(this.progress);
    this.offset.set(goal.x + (from.x - goal.x) * rest, goal.y + (from.y - goal.y) * rest);
    if (this.progress === 1) stage.ticking.delete(this);
  }
}
