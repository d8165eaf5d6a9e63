/*
 * Fixes the whole push in `enter`, from the blackboard and the actor's direction at that moment,
 * then hands it out in eased shares, frame by frame.
 */
import type { Actor } from '../Actor';
import { BTAction, endedWhen } from '../tree/BTAction';
import type { BTResult } from '../tree/BTNode';
import type { Heading } from './movement';

const USUAL_DISTANCE = 10;
const USUAL_DURATION = 0.5;

/** Pushes a fighter along its direction, as far and as long as the blackboard says. */
export class RepelAction extends BTAction {
  private readonly offset = { x: 0, y: 0 };
  private progress = 0;

  constructor(
    private readonly actor: Actor & Pick<Heading, 'dir'>,
    private duration: number,
    private readonly easing: (progress: number) => number,
  ) {
    super();
  }

  protected override enter(): void {
    const length = this.database.getData('repelDistance') || USUAL_DISTANCE;
    this.duration = this.database.getData('repelDur') || USUAL_DURATION;
    // Without a direction the offset is zero, yet the action still lasts its full time.
    this.offset.x = (this.actor.dir?.x ?? 0) * length;
    this.offset.y = (this.actor.dir?.y ?? 0) * length;
    this.progress = 0;
  }

  protected override execute(dt: number): BTResult {
    // Moves by the difference between two eased values, which adds to other movement instead of
    // overriding it. With linear easing, distance 10 and duration 0.5, a frame of 0.1 moves 2.
    const before = this.easing(this.progress);
    this.progress = Math.min(this.progress + dt / this.duration, 1);
    const share = this.easing(this.progress) - before;
    this.actor.setPosition(this.actor.x + share * this.offset.x, this.actor.y + share * this.offset.y);
    return endedWhen(this.progress >= 1);
  }
}
