import { BTAction, endedWhen } from '../tree/BTAction';
import type { BTResult } from '../tree/BTNode';

/** An action made of three functions. It goes on for as long as `executeFn` answers a true value. */
export class CustomBTAction extends BTAction {
  constructor(
    private readonly enterFn?: (() => void) | null,
    private readonly executeFn?: ((dt: number) => unknown) | null,
    private readonly exitFn?: (() => void) | null,
    private readonly owner?: object,
  ) {
    super();
  }

  protected override enter(): void {
    this.enterFn?.call(this.owner);
  }

  protected override execute(dt: number): BTResult {
    return endedWhen(!this.executeFn?.call(this.owner, dt));
  }

  protected override exit(): void {
    this.exitFn?.call(this.owner);
  }
}
