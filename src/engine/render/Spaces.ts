import { Camera } from '../Camera';
import { Layers } from '../Layers';
import { Matrix } from '../math/Matrix';
import type { Node } from '../Node';
import { screen } from '../screen';

/** A node's space while it is being painted. */
export class Space {
  /** To pixels from the top left of the screen. Here, and only here, the world's y is turned down. */
  readonly matrix = new Matrix();
  alpha = 1;
  layer: number = Layers.NONE;
  seen = false;
}

const local = new Matrix();
const flip = new Matrix();

/** The spaces from the scene down to the node that is being painted. */
export class Spaces {
  current = new Space();
  private readonly stack = [this.current];
  private depth = 0;

  reset(): void {
    this.depth = 0;
    this.current = this.stack[0];
  }

  enter(child: Node): boolean {
    const above = this.current;
    const layer = child.ownLayer || above.layer;
    if (layer !== above.layer || this.depth === 0) return this.jumpTo(child, (above.alpha * child.opacity) / 255);
    const space = this.push();
    child.getLocalMatrix(local);
    if (child.paintShift) {
      local.tx += child.paintShift.x;
      local.ty += child.paintShift.y;
    }
    space.matrix.multiply(above.matrix, local);
    space.alpha = (above.alpha * child.opacity) / 255;
    space.layer = layer;
    space.seen = above.seen;
    return space.seen;
  }

  jumpTo(node: Node, alpha = alphaOf(node)): boolean {
    const space = this.push();
    space.alpha = alpha;
    space.layer = node.layer;
    space.seen = Camera.viewOfLayer(space.layer, space.matrix) !== null;
    space.matrix.multiply(flip.set(1, 0, 0, -1, 0, screen.frameSize.height), space.matrix);
    space.matrix.multiply(space.matrix, node.getWorldMatrix(local));
    return space.seen;
  }

  leave(): void {
    this.current = this.stack[--this.depth];
  }

  private push(): Space {
    this.stack[++this.depth] ??= new Space();
    this.current = this.stack[this.depth];
    return this.current;
  }
}

const alphaOf = (node: Node | null): number => (node ? (node.opacity / 255) * alphaOf(node.parent) : 1);
