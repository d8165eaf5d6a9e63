/*
 * Flies an actor along a straight drift with a climb added on top. `enter` works out both from the
 * blackboard, and `execute` adds them up tick by tick. The climb is 0 half-way and reversed at the
 * end, so over the flight it roughly cancels out and the drift covers the distance.
 */
import type { Actor } from '@/battle/actor/Actor';
import { angleOfHeading } from '@/battle/actor/actions/movement';
import { distance } from '@/battle/actor/Point';
import { BTAction } from '@/battle/actor/tree/BTAction';
import { BTResult } from '@/battle/actor/tree/BTNode';

/** A shorter flight takes as long as one of this length, and arcs higher. */
const SHORTEST_FLIGHT = 150;

/** Throws an actor in an arc to the blackboard's "flyTo". It looks largest half-way, where its shadow is smallest. */
export class FlyToAction extends BTAction {
  private readonly drift = { x: 0, y: 0 };
  private elapsed = 0;
  private halfTime = 0;
  private climb = 0;
  private gravity = 0;
  private defaultScale = 1;

  constructor(
    private readonly actor: Actor,
    private readonly bAngle = false,
    private readonly heightScale = 0.7,
    private readonly maxScale = 1.5,
    private readonly shadowActor?: Actor,
  ) {
    super();
  }

  protected override enter(): void {
    this.elapsed = 0;
    // Stays 0 without a flight, so the first `execute` ends the action before it moves anything.
    this.halfTime = 0;
    const flight = this.database.getData('flyTo');
    if (!flight) return;

    const { actor } = this;
    const { target, speed, defaultScale = 1 } = flight;
    // A gap of 0 counts as 1, since it divides below.
    const gap = distance(actor.position, target) || 1;
    const length = Math.max(gap, SHORTEST_FLIGHT);
    const time = length / speed;
    this.halfTime = time / 2;
    this.defaultScale = defaultScale;
    // For a target 100 straight up at speed 300, length is 150, half the time 0.25 and the climb 2
    // × 100 × 0.7 × 1.5 / 0.25 = 840, which peaks about 105 above the drift.
    this.climb = (2 * (target.y - actor.y) * this.heightScale * (length / gap)) / this.halfTime;
    this.gravity = -this.climb / this.halfTime;
    this.drift.x = (target.x - actor.x) / time;
    this.drift.y = (target.y - actor.y) / time;
  }

  protected override execute(dt: number): BTResult {
    this.elapsed += dt;
    if (this.elapsed >= 2 * this.halfTime) return BTResult.Ended;

    const { actor, shadowActor, drift } = this;
    // 0 at both ends and 1 half-way; a quarter into the flight it is 0.75.
    const height = 1 - (this.elapsed / this.halfTime - 1) ** 2;
    const scale = (1 + height * (this.maxScale - 1)) * this.defaultScale;
    this.climb += this.gravity * dt;
    actor.setScale(scale, scale);
    actor.setPosition(actor.x + drift.x * dt, actor.y + (this.climb + drift.y) * dt);
    if (this.bAngle) actor.angle = angleOfHeading(drift.x, this.climb + drift.y);
    if (shadowActor) this.moveShadow(shadowActor, height, dt);
    return BTResult.Running;
  }

  protected override exit(): void {
    this.actor.setScale(1, 1);
  }

  private moveShadow(shadow: Actor, height: number, dt: number): void {
    // Falls from 0.6 at the start to 0.3 half-way when the default scale is 1, and serves as the
    // opacity too.
    const scale = (1 - height / 2) * this.defaultScale * 0.6;
    shadow.setScale(scale, scale);
    shadow.opacityScale = scale;
    shadow.setPosition(shadow.x + this.drift.x * dt, shadow.y + (this.climb / 2.5 + this.drift.y) * dt);
  }
}
