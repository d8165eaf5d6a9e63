import type { Matrix } from '../math/Matrix';
import { clamp } from '../math/scalar';
import { Vec2 } from '../math/Vec2';
import type { SpriteFrame } from '../resources/SpriteFrame';
import type { Painter } from './Painter';

/** The middle, both ends and up to four corners between them. Unused vertices lie on the last. */
const VERTICES = 7;
const FAN = [0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6];
const positions = new Float32Array(VERTICES * 2);
const spots = new Float32Array(VERTICES * 2);
const point = new Vec2();

/** Paints the part of a picture that a hand sweeps from `start` through `range`, both in turns. */
export function paintSector(painter: Painter, frame: SpriteFrame, placement: Matrix, start: number, range: number) {
  if (range === 0) return;
  const from = start + clamp(range, -1, 0);
  const to = start + clamp(range, 0, 1);
  const firstCorner = Math.floor(from * 4 + 0.5) / 4 + 0.125;
  const { content } = frame;

  for (let vertex = 0; vertex < VERTICES; vertex++) {
    const turns = vertex === 1 ? from : Math.min(to, firstCorner + (vertex - 2) / 4);
    const cos = Math.cos(turns * 2 * Math.PI);
    const sin = Math.sin(turns * 2 * Math.PI);
    const reach = vertex === 0 ? 0 : 0.5 / Math.max(Math.abs(cos), Math.abs(sin));
    point.set(content.x + content.width * (0.5 + cos * reach), content.y + content.height * (0.5 - sin * reach));
    spots[vertex * 2] = point.x;
    spots[vertex * 2 + 1] = point.y;
    placement.apply(point, point);
    positions[vertex * 2] = point.x;
    positions[vertex * 2 + 1] = point.y;
  }
  painter.triangles(frame, positions, spots, FAN);
}
