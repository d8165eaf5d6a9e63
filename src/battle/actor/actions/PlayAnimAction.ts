/*
 * Starts the animation in `enter`, then watches the actor's current Spine track until it has
 * played past a set share of its length.
 */
import { SPINE_ANI_END_RATIO } from '@/config/Const';
import type { Actor } from '../Actor';
import { BTAction, endedWhen } from '../tree/BTAction';
import type { BTResult } from '../tree/BTNode';

/** Plays an animation and ends with it. A looping one never ends. */
export class PlayAnimAction extends BTAction {
  constructor(
    private readonly actor: Actor,
    private readonly anim: string,
    private readonly bLoop: boolean,
    private readonly timeScale = 1,
  ) {
    super();
  }

  protected override enter(): void {
    this.actor.setAnimation(this.anim, false, this.timeScale, this.bLoop);
  }

  protected override execute(): BTResult {
    // A loop skips the lookup and so keeps running; a missing track also counts as not finished.
    const track = this.bLoop ? undefined : this.actor.getSpineCurrent();
    return endedWhen(!!track && track.animationLast / track.animationEnd > SPINE_ANI_END_RATIO);
  }
}
