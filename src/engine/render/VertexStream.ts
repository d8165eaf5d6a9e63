import type { Texture } from 'pixi.js';
import type { Clip } from './Clips';
import { Piece, WORDS } from './Piece';

const LONGEST_RUN = 4096;
const QUAD_CORNERS = [0, 1, 2, 0, 2, 3];
const QUAD_INDICES = Uint16Array.from(
  { length: LONGEST_RUN * 6 },
  (_, index) => Math.floor(index / 6) * 4 + QUAD_CORNERS[index % 6],
);

/** A part of a texture's width or height, as a vertex holds it. */
export const SPOT_UNITS = 0xffff;

/** The vertices of one frame as the shader reads them, in pixels from the top left of the screen. */
export class VertexStream {
  words = new Uint32Array(1 << 16);
  /** For the vertices that follow. */
  color = 0;
  overlay = 0;
  private floats = new Float32Array(this.words.buffer);
  private length = 0;
  private readonly pieces: Piece[] = [];
  private pieceCount = 0;
  /** The piece that the next quad joins if it has the same texture. */
  private run: Piece | null = null;

  constructor(private readonly submit: (piece: Piece) => void) {}

  clear(): void {
    this.length = 0;
    this.pieceCount = 0;
    this.run = null;
  }

  /** Four vertices must follow, in order round the quad. */
  beginQuad(texture: Texture): void {
    const joins = this.run?.texture === texture && this.run.indexSize < QUAD_INDICES.length;
    if (!this.run || !joins) this.run = this.nextPiece(texture, QUAD_INDICES);
    this.run.attributeSize += 4;
    this.run.indexSize += 6;
    this.makeRoom(4);
  }

  /** The batcher reads the vertices only when its batch ends, so they may follow. */
  beginTriangles(texture: Texture, vertexCount: number, indices: number[]): void {
    const piece = this.nextPiece(texture, indices);
    piece.attributeSize = vertexCount;
    piece.indexSize = indices.length;
    this.makeRoom(vertexCount);
    this.submit(piece);
  }

  /** `u` and `v` are in `SPOT_UNITS`. */
  vertex(x: number, y: number, u: number, v: number, clip: Clip): void {
    const { words, floats, length } = this;
    floats[length] = x;
    floats[length + 1] = y;
    words[length + 2] = u | (v << 16);
    words[length + 3] = this.color;
    words[length + 4] = this.overlay;
    words[length + 5] = clip.low;
    words[length + 6] = clip.high;
    words[length + 7] = clip.shape;
    this.length = length + WORDS;
  }

  flush(): void {
    if (this.run) this.submit(this.run);
    this.run = null;
  }

  private nextPiece(texture: Texture, indices: ArrayLike<number>): Piece {
    this.flush();
    if (this.pieceCount === this.pieces.length) this.pieces.push(new Piece(this));
    const piece = this.pieces[this.pieceCount++];
    piece.texture = texture;
    piece.indices = indices;
    piece.firstWord = this.length;
    piece.attributeSize = 0;
    piece.indexSize = 0;
    return piece;
  }

  private makeRoom(vertexCount: number): void {
    const needed = this.length + vertexCount * WORDS;
    if (needed <= this.words.length) return;
    const grown = new Uint32Array(needed * 2);
    grown.set(this.words);
    this.words = grown;
    this.floats = new Float32Array(grown.buffer);
  }
}
