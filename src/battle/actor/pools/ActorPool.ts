import type { Node } from '@/engine/Node';

/** Takes a borrowed node, or null when it could not be made. */
export type Delivery = (node: Node | null) => void;

/** Keeps the nodes that actors have given back, in one queue for each kind of content. They outlive battles. */
export abstract class ActorPool {
  /** A key holds the path of its content, between spaces if it holds more. */
  protected readonly idleLists = new Map<string, Node[]>();
  /** For each node that is out, the queue that it returns to. */
  private readonly lent = new WeakMap<Node, Node[]>();

  /** Takes a borrowed node back. Any other node, or one that is back already, is left alone. */
  put(node: Node): void {
    const idle = this.lent.get(node);
    if (!idle) return;

    this.lent.delete(node);
    node.removeFromParent();
    if (node.isValid) idle.push(node);
  }

  /** Its nodes would keep the pictures of a released resource in memory. Those that are out won't come back. */
  forget(path: string): void {
    for (const [key, idle] of this.idleLists) {
      if (!key.split(' ').includes(path)) continue;
      this.idleLists.delete(key);
      for (const node of idle) this.discard(node);
    }
  }

  protected discard(node: Node): void {
    node.destroy();
  }

  /** Lends the node that has waited longest under this key, if any does. */
  protected takeIdle(key: string): Node | undefined {
    const node = this.idleLists.get(key)?.shift();
    return node && this.lend(key, node);
  }

  protected lend(key: string, node: Node): Node {
    const idle = this.idleLists.get(key) ?? [];
    this.idleLists.set(key, idle);
    this.lent.set(node, idle);
    return node;
  }
}
