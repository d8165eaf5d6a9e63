/*
 * Cuts a curve into short straight pieces when it starts, then walks the actor from point to point
 * at its SPEED. Points are dropped as they are reached, and the action ends when none are left,
 * which is at once without a curve.
 */
import type { Actor } from '@/battle/actor/Actor';
import { angleOfHeading, bezierPoint, type Heading, stepTowards } from '@/battle/actor/actions/movement';
import { distance, type Point } from '@/battle/actor/Point';
import { BTAction } from '@/battle/actor/tree/BTAction';
import { BTResult } from '@/battle/actor/tree/BTNode';

const PIECES = 30;

/** Moves a fighter along the blackboard's curve "bezierTo", nose first. */
export class MoveWithBezier extends BTAction {
  private ahead: Point[] = [];

  constructor(private readonly actor: Actor & Heading) {
    super();
  }

  protected override enter(): void {
    const curve = this.database.getData('bezierTo');
    this.ahead = [];
    // Counts from 1, as piece 0 would be the start itself; piece 30 is exactly the end.
    for (let piece = 1; curve && piece <= PIECES; piece++) {
      this.ahead.push(bezierPoint(curve.startPos, curve.midPos, curve.endPos, piece / PIECES));
    }
  }

  protected override execute(dt: number): BTResult {
    let reach = this.actor.SPEED * dt;
    while (this.ahead.length > 0) {
      this.face(this.ahead[0]);
      // Reach left over goes to the next point within the same tick. A negative result means this
      // point still lies ahead.
      reach = stepTowards(this.actor, this.ahead[0], reach);
      if (reach < 0) return BTResult.Running;
      this.ahead.shift();
    }
    return BTResult.Ended;
  }

  private face(point: Point): void {
    const { actor } = this;
    const gap = distance(actor.position, point);
    // On the point itself there is no direction to derive, and dividing by 0 would spoil `dir`, so
    // the old heading stays.
    if (gap === 0) return;

    actor.dir = { x: (point.x - actor.x) / gap, y: (point.y - actor.y) / gap };
    actor.angle = angleOfHeading(actor.dir.x, actor.dir.y);
  }
}
