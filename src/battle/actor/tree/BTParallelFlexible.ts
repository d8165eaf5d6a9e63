import { BTLogicNode } from './BTLogicNode';
import { BTResult } from './BTNode';

/** Runs side by side those of its children that may run. Their `state` is `Running` while they are selected. */
export class BTParallelFlexible extends BTLogicNode {
  override doEvaluate(): boolean {
    let anySelected = false;
    for (const child of this.children) {
      const selected = child.evaluate();
      if (!selected && child.state === BTResult.Running) child.clear();
      child.state = selected ? BTResult.Running : BTResult.Ended;
      anySelected ||= selected;
    }
    return anySelected;
  }

  override tick(dt: number): BTResult {
    let result = BTResult.Ended;
    for (const child of this.children) {
      if (child.state === BTResult.Running && child.tick(dt) === BTResult.Running) result = BTResult.Running;
    }
    return result;
  }
}
