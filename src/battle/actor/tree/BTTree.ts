import { Database } from '../Database';
import type { BTNode } from './BTNode';

const RESET = 'Reset';

/** The host of a behaviour tree: it evaluates the tree from the root every frame. */
export class BTTree {
  root: BTNode | null = null;
  database = new Database();

  init(): void {}

  initDatabase(): void {
    if (!this.root) return;

    this.database.setData(RESET, false);
    this.root.activate(this.database);
  }

  update(dt: number): void {
    if (!this.root) return;

    if (this.database.getData(RESET)) {
      this.reset();
      this.database.setData(RESET, false);
    } else if (this.root.evaluate()) {
      this.root.tick(dt);
    }
  }

  reset(): void {
    this.root?.clear();
    this.root = null;
  }

  dispose(): void {
    this.root?.dispose();
  }
}
