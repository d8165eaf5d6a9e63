import { type Batch, type BatchableElement, type Batcher, type BLEND_MODES, Texture, type Topology } from 'pixi.js';

export const BATCHER_NAME = 'looks';

/** The 32-bit words of a vertex: x, y, place on the texture, colour, overlay, two of clip, clip shape with texture. */
export const WORDS = 8;

/** Vertices that share a texture: a run of quads, or a few triangles. To the batcher they are one element. */
export class Piece implements BatchableElement {
  readonly batcherName = BATCHER_NAME;
  readonly blendMode: BLEND_MODES = 'normal';
  readonly topology: Topology = 'triangle-list';
  readonly packAsQuad = false;
  readonly indexOffset = 0;
  readonly attributeOffset = 0;
  texture: Texture = Texture.WHITE;
  attributeSize = 0;
  indexSize = 0;
  indices: ArrayLike<number> = [];
  firstWord = 0;
  // The batcher fills these in.
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  declare _batcher: Batcher;
  declare _batch: Batch;

  constructor(readonly store: { words: Uint32Array }) {}
}
