// In an editor a designer draws a hit shape with a plain collider. The running game has its own kind beside it.
import { Component } from '@/engine/Component';
import { Vec2 } from '@/engine/math/Vec2';
import { PolygonCollider2D } from '../mapTool/editing/PolygonCollider2D';
import type { Point } from '../Point';

export class BoxCollider2D extends Component {
  offset: Point = Vec2.ZERO;
  size = { width: 1, height: 1 };
}

export class CircleCollider2D extends Component {
  offset: Point = Vec2.ZERO;
  radius = 1;
}

/** Takes the plain collider of its shape off its node, and then itself. */
abstract class EditorCompanion extends Component {
  protected abstract readonly plainKind: new () => Component;

  override onLoad(): void {
    this.getComponent(this.plainKind)?.destroy();
    this.destroy();
  }
}

export class EDITOR_COLLIDER_BOX extends EditorCompanion {
  protected readonly plainKind = BoxCollider2D;
}

export class EDITOR_COLLIDER_CIRCLE extends EditorCompanion {
  protected readonly plainKind = CircleCollider2D;
}

export class EDITOR_COLLIDER_POLLYGON extends EditorCompanion {
  protected readonly plainKind = PolygonCollider2D;
}
