import { BTLogicNode } from './BTLogicNode';
import { BTResult } from './BTNode';
import type { BTPrecondition } from './BTPrecondition';

/** When a parallel ends: with its last child (`And`) or with its first (`Or`). */
export enum ParallelFunction {
  And = 1,
  Or = 2,
}

/** Runs all its children side by side, as long as every one of them may run. */
export class BTParallel extends BTLogicNode {
  constructor(
    name: string,
    priority: number,
    private readonly func: ParallelFunction,
    precondition: BTPrecondition | null = null,
  ) {
    super(name, priority, precondition);
  }

  override doEvaluate(): boolean {
    for (const child of this.children) {
      if (!child.evaluate()) return false;
    }
    return true;
  }

  override tick(dt: number): BTResult {
    let anyRunning = false;
    for (const child of this.children) {
      if (child.state === BTResult.Running) child.state = child.tick(dt);
      if (child.state === BTResult.Running) anyRunning = true;
      else if (this.func === ParallelFunction.Or) return this.end();
    }
    return anyRunning ? BTResult.Running : this.end();
  }

  override clear(): void {
    this.end();
    super.clear();
  }

  private end(): BTResult {
    for (const child of this.children) child.state = BTResult.Running;
    return BTResult.Ended;
  }
}
