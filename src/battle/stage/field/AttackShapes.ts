/*
 * Builds the collider for a named strike area on the first request and hands out the same one
 * afterwards. A lookup tries the cache first, then the table of shape data, and a collider made
 * from that data sits on a node of its own named after the shape. Since callers share the
 * instance, each has to place and scale its node before testing with it.
 */
import { VexelBoxCollider2D } from '@/battle/actor/collision/VexelBoxCollider2D';
import { VexelCircleCollider2D } from '@/battle/actor/collision/VexelCircleCollider2D';
import type { VexelCollider2D } from '@/battle/actor/collision/VexelCollider2D';
import { VexelPolygonCollider2D } from '@/battle/actor/collision/VexelPolygonCollider2D';
import type { Point } from '@/battle/actor/Point';
import { COLLIDER_TYPE } from '@/config/Const';
import { Node } from '@/engine/Node';

/** A shape in the attacker's frame: x points the way he faces. */
export type AttackShapeData =
  | { type: COLLIDER_TYPE.CIRCLE; radius: number }
  | { type: COLLIDER_TYPE.BOX; width: number; height: number }
  | { type: COLLIDER_TYPE.POLYGON; points: Point[] };

export type AttackShapeTable = Partial<Record<string, AttackShapeData>>;

/** The areas that skills strike, by name. One collider serves all strikes of a shape. */
export class AttackShapes {
  static colliderShapeDatas: AttackShapeTable = {};
  private static readonly shapes = new Map<string, VexelCollider2D>();

  static reset(): void {
    // Table and cache go together. With the cache kept, colliders built from the old data would
    // still answer for their names.
    this.colliderShapeDatas = {};
    this.shapes.clear();
  }

  static getCollisionShape(name: string): VexelCollider2D | undefined {
    const known = this.shapes.get(name);
    // A cached collider that is no longer valid is passed over, and the one built below takes its
    // place under the same name.
    if (known?.isValid) return known;

    const data = this.colliderShapeDatas[name];
    // An unknown name yields undefined and is not cached, so the same name can succeed once the
    // table holds it.
    const shape = data && addCollider(new Node(name), data);
    if (shape) this.shapes.set(name, shape);
    return shape;
  }
}

function addCollider(node: Node, data: AttackShapeData): VexelCollider2D | undefined {
  switch (data.type) {
    case COLLIDER_TYPE.CIRCLE:
      return Object.assign(node.addComponent(VexelCircleCollider2D), { radius: data.radius });
    case COLLIDER_TYPE.BOX:
      return Object.assign(node.addComponent(VexelBoxCollider2D), { width: data.width, height: data.height });
    case COLLIDER_TYPE.POLYGON:
      return Object.assign(node.addComponent(VexelPolygonCollider2D), { points: data.points });
  }
}
