/*
 * Hands an actor's position and opacity to one tween and lasts until that tween reports its end.
 * The goal is read once, when the run starts.
 */
import type { Actor } from '@/battle/actor/Actor';
import type { EasingFunction, EasingName } from '@/engine/tween/easing';
import { tween } from '@/engine/tween/Tween';
import { TweenedAction } from './TweenedAction';

/** Tweens an actor to the place and opacity that the blackboard holds under "moveTo". */
export class MoveToAction extends TweenedAction {
  constructor(
    private readonly actor: Actor,
    private readonly easing?: EasingName | EasingFunction,
  ) {
    super();
  }

  protected startTween(onEnd: () => void): void {
    const goal = this.database.getData('moveTo');
    if (!goal) {
      // With no goal the run must still be marked finished, or the action would go on running.
      onEnd();
      return;
    }

    const { pos, opacity, duration } = goal;
    tween(this.actor).to(duration, { x: pos.x, y: pos.y, opacity }, { easing: this.easing }).call(onEnd).start();
  }
}
