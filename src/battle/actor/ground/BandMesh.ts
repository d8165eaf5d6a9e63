import type { MeshData } from '@/engine/draw/Painter';
import type { Color } from '@/engine/math/Color';
import { lerp } from '@/engine/math/scalar';

interface Vertex {
  x: number;
  y: number;
  alpha: number;
}

/** Triangles of one colour, and the heights between which they lie. */
export interface Shape {
  vertices: Vertex[];
  triangles: readonly number[];
  color: Color;
  low: number;
  high: number;
}

/** Bands reach this far into each other, so that rounding opens no crack between them. */
const OVERLAP = 1;

/** Collects what lies within one band of a ground. Shapes are cut at its edges, so that bands may be drawn in any order. */
export class BandMesh {
  private readonly positions: number[] = [];
  private readonly colors: number[] = [];
  private readonly indices: number[] = [];
  private readonly low: number;
  private readonly high: number;

  constructor(
    private readonly bottom: number,
    height: number,
  ) {
    this.low = bottom - OVERLAP;
    this.high = bottom + height + OVERLAP;
  }

  add({ vertices, triangles, color, low, high }: Shape): void {
    if (high <= this.low || low >= this.high) return;
    if (low >= this.low && high <= this.high) {
      const first = this.addVertices(vertices, color);
      for (const index of triangles) this.indices.push(first + index);
      return;
    }

    for (let at = 0; at < triangles.length; at += 3) {
      const a = vertices[triangles[at]];
      const b = vertices[triangles[at + 1]];
      const c = vertices[triangles[at + 2]];
      if (Math.max(a.y, b.y, c.y) <= this.low || Math.min(a.y, b.y, c.y) >= this.high) continue;

      this.addFan(keepSide(keepSide([a, b, c], this.low, 1), this.high, -1), color);
    }
  }

  /** Its origin is the middle of the band's lower edge. */
  toMeshData(): MeshData {
    return {
      positions: new Float32Array(this.positions),
      colors: new Uint8Array(this.colors),
      indices: new Uint32Array(this.indices),
    };
  }

  private addFan(ring: readonly Vertex[], color: Color): void {
    const first = this.addVertices(ring, color);
    for (let corner = 2; corner < ring.length; corner++) this.indices.push(first, first + corner - 1, first + corner);
  }

  /** Answers the index of the first. */
  private addVertices(vertices: readonly Vertex[], { r, g, b }: Color): number {
    const first = this.positions.length / 2;
    for (const { x, y, alpha } of vertices) {
      this.positions.push(x, y - this.bottom);
      this.colors.push(r, g, b, alpha);
    }
    return first;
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
