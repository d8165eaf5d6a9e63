/*
 * Tweens an object held under a key of another, and lasts as long as that tween. A missing caller
 * or member ends the action in its first tick.
 */
import type { EasingFunction, EasingName } from '@/engine/tween/easing';
import { type TweenGoals, tween } from '@/engine/tween/Tween';
import { TweenedAction } from './TweenedAction';

/** Tweens a member of some object, if it has that member when the action starts. */
export class TweenAction<Key extends string, Member extends object> extends TweenedAction {
  constructor(
    private readonly caller: Partial<Record<Key, Member | null>> | null,
    private readonly key: Key,
    private readonly duration: number,
    private readonly props: TweenGoals<Member>,
    private readonly easing?: EasingName | EasingFunction,
  ) {
    super();
  }

  protected startTween(onEnd: () => void): void {
    // Looked up at the start of each run, so the member may be set or replaced after this action
    // is built.
    const member: Member | null | undefined = this.caller?.[this.key];
    if (member) tween(member).to(this.duration, this.props, { easing: this.easing }).call(onEnd).start();
    else onEnd();
  }
}
