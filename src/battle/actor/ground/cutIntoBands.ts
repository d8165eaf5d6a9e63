import type { MeshData } from '@/engine/draw/Painter';
import { Color } from '@/engine/math/Color';
import { BandMesh, type Vertex } from './BandMesh';
import type { GroundData, GroundLayer, Strip } from './GroundData';

const SHADOW_ALPHA = 0.24 * 255;
/** Edges fade over this width. */
const SOFTNESS = 1;

/** Turns a ground into triangles, one mesh for each band from the bottom up. */
export function cutIntoBands(ground: GroundData): MeshData[] {
  const bandHeight = ground.height / ground.bands;
  const bands = Array.from(
    { length: ground.bands },
    (_, index) => new BandMesh(index * bandHeight - ground.height / 2, bandHeight),
  );
  for (const layer of ground.layers) {
    const color = Color.fromHex(ground.palette[layer.c]);
    for (const strip of stripsOf(layer, ground)) {
      const vertices = withSoftRim(strip, layer.c === 'shadow' ? SHADOW_ALPHA : 255);
      const triangles = trianglesOf(strip.length / 2);
      for (const band of bands) band.add(vertices, triangles, color);
    }
  }
  return bands.map(band => band.toMeshData());
}

function* stripsOf(layer: GroundLayer, { shapes }: GroundData): Generator<Strip> {
  if ('s' in layer) {
    yield* layer.s;
    return;
  }
  for (let at = 0; at < layer.at.length; at += 4) {
    const [x, y, scaleX, scaleY] = layer.at.slice(at, at + 4);
    for (const strip of shapes[layer.k])
      yield strip.map((value, index) => (index % 2 ? y + value * scaleY : x + value * scaleX));
  }
}

/** Goes round a strip, up one side and down the other, with each corner twice: just inside, and clear just outside. */
function withSoftRim(strip: Strip, alpha: number): Vertex[] {
  const count = strip.length / 2;
  const ring = Array.from({ length: count }, (_, index) => {
    const at = index < count / 2 ? 4 * index : 4 * (count - 1 - index) + 2;
    return { x: strip[at], y: -strip[at + 1] };
  });
  const area = ring.reduce(
    (sum, { x, y }, index) => sum + x * ring[(index + 1) % count].y - ring[(index + 1) % count].x * y,
    0,
  );
  const vertices: Vertex[] = [];
  for (const [index, { x, y }] of ring.entries()) {
    // The two ends of a rung are one point where a strip comes to a tip.
    const neighbour = (step: number) => {
      const next = ring[(index + step + count) % count];
      return next.x === x && next.y === y ? ring[(index + 2 * step + count) % count] : next;
    };
    const before = neighbour(-1);
    const after = neighbour(1);
    const reach = (Math.sign(area) * SOFTNESS) / 2 / (Math.hypot(after.x - before.x, after.y - before.y) || 1);
    const outX = (after.y - before.y) * reach;
    const outY = (before.x - after.x) * reach;
    vertices.push({ x: x - outX, y: y - outY, alpha }, { x: x + outX, y: y + outY, alpha: 0 });
  }
  return vertices;
}

const trianglesByCorners = new Map<number, number[]>();

/** The vertex indices of a strip with so many corners: first its rim, then its inside from rung to rung. */
function trianglesOf(corners: number): number[] {
  const known = trianglesByCorners.get(corners);
  if (known) return known;

  const triangles: number[] = [];
  const quad = (a: number, b: number, c: number, d: number) => triangles.push(a, b, c, b, d, c);
  for (let corner = 0; corner < corners; corner++) {
    const next = (corner + 1) % corners;
    quad(2 * corner, 2 * next, 2 * corner + 1, 2 * next + 1);
  }
  for (let rung = 0; rung + 1 < corners / 2; rung++) {
    const across = corners - 1 - rung;
    quad(2 * rung, 2 * rung + 2, 2 * across, 2 * across - 2);
  }
  trianglesByCorners.set(corners, triangles);
  return triangles;
}
