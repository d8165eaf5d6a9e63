import { log } from '@/foundation/log';
import { BTNode, BTResult } from './BTNode';

export enum BTActionStatus {
  Ready = 1,
  Running = 2,
}

/** A leaf of a behaviour tree. Every run is `enter`, `execute` until it ends or is displaced, then `exit`. */
export class BTAction extends BTNode {
  override readonly type = 'ACTION';
  private _status = BTActionStatus.Ready;

  constructor() {
    super(null, null);
  }

  protected enter(): void {}

  protected execute(_dt: number): BTResult {
    return BTResult.Running;
  }

  protected exit(): void {}

  override tick(dt: number): BTResult {
    if (this._status === BTActionStatus.Ready) {
      this.enter();
      this._status = BTActionStatus.Running;
    }
    const result = this.execute(dt);
    if (result !== BTResult.Running) this.clear();
    return result;
  }

  override clear(): void {
    if (this._status === BTActionStatus.Ready) return;

    this.exit();
    this._status = BTActionStatus.Ready;
  }

  override addChild(_node: BTNode): this {
    log.warn('BTAction : Cannot add node into BTAction');
    return this;
  }

  override removeChild(_node: BTNode): this {
    log.warn('BTAction : Cannot remove node into BTAction');
    return this;
  }
}

/** The result of an action that goes on until something is the case. */
export const endedWhen = (done: boolean) => (done ? BTResult.Ended : BTResult.Running);
