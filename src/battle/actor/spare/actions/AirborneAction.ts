import type { Actor } from '@/battle/actor/Actor';
import { BTAction, endedWhen } from '@/battle/actor/tree/BTAction';
import type { BTResult } from '@/battle/actor/tree/BTNode';

/** Lifts an actor and lets it fall back. The ground is the path point "enemy", or else where the actor stood. */
export abstract class AirborneAction extends BTAction {
  protected startY = 0;
  protected ground = 0;
  private elapsed = 0;

  constructor(protected readonly actor: Actor) {
    super();
  }

  protected abstract yAt(seconds: number): number;

  protected override enter(): void {
    this.elapsed = 0;
    this.startY = this.actor.y;
    this.ground = this.actor.controller.getPathPointData('enemy')?.y ?? this.startY;
  }

  protected override execute(dt: number): BTResult {
    this.elapsed += dt;
    this.actor.y = Math.max(this.yAt(this.elapsed), this.ground);
    return endedWhen(this.actor.y <= this.ground);
  }
}
