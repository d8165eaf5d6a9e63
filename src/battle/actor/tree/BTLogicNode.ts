import { BTNode } from './BTNode';

/** A composite: a node that decides which of its children run. */
export class BTLogicNode extends BTNode {
  override readonly type = 'LOIGC';

  override clear(): void {
    for (const child of this.children) child.clear();
  }
}
