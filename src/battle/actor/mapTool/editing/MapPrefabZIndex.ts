import { Component } from '@/engine/Component';

/** Keeps a group's children on whole positions, the lower ones in front. */
export class MapPrefabZIndex extends Component {
  /** When false, grandchildren become children, where they stand. */
  bHaveChild = true;

  override update(): void {
    for (const child of this.node.children) {
      child.zIndex = 100_000 - child.y;
      child.setPosition(Math.round(child.x), Math.round(child.y));
      if (this.bHaveChild) continue;

      for (const grandchild of child.children.toReversed()) grandchild.setParent(this.node, true);
    }
  }
}
