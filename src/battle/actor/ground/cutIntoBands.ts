import type { MeshData } from '@/engine/draw/Painter';
import { Color } from '@/engine/math/Color';
import { distance, distanceSquared, type Point, turn } from '../Point';
import { BandMesh, type Shape } from './BandMesh';
import type { GroundData, Strip } from './GroundData';

const SHADOW_ALPHA = 0.24 * 255;
/** Edges fade over this width. */
const SOFTNESS = 1;
/** The one stamp of a layer that has strips of its own. */
const IN_PLACE = [0, 0, 1, 1];

/** Turns a ground into triangles, one mesh for each band from the bottom up. */
export function cutIntoBands(ground: GroundData): MeshData[] {
  const bandHeight = ground.height / ground.bands;
  const bands = Array.from(
    { length: ground.bands },
    (_, index) => new BandMesh(index * bandHeight - ground.height / 2, bandHeight),
  );
  for (const layer of ground.layers) {
    const color = Color.fromHex(ground.palette[layer.c]);
    const alpha = layer.c === 'shadow' ? SHADOW_ALPHA : 255;
    const stamps = 'at' in layer ? layer.at : IN_PLACE;
    for (let at = 0; at < stamps.length; at += 4) {
      for (const strip of 's' in layer ? layer.s : ground.shapes[layer.k]) {
        const shape = shapeOf(ringOf(strip, stamps, at), alpha, color);
        for (const band of bands) band.add(shape);
      }
    }
  }
  return bands.map(band => band.toMeshData());
}

/** Goes round a stamped strip, up one side and down the other. */
function ringOf(strip: Strip, stamps: readonly number[], stamp: number): Point[] {
  const count = strip.length / 2;
  const ring: Point[] = [];
  for (let index = 0; index < count; index++) {
    const at = index < count / 2 ? 4 * index : 4 * (count - 1 - index) + 2;
    const x = stamps[stamp] + strip[at] * stamps[stamp + 2];
    const y = stamps[stamp + 1] + strip[at + 1] * stamps[stamp + 3];
    ring.push({ x, y: -y });
  }
  return ring;
}

/** Gives a ring a soft edge by taking each corner twice: just inside, and clear just outside. */
function shapeOf(ring: readonly Point[], alpha: number, color: Color): Shape {
  const shape: Shape = { vertices: [], triangles: trianglesOf(ring.length), color, low: Infinity, high: -Infinity };
  let area = 0;
  for (let index = 2; index < ring.length; index++) area += turn(ring[0], ring[index - 1], ring[index]);
  for (let index = 0; index < ring.length; index++) {
    const { x, y } = ring[index];
    const before = neighbour(ring, index, -1);
    const after = neighbour(ring, index, 1);
    const reach = (Math.sign(area) * SOFTNESS) / 2 / (distance(before, after) || 1);
    const outX = (after.y - before.y) * reach;
    const outY = (before.x - after.x) * reach;
    shape.vertices.push({ x: x - outX, y: y - outY, alpha }, { x: x + outX, y: y + outY, alpha: 0 });
    shape.low = Math.min(shape.low, y - SOFTNESS);
    shape.high = Math.max(shape.high, y + SOFTNESS);
  }
  return shape;
}

/** The next corner that lies elsewhere: where a strip comes to a tip, both ends of its rung are one point. */
function neighbour(ring: readonly Point[], index: number, step: number): Point {
  const next = ring[(index + step + ring.length) % ring.length];
  return distanceSquared(next, ring[index]) > 0 ? next : ring[(index + 2 * step + ring.length) % ring.length];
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
