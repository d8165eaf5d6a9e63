import type { Actor } from '../Actor';
import { distance, distanceSquared, type Point } from '../Point';
import { BTAction } from '../tree/BTAction';
import { BTResult } from '../tree/BTNode';
import { stepTowards } from './movement';

/** In fast mode, an actor that is farther than this from its goal hurries. */
const FAR = 500;

/** Walks an actor around the obstacles to the blackboard's "target", and plans anew whenever that moves. */
export class PathFindingAction extends BTAction {
  private path: readonly Point[] = [];
  private curIndex = 0;
  /** The goal that `path` leads to. */
  private target: Point | null = null;

  constructor(
    private readonly actor: Actor,
    private readonly bFastMoveOutScreen = false,
  ) {
    super();
  }

  protected override enter(): void {
    this.target = null;
  }

  protected override execute(dt: number): BTResult {
    const goal = this.database.getData('target');
    if (!goal) return BTResult.Ended;
    if (!this.target || distanceSquared(goal, this.target) > 1) this.plan(goal);
    if (this.path.length === 0) return BTResult.Ended;

    this.actor.playMovAnim();
    const startX = this.actor.x;
    if (this.walk(dt, goal)) {
      this.database.getData('pathFindCallback')?.();
      return BTResult.Ended;
    }
    this.actor.forward = this.actor.x - startX;
    return BTResult.Running;
  }

  protected override exit(): void {
    this.database.setData('pathFindCallback', null);
    this.database.setData('target', null);
  }

  private plan(goal: Point): void {
    this.target = { x: goal.x, y: goal.y };
    this.path = this.actor.controller.findPath(this.actor.position, this.target) ?? [];
    this.curIndex = 1;
  }

  /** Spends the time along the path, perhaps over several points, and tells whether the last one was reached. */
  private walk(dt: number, goal: Point): boolean {
    const speed = this.database.getData('tempMoveSpeed') || this.actor.moveSpeed;
    let reach = speed * dt;
    while (this.curIndex < this.path.length) {
      reach = stepTowards(this.actor, this.path[this.curIndex], reach * this.haste(goal));
      if (reach < 0) return false;
      this.curIndex += 1;
    }
    return true;
  }

  private haste(goal: Point): number {
    const gap = this.bFastMoveOutScreen ? distance(this.actor.position, goal) : 0;
    return gap > FAR ? (2 * gap) / FAR : 1;
  }
}
