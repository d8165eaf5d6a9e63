import { type COLLIDER_TYPE, Const, DETECTION_GROUP } from '@/config/Const';
import { Component } from '@/engine/Component';
import { Graphics } from '@/engine/draw/Graphics';
import { Color } from '@/engine/math/Color';
import { Rect } from '@/engine/math/Rect';
import type { Vec2 } from '@/engine/math/Vec2';
import type { Vec3 } from '@/engine/math/Vec3';
import { Node } from '@/engine/Node';
import type { Actor } from '../Actor';
import type { Point } from '../Point';
import type { QuadTreeCollisionDetection } from './QuadTreeCollisionDetection';
import type { VexelCollisionDetectionSystem } from './VexelCollisionDetectionSystem';

/** What a shape covers along an axis. */
export interface Interval {
  min: number;
  max: number;
}

const OUTLINE_NODE = '_graphics_collider_';

/** A shape on a node, for hit tests. Its world shape is that of its last `updateDectection`. */
export abstract class VexelCollider2D extends Component {
  abstract readonly colliderType: COLLIDER_TYPE;
  /** Set by the owner before `setGroup`. */
  system: VexelCollisionDetectionSystem | null = null;
  /** The fighter that it belongs to; attack shapes have none. */
  Actor: Actor | null = null;
  D_GROUP = DETECTION_GROUP.NONE;
  /** The upright box around it, in world space. */
  readonly AABB = new Rect();
  /** A new owner of borrowed content clears this, to file the collider anew. */
  bInQudeTree = false;
  /** The tree node that keeps it. */
  treeNode: QuadTreeCollisionDetection | null = null;

  /** Works out the world shape and `AABB`. */
  abstract updateDectection(dt: number): void;
  /** Appends the unit axes along which the shape may be apart from `other`. */
  abstract getProjectAxes(axes: Vec2[], other: VexelCollider2D): void;
  abstract project(axis: Point, interval: Interval): void;
  protected abstract drawOutline(graphics: Graphics): void;

  /** Turns a point counter-clockwise about a centre. `out` may be the point itself. */
  static ratatePos(point: Point, centre: Point, radians: number, out: Vec3): Vec3 {
    const [x, y] = [point.x - centre.x, point.y - centre.y];
    const [cos, sin] = [Math.cos(radians), Math.sin(radians)];
    return out.set(centre.x + x * cos - y * sin, centre.y + y * cos + x * sin, 0);
  }

  get rect(): Rect {
    return this.AABB;
  }

  get bDestroyed(): boolean {
    return !this.isValid;
  }

  get bActive(): boolean {
    return this.enabledInHierarchy;
  }

  override onEnable(): void {
    this.node.getChildByName(OUTLINE_NODE)?.destroy();
    if (Const.DETECTION_DEBUG) this.showOutline();
  }

  /** Files the collider in a group, unless it is filed already. */
  setGroup(group: DETECTION_GROUP): void {
    if (this.bInQudeTree) return;

    this.D_GROUP = group;
    this.system?.addCollider(this);
  }

  leaveTree(): void {
    this.treeNode?.remove(this);
    this.treeNode = null;
    this.bInQudeTree = false;
  }

  /** An overlap has begun between two groups that the detection map pairs. */
  onColliderDectected(_self: VexelCollider2D, _other: VexelCollider2D): void {}

  private showOutline(): void {
    const node = new Node(OUTLINE_NODE);
    node.parent = this.node;
    node.zIndex = 100;
    const graphics = node.addComponent(Graphics);
    graphics.lineWidth = 2;
    graphics.strokeColor = Color.RED;
    this.drawOutline(graphics);
  }
}
