import { log } from '@/foundation/log';
import { Database } from '../Database';
import type { BTPrecondition } from './BTPrecondition';

export enum BTResult {
  Ended = 1,
  Running = 2,
}

/** Nodes in a row; a list among them holds the children of the node before it. */
export type BTTreeList = readonly (BTNode | BTTreeList)[];

/** A node of a behaviour tree. Each frame its parent first asks whether it may run, then ticks it. */
export class BTNode {
  /** All children of one parent are of one type. */
  readonly type: 'ACTION' | 'LOIGC' | undefined = undefined;
  /** Highest priority first; equal priorities stand in the order they came in. */
  readonly children: BTNode[] = [];
  /** The tree's blackboard, from activation on. */
  database = new Database();
  activated = false;
  /** Belongs to the parent: the parallels note here whether this child is still to be ticked. */
  state = BTResult.Running;

  constructor(
    readonly name: string | null,
    readonly priority: number | null,
    readonly precondition: BTPrecondition | null = null,
  ) {}

  dispose(): void {}

  activate(database: Database): void {
    if (this.activated) return;

    this.database = database;
    if (this.precondition) this.precondition.database = database;
    for (const child of this.children) child.activate(database);
    this.activated = true;
  }

  evaluate(): boolean {
    return this.activated && (!this.precondition || this.precondition.check()) && this.doEvaluate();
  }

  doEvaluate(): boolean {
    return true;
  }

  tick(_dt: number): BTResult {
    return BTResult.Ended;
  }

  /** Abandons the node's progress. */
  clear(): void {}

  addChild(node: BTNode): this {
    const [first] = this.children;
    if (first && first.type !== node.type) log.error(`${node.name}.type != ${first.name}.type`);
    else if (node.type === 'LOIGC' && this.getChildByName(node.name)) log.error(`add same BTNode: ${node.name}`);
    else this.adopt(node);
    return this;
  }

  removeChild(node: BTNode): this {
    const index = this.children.findIndex(child => child.name === node.name);
    if (index >= 0) this.children.splice(index, 1);
    return this;
  }

  /** Hangs a node under the one at `path`. The caller activates it. */
  instertChild(path: string, node: BTNode): boolean {
    const parent = this.findChild(path);
    if (!parent || parent.getChildByName(node.name)) return false;

    parent.adopt(node);
    return true;
  }

  /** Follows child names that are joined by "/". */
  findChild(path: string): BTNode | null {
    return path.split('/').reduce<BTNode | null>((node, name) => node?.getChildByName(name) ?? null, this);
  }

  getChildByName(name: string | null): BTNode | null {
    return this.children.find(child => child.name === name) ?? null;
  }

  setTree(list: BTTreeList): void {
    let previous: BTNode | undefined;
    for (const element of list) {
      if (element instanceof BTNode) {
        this.addChild(element);
        previous = element;
      } else {
        previous?.setTree(element);
      }
    }
  }

  private adopt(node: BTNode): void {
    this.children.push(node);
    this.children.sort((a, b) => (b.priority ?? 0) - (a.priority ?? 0));
  }
}
