/*
 * Keeps the index of the active child between frames: evaluation vets that child, and a tick runs
 * it and moves on when it ends. Evaluation must come first, as a tick expects a child to be there.
 */
import { BTLogicNode } from './BTLogicNode';
import { BTResult } from './BTNode';

const NONE = -1;

/** Runs its children one after the other. Exactly one child ticks in a tick. */
export class BTSequence extends BTLogicNode {
  private _activeIndex = NONE;

  override doEvaluate(): boolean {
    if (this._activeIndex === NONE) return this.children.length > 0 && this.children[0].evaluate();

    const child = this.children[this._activeIndex];
    if (child.evaluate()) return true;

    // The child is still active here, so it must let go before its index is forgotten.
    child.clear();
    this._activeIndex = NONE;
    return false;
  }

  override tick(dt: number): BTResult {
    if (this._activeIndex === NONE) this._activeIndex = 0;
    const index = this._activeIndex;
    const child = this.children[index];
    if (child.tick(dt) === BTResult.Running) return BTResult.Running;

    child.clear();
    const wasLast = index === this.children.length - 1;
    this._activeIndex = wasLast ? NONE : index + 1;
    // `Running` between two children tells the parent that more are to come.
    return wasLast ? BTResult.Ended : BTResult.Running;
  }

  override clear(): void {
    this._activeIndex = NONE;
    super.clear();
  }
}
