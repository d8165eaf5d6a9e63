/*
 * All of the effect happens in `enter`; `execute` only reports the end, so the callback cannot
 * prolong the action.
 */
import { BTAction } from '../tree/BTAction';
import { BTResult } from '../tree/BTNode';

/** Calls a function and ends. */
export class CallbackAction extends BTAction {
  constructor(private readonly callback: () => void) {
    super();
  }

  protected override enter(): void {
    this.callback();
  }

  protected override execute(): BTResult {
    return BTResult.Ended;
  }
}
