import type { MeshData, Painter } from './Painter';
import { Renderer } from './Renderer';

/** Any number of coloured triangles that never change, in one draw call. Clipping and overlays pass it by. */
export class StaticMesh extends Renderer {
  /** Makes the triangles when they are first drawn, which without a screen is never. */
  build: (() => MeshData) | null = null;
  private data: MeshData | null = null;

  protected paint(painter: Painter): void {
    this.data ??= this.build?.() ?? null;
    if (this.data) painter.mesh(this.data);
  }
}
