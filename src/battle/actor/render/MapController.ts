import { Component } from '@/engine/Component';
import type { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';

const FIELD_WIDTH = 960;

/** A sideways background of endless layers that pass at different speeds, each tiled with copies of one node. */
export class MapController extends Component {
  layerRoots: Node[] = [];
  layerPrefabs: Node[] = [];
  /** How fast each layer passes: 1 with the ground, 0 not at all. */
  layerRunScale: number[] = [];
  /** For each layer: the copies in use by field, and the spare ones. */
  private readonly layers: { placed: Map<number, Node>; spare: Node[] }[] = [];

  updateWithCameraX(cameraX: number, scale: number): void {
    for (const [index, root] of this.layerRoots.entries()) {
      const passed = cameraX * this.layerRunScale[index];
      root.x = cameraX - passed;
      this.showFields(index, Math.floor((passed * scale) / FIELD_WIDTH));
    }
  }

  /** A spare copy of the layer's node, or else a new one. */
  getCopyFromPool(index: number): Node {
    return this.layerAt(index).spare.pop() ?? instantiate(this.layerPrefabs[index]);
  }

  putCoyToPool(index: number, copy: Node): void {
    copy.removeFromParent();
    this.layerAt(index).spare.push(copy);
  }

  private layerAt(index: number) {
    this.layers[index] ??= { placed: new Map(), spare: [] };
    return this.layers[index];
  }

  /** The view touches this field and the next. */
  private showFields(index: number, first: number): void {
    this.layerPrefabs[index].removeFromParent();
    const { placed } = this.layerAt(index);
    for (const [field, copy] of placed) {
      if (field === first || field === first + 1) continue;

      placed.delete(field);
      this.putCoyToPool(index, copy);
    }
    for (let field = first; field <= first + 1; field++) {
      const copy = placed.get(field) ?? this.getCopyFromPool(index);
      copy.parent = this.layerRoots[index];
      copy.x = FIELD_WIDTH * field;
      placed.set(field, copy);
    }
  }
}
