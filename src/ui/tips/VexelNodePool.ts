/*
 * Lends out nodes and takes them back, making a new one only when none is free. A node is in
 * `handedOut` while lent and in `free` afterwards.
 */
import type { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import type { Prefab } from '@/engine/resources/assets';
import { log } from '@/foundation/log';

/** Reuses the instances of one prefab. */
export class VexelNodePool {
  private readonly free: Node[] = [];
  private readonly handedOut = new Set<Node>();

  constructor(private readonly prefab: Prefab) {}

  get(): Node {
    const node = this.free.shift() ?? instantiate(this.prefab);
    this.handedOut.add(node);
    return node;
  }

  put(node: Node): void {
    if (!this.handedOut.has(node)) {
      log.error('该节点不是该池子的对象!');
      return;
    }
    if (!node.isValid) {
      log.error('该节点已被销毁!');
      return;
    }
    // A second `put` of the same node is now refused; otherwise it would be free twice and go to
    // two borrowers.
    this.handedOut.delete(node);
    node.removeFromParent();
    this.free.push(node);
  }

  recoverAll(): void {
    // A copy, since `put` removes entries from the set meanwhile.
    for (const node of [...this.handedOut].reverse()) this.put(node);
  }

  destroy(): void {
    if (this.handedOut.size > 0) {
      log.error('部分节点未被回收, 未被回收的内容将不会被销毁!');
      return;
    }
    for (const node of this.free.splice(0)) node.destroy();
  }
}
