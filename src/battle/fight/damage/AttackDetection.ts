/*
 * Turns a configured list of timed steps into area searches around a fighter and reports each one
 * found to a callback. The constructor copies the steps, and `update` counts down the first in the
 * list, so a delay runs from the firing of the step before it. After the last step, or after
 * `destroy`, updates do nothing.
 */
import { Const, DETECTION_GROUP } from '@/config/Const';
import { db } from '@/config/db';
import type { CollisionDetectionRow } from '@/config/tables/combat';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import type { FightActor } from '../FightActor';

type DetectionCallback = (fighter: FightActor, factor: number, stepsLeft: number) => void;

/** Plays a configured series of area hits around a fighter, over the length of an animation. */
export class AttackDetection {
  private readonly collisionDetectionConfig: CollisionDetectionRow | undefined;
  private readonly animDuration: number;
  private detectionGroups: { delay: number; shapeName: string; factor: number }[];

  constructor(
    readonly id: string,
    private readonly actor: FightActor,
    animDuration: number | undefined,
    private readonly detectionCallback: DetectionCallback,
  ) {
    // A missing or zero length becomes 1, which keeps the division in `update` finite.
    this.animDuration = animDuration || 1;
    this.collisionDetectionConfig = db.get_from_collision_detection_db(id);
    const steps = this.collisionDetectionConfig?.detectionProgress ?? [];
    // Fresh objects are needed because `update` counts the delays down, and the shared row must
    // keep its values.
    this.detectionGroups = steps.map(([delay, shapeName, factor]) => ({ delay, shapeName, factor }));
  }

  /** At most one step fires in an update. */
  update(dt: number): void {
    const { actor, collisionDetectionConfig: config } = this;
    const step = this.detectionGroups.at(0);
    if (!step || !config) return;

    // Delays are shares of the animation: 0.25 of a 2 second one passes after 0.5 seconds.
    step.delay -= dt / this.animDuration;
    if (step.delay > 0) return;

    // Removed before the search, so that the callback's `stepsLeft` is 0 on the last step.
    this.detectionGroups.shift();
    if (Const.FIGHT_LOG_DEBUG) log.log(`FIGHT ${actor.name} 攻击对象生效!`);
    const group = DETECTION_GROUP[config.detectionGroup];
    actor.controller.tryDetectionWithShape(group, actor.position, actor.forward, step.shapeName, 100, fighters => {
      MsgHandler.sendMsg(config.triggerMessage, config.messageParam);
      for (const fighter of fighters) this.detectionCallback(fighter, step.factor, this.detectionGroups.length);
    });
  }

  destroy(): void {
    this.detectionGroups = [];
  }
}
