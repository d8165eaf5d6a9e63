import { DETECTION_GROUP, DETECTION_MAP } from '@/config/Const';
import { Rect } from '@/engine/math/Rect';
import type { Vec2 } from '@/engine/math/Vec2';
import { distanceSquared } from '../Point';
import { QuadTreeCollisionDetection } from './QuadTreeCollisionDetection';
import { VexelCircleCollider2D } from './VexelCircleCollider2D';
import type { Interval, VexelCollider2D } from './VexelCollider2D';

/** Farther than any map reaches. What lies outside is tested too, only less quickly. */
const WORLD_REACH = 3125;

/** The hit tests of one battle. Each detection group has a quad tree of its own. */
export class VexelCollisionDetectionSystem {
  private readonly quadTrees = new Map<DETECTION_GROUP, QuadTreeCollisionDetection>();
  /** For each source of the detection map's pairs, what it overlapped at the last update. */
  private _lastFrameDetectingColliders = new Map<VexelCollider2D, Set<VexelCollider2D>>();

  // Reused, so that a query allocates nothing.
  private readonly candidates: VexelCollider2D[] = [];
  private readonly axes: Vec2[] = [];
  private readonly source: Interval = { min: 0, max: 0 };
  private readonly target: Interval = { min: 0, max: 0 };

  reset(): void {
    this.quadTrees.clear();
  }

  /** Files a collider in its group. Any earlier filing, also in another battle, ends. */
  addCollider(collider: VexelCollider2D): void {
    collider.leaveTree();
    if (collider.D_GROUP === DETECTION_GROUP.NONE) return;

    collider.updateDectection(0);
    collider.bInQudeTree = true;
    this.treeOf(collider.D_GROUP).insert(collider);
  }

  /** Once a frame, after the actors have moved. */
  update(dt: number): void {
    for (const tree of this.quadTrees.values()) tree.updateState(dt);
    if (DETECTION_MAP.length > 0) this.raiseContacts();
  }

  /** Fills `out` with the colliders of a group that overlap `collider`. Only its own shape is brought up to date. */
  detectionWithGroup(collider: VexelCollider2D, group: DETECTION_GROUP, out: VexelCollider2D[]): VexelCollider2D[] {
    collider.updateDectection(0);
    out.length = 0;
    for (const candidate of this.findColliderWithGroup(collider.AABB, group, this.candidates)) {
      if (this.sophisticatedDetection(collider, candidate)) out.push(candidate);
    }
    return out;
  }

  /** Fills `out` with the colliders of a group whose box meets `rect`. */
  findColliderWithGroup(rect: Rect, group: DETECTION_GROUP, out: VexelCollider2D[]): VexelCollider2D[] {
    out.length = 0;
    this.quadTrees.get(group)?.retrieve(rect, out);
    return out;
  }

  /** Whether two shapes overlap. Touching counts. */
  sophisticatedDetection(a: VexelCollider2D, b: VexelCollider2D): boolean {
    if (!a.AABB.intersects(b.AABB)) return false;
    if (a instanceof VexelCircleCollider2D && b instanceof VexelCircleCollider2D) {
      return distanceSquared(a.wPos, b.wPos) <= (a.worldRadius + b.worldRadius) ** 2;
    }
    return !this.haveSeparatingAxis(a, b);
  }

  private haveSeparatingAxis(a: VexelCollider2D, b: VexelCollider2D): boolean {
    const { axes, source, target } = this;
    axes.length = 0;
    a.getProjectAxes(axes, b);
    b.getProjectAxes(axes, a);
    for (const axis of axes) {
      a.project(axis, source);
      b.project(axis, target);
      if (target.max < source.min || source.max < target.min) return true;
    }
    return false;
  }

  /** Tells both colliders, the source first, of each overlap that has just begun. */
  private raiseContacts(): void {
    const before = this._lastFrameDetectingColliders;
    this._lastFrameDetectingColliders = new Map();
    for (const [sourceGroup, targetGroup] of DETECTION_MAP) {
      for (const collider of this.treeOf(sourceGroup).all()) {
        const touched = this._lastFrameDetectingColliders.get(collider) ?? new Set();
        this._lastFrameDetectingColliders.set(collider, touched);
        for (const other of this.detectionWithGroup(collider, targetGroup, [])) {
          touched.add(other);
          if (before.get(collider)?.has(other)) continue;

          collider.onColliderDectected(collider, other);
          other.onColliderDectected(other, collider);
        }
      }
    }
  }

  private treeOf(group: DETECTION_GROUP): QuadTreeCollisionDetection {
    const known = this.quadTrees.get(group);
    if (known) return known;

    const tree = new QuadTreeCollisionDetection(
      null,
      new Rect(-WORLD_REACH, -WORLD_REACH, 2 * WORLD_REACH, 2 * WORLD_REACH),
    );
    this.quadTrees.set(group, tree);
    return tree;
  }
}
