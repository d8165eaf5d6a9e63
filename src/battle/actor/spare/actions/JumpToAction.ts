/*
 * Moves and turns an actor by tweening a single progress number, from which each update derives
 * both position and angle, so the two cannot drift apart. The places are read once, at the start
 * of the run.
 */
import type { Actor } from '@/battle/actor/Actor';
import { bezierPoint } from '@/battle/actor/actions/movement';
import type { EasingFunction, EasingName } from '@/engine/tween/easing';
import { tween } from '@/engine/tween/Tween';
import { TweenedAction } from './TweenedAction';

/**
 * The order must match the destructuring in `startTween`. A key without a value counts as 0.
 */
const KEYS = ['startX', 'startY', 'targetX', 'targetY', 'jumpHeight', 'startAngle', 'endAngle'] as const;

/** Lets an actor jump in a curve between two places of the blackboard, turning as it goes. */
export class JumpToAction extends TweenedAction {
  constructor(
    private readonly actor: Actor,
    private readonly easing: EasingName | EasingFunction,
    private readonly duration: number,
  ) {
    super();
  }

  protected startTween(onEnd: () => void): void {
    const { actor, easing } = this;
    const [x, y, targetX, targetY, height, startAngle, endAngle] = KEYS.map(key => this.database.getData(key) ?? 0);
    const top = { x: (x + targetX) / 2, y: (y + targetY) / 2 + height };
    const jump = { progress: 0 };
    const onUpdate = () => {
      actor.position = bezierPoint({ x, y }, top, { x: targetX, y: targetY }, jump.progress);
      actor.angle = startAngle + (endAngle - startAngle) * jump.progress;
    };
    actor.opacity = 255;
    // Puts the actor at its starting place and angle at once, without waiting for the tween's
    // first update.
    onUpdate();
    tween(jump).to(this.duration, { progress: 1 }, { easing, onUpdate }).call(onEnd).start();
  }
}
