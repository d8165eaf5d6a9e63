import type { MeshData } from '@/engine/draw/Painter';
import type { Color } from '@/engine/math/Color';
import { lerp } from '@/engine/math/scalar';

interface Vertex {
  x: number;
  y: number;
  alpha: number;
}

/** Triangles of one colour. */
interface Piece {
  vertices: Vertex[];
  triangles: readonly number[];
  color: Color;
}

/** A piece, and the heights between which it lies. */
export interface Shape extends Piece {
  low: number;
  high: number;
}

/** Bands reach this far into each other, so that rounding opens no crack between them. */
const OVERLAP = 1;

/** Collects what lies within one band of a ground. Shapes are cut at its edges, so that bands may be drawn in any order. */
export class BandMesh {
  private readonly pieces: Piece[] = [];
  private vertexCount = 0;
  private indexCount = 0;
  private readonly low: number;
  private readonly high: number;

  constructor(
    private readonly bottom: number,
    height: number,
  ) {
    this.low = bottom - OVERLAP;
    this.high = bottom + height + OVERLAP;
  }

  add(shape: Shape): void {
    if (shape.high <= this.low || shape.low >= this.high) return;

    const piece = shape.low >= this.low && shape.high <= this.high ? shape : this.cut(shape);
    this.pieces.push(piece);
    this.vertexCount += piece.vertices.length;
    this.indexCount += piece.triangles.length;
  }

  /** Its origin is the middle of the band's lower edge. */
  toMeshData(): MeshData {
    const positions = new Float32Array(2 * this.vertexCount);
    const colors = new Uint8Array(4 * this.vertexCount);
    const indices = new Uint32Array(this.indexCount);
    let vertex = 0;
    let index = 0;
    for (const { vertices, triangles, color } of this.pieces) {
      for (const corner of triangles) indices[index++] = vertex + corner;
      for (const { x, y, alpha } of vertices) {
        positions[2 * vertex] = x;
        positions[2 * vertex + 1] = y - this.bottom;
        colors[4 * vertex] = color.r;
        colors[4 * vertex + 1] = color.g;
        colors[4 * vertex + 2] = color.b;
        colors[4 * vertex + 3] = alpha;
        vertex += 1;
      }
    }
    return { positions, colors, indices };
  }

  private cut(shape: Shape): Piece {
    const vertices: Vertex[] = [];
    const triangles: number[] = [];
    for (let at = 0; at < shape.triangles.length; at += 3) {
      const a = shape.vertices[shape.triangles[at]];
      const b = shape.vertices[shape.triangles[at + 1]];
      const c = shape.vertices[shape.triangles[at + 2]];
      const low = Math.min(a.y, b.y, c.y);
      const high = Math.max(a.y, b.y, c.y);
      if (high <= this.low || low >= this.high) continue;

      const first = vertices.length;
      if (low >= this.low && high <= this.high) vertices.push(a, b, c);
      else vertices.push(...keepSide(keepSide([a, b, c], this.low, 1), this.high, -1));
      for (let corner = first + 2; corner < vertices.length; corner++) triangles.push(first, corner - 1, corner);
    }
    return { vertices, triangles, color: shape.color };
  }
}

/** The part of a convex ring above (side 1) or below (side -1) a height. */
function keepSide(ring: readonly Vertex[], y: number, side: number): Vertex[] {
  const kept: Vertex[] = [];
  for (let index = 0; index < ring.length; index++) {
    const from = ring[index];
    const to = ring[(index + 1) % ring.length];
    if ((from.y - y) * side >= 0) kept.push(from);
    if ((from.y - y) * (to.y - y) >= 0) continue;

    const share = (y - from.y) / (to.y - from.y);
    kept.push({ x: lerp(from.x, to.x, share), y, alpha: lerp(from.alpha, to.alpha, share) });
  }
  return kept;
}
