import type { Actor } from '@/battle/actor/Actor';
import { DelayAction } from '@/battle/actor/actions/DelayAction';
import type { BlackboardKey } from '@/battle/actor/Database';

/** Waits as many seconds as an actor's blackboard holds under a key. */
export class DelayActionWithKey extends DelayAction {
  constructor(
    private readonly actor: Actor,
    private readonly key: BlackboardKey,
  ) {
    super();
  }

  protected override chooseDuration(): number {
    return Number(this.actor.database.getData(this.key) ?? 0);
  }
}
