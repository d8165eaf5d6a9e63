import type { Actor } from '../Actor';
import type { BlackboardKey } from '../Database';
import { BTAction, endedWhen } from '../tree/BTAction';
import type { BTResult } from '../tree/BTNode';

/** Holds its branch until a blackboard value is true or, without a key, until the tree leaves the branch. */
export class PauseAction extends BTAction {
  constructor(
    readonly actor: Actor,
    private readonly key: BlackboardKey | null = null,
  ) {
    super();
  }

  protected override execute(): BTResult {
    return endedWhen(this.key !== null && Boolean(this.database.getData(this.key)));
  }
}
