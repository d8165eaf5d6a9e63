import type { Rect } from '@/engine/math/Rect';
import { COUNTER_CLOCKWISE, LEAST_NODE_SIZE, QuadTree } from '../space/QuadTree';
import type { VexelCollider2D } from './VexelCollider2D';

const LEAF_CAPACITY = 4;

/** The colliders of one detection group, filed by their boxes. */
export class QuadTreeCollisionDetection extends QuadTree<VexelCollider2D, QuadTreeCollisionDetection> {
  /** Nothing lies in this node or below it. The tree is deep and stays split, so most nodes are vacant. */
  private isVacant = true;

  override insert(collider: VexelCollider2D): void {
    this.isVacant = false;
    super.insert(collider);
  }

  /** Brings every collider's shape and place up to date, and lets go of those that are no longer shown. */
  updateState(dt: number): void {
    this.isVacant = this.objects.length === 0;
    for (let index = this.objects.length - 1; index >= 0; index--) {
      const collider = this.objects[index];
      if (collider.bActive) {
        collider.updateDectection(dt);
        this.refile(collider, collider.AABB);
      } else {
        collider.leaveTree();
      }
    }
    for (const child of this.children) {
      if (child.isVacant) continue;
      this.isVacant = false;
      child.updateState(dt);
    }
  }

  /** Appends the active colliders whose box meets `rect`. */
  retrieve(rect: Rect, out: VexelCollider2D[]): void {
    for (const child of this.children) {
      if (!child.isVacant && child.rect.intersects(rect)) child.retrieve(rect, out);
    }
    for (const collider of this.objects) {
      if (collider.AABB.intersects(rect) && collider.bActive) out.push(collider);
    }
  }

  protected get quarterOrder() {
    return COUNTER_CLOCKWISE;
  }

  protected get isCrowded(): boolean {
    return this.objects.length > LEAF_CAPACITY && this.rect.width > LEAST_NODE_SIZE;
  }

  protected createChild(rect: Rect): QuadTreeCollisionDetection {
    return new QuadTreeCollisionDetection(this, rect);
  }

  protected fits(collider: VexelCollider2D, area: Rect): boolean {
    return area.containsRect(collider.AABB);
  }

  protected override keep(collider: VexelCollider2D): void {
    super.keep(collider);
    collider.treeNode = this;
  }
}
