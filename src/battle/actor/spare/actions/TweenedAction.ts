import { BTAction, endedWhen } from '@/battle/actor/tree/BTAction';
import type { BTResult } from '@/battle/actor/tree/BTNode';

/** An action that lasts as long as a tween. The tween runs on the engine's clock, and plays on when the run is cleared. */
export abstract class TweenedAction extends BTAction {
  private run = { finished: false };

  protected abstract startTween(onEnd: () => void): void;

  protected override enter(): void {
    // A record for each run, so that the tween of a cleared run cannot end a later one.
    const run = { finished: false };
    this.run = run;
    this.startTween(() => {
      run.finished = true;
    });
  }

  protected override execute(): BTResult {
    return endedWhen(this.run.finished);
  }
}
