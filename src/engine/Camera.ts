import { Component } from './Component';
import { Layers } from './Layers';
import { Color } from './math/Color';
import { Matrix } from './math/Matrix';
import { Rect } from './math/Rect';
import { type Point, Vec2 } from './math/Vec2';
import type { Node } from './Node';
import { screen } from './screen';

/** Only a camera with `COLOR` paints a background. */
export const ClearFlag = { COLOR: 1, DEPTH: 2 } as const;

const running: Camera[] = [];
const view = new Matrix();
const scratch = new Vec2();
const area = new Rect();

/**
 * Shows the layers of its `visibility` over the whole screen, with its node in the middle. It decides where a node
 * appears, not when: the tree is drawn once, in its own order, so a battle can lie between two parts of a panel.
 */
export class Camera extends Component {
  visibility: number = Layers.DEFAULT;
  /** Decides between cameras that see the same layer, and orders the direct children of the scene. */
  priority = 0;
  /** Half the visible height, in world units. */
  orthoHeight = 640;
  /** Shows one world unit as one design unit, whatever `orthoHeight` is. */
  alignWithScreen = false;
  clearFlags: number = ClearFlag.DEPTH;
  clearColor = Color.BLACK;

  /** The enabled cameras of the running scene. */
  static get all(): readonly Camera[] {
    return running;
  }

  static of(node: Node): Camera | null {
    return Camera.ofLayer(node.layer);
  }

  static ofLayer(layer: number): Camera | null {
    let best: Camera | null = null;
    for (const camera of running) {
      if (camera.visibility & layer && (!best || camera.priority >= best.priority)) best = camera;
    }
    return best;
  }

  /** From a layer's world to the screen; null when nothing shows it. The UI layer needs no camera. */
  static viewOfLayer(layer: number, out: Matrix): Matrix | null {
    const camera = Camera.ofLayer(layer);
    if (camera) return camera.getView(out);
    return layer === Layers.UI_2D ? out.compose(0, 0, 0, screen.scale, screen.scale) : null;
  }

  /** Whether a screen point lies in the node's rectangle. */
  static hitTest(node: Node, screenPoint: Point): boolean {
    if (!Camera.viewOfLayer(node.layer, view)) return false;
    node.convertToNodeSpace(view.applyInverse(screenPoint, scratch), scratch);
    return node.getLocalRect(area).contains(scratch);
  }

  override onEnable(): void {
    running.push(this);
  }

  override onDisable(): void {
    running.splice(running.indexOf(this), 1);
  }

  screenToWorld(screenPoint: Point, out = new Vec2()): Vec2 {
    return this.getView(view).applyInverse(screenPoint, out);
  }

  worldToScreen(worldPoint: Point, out = new Vec2()): Vec2 {
    return this.getView(view).apply(worldPoint, out);
  }

  /** The place in a UI node's space that covers a point of this camera's world. */
  convertToUINode(worldPoint: Point, node: Node, out = new Vec2()): Vec2 {
    this.worldToScreen(worldPoint, out);
    Camera.viewOfLayer(Layers.UI_2D, view)?.applyInverse(out, out);
    return node.convertToNodeSpace(out, out);
  }

  private getView(out: Matrix): Matrix {
    const { width, height } = screen.frameSize;
    const zoom = this.alignWithScreen ? screen.scale : height / 2 / this.orthoHeight;
    const { tx, ty } = this.node.getWorldMatrix(out);
    return out.compose(width / 2 - tx * zoom, height / 2 - ty * zoom, 0, zoom, zoom);
  }
}
