import type { Actor } from '@/battle/actor/Actor';
import { BTAction } from '@/battle/actor/tree/BTAction';
import { BTResult } from '@/battle/actor/tree/BTNode';

/** The bar over an actor that shows how long its work will still take. */
export interface OperationBar {
  show(tag: string): void;
  hide(): void;
  progress: number;
}

/** Lets an actor work on the blackboard's "EachOtherActor", and tells that one when the work is done. */
export class TakeAction extends BTAction {
  private duration = 0;
  private remaining = 0;

  constructor(private readonly actor: Actor & { roleStateShowing: OperationBar }) {
    super();
  }

  protected override enter(): void {
    this.duration = this.database.getData('EachOtherDuration') ?? 0;
    this.remaining = this.duration;
    this.actor.roleStateShowing.show(this.database.getData('EachOtherTag') ?? '');
  }

  protected override execute(dt: number): BTResult {
    this.remaining -= dt;
    this.actor.roleStateShowing.progress = this.remaining > 0 ? this.remaining / this.duration : 0;
    if (this.remaining > 0) return BTResult.Running;

    this.database.getData('EachOtherActor')?.eachOther(this.actor);
    return BTResult.Ended;
  }

  protected override exit(): void {
    this.actor.roleStateShowing.hide();
    this.database.setData('EachOtherDuration', 0);
    this.database.setData('EachOtherActor', null);
  }
}
