import { type Batch, type BatchableElement, type Batcher, type BLEND_MODES, Texture, type Topology } from 'pixi.js';

export const BATCHER_NAME = 'looks';

/** The vertices of one frame: x, y, u and v each, in pixels from the top left of the screen. */
export class VertexStore {
  data = new Float32Array(1 << 16);
  private length = 0;

  clear(): void {
    this.length = 0;
  }

  /** Answers where they begin in `data`, which may be a new array afterwards. */
  reserve(count: number): number {
    const start = this.length;
    this.length += count * 4;
    if (this.length > this.data.length) {
      const grown = new Float32Array(this.length * 2);
      grown.set(this.data);
      this.data = grown;
    }
    return start;
  }
}

/** A quad or a few triangles on their way into a batch. The colours and the clip are packed as the shader reads them. */
export class Piece implements BatchableElement {
  readonly batcherName = BATCHER_NAME;
  readonly blendMode: BLEND_MODES = 'normal';
  readonly topology: Topology = 'triangle-list';
  texture: Texture = Texture.WHITE;
  packAsQuad = true;
  attributeSize = 4;
  indexSize = 6;
  indices: ArrayLike<number> = [];
  readonly indexOffset = 0;
  readonly attributeOffset = 0;
  firstVertex = 0;
  color = 0;
  overlay = 0;
  clipLow = 0;
  clipHigh = 0;
  clipShape = 0;
  // The batcher fills these in.
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  declare _batcher: Batcher;
  declare _batch: Batch;

  constructor(readonly store: VertexStore) {}
}
