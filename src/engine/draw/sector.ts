import type { Matrix } from '../math/Matrix';
import { Vec2 } from '../math/Vec2';
import type { SpriteFrame } from '../resources/SpriteFrame';
import type { Painter } from './Painter';

/** The middle, both ends and up to four corners between them. */
const MOST_VERTICES = 7;
const positions = new Float32Array(MOST_VERTICES * 2);
const spots = new Float32Array(MOST_VERTICES * 2);
const point = new Vec2();

/** Paints the part of a picture that a hand sweeps from `start` through `range`, both in turns, and less than one. */
export function paintSector(painter: Painter, frame: SpriteFrame, placement: Matrix, start: number, range: number) {
  if (range === 0) return;
  const from = start + Math.min(range, 0);
  const to = start + Math.max(range, 0);
  const firstCorner = Math.floor(from * 4 + 0.5) / 4 + 0.125;
  const { content } = frame;

  let count = 0;
  for (let turns = from; turns < to; count++) {
    if (count > 1) turns = Math.min(to, firstCorner + (count - 2) / 4);
    const cos = Math.cos(turns * 2 * Math.PI);
    const sin = Math.sin(turns * 2 * Math.PI);
    const reach = count === 0 ? 0 : 0.5 / Math.max(Math.abs(cos), Math.abs(sin));
    point.set(content.x + content.width * (0.5 + cos * reach), content.y + content.height * (0.5 - sin * reach));
    spots[count * 2] = point.x;
    spots[count * 2 + 1] = point.y;
    placement.apply(point, point);
    positions[count * 2] = point.x;
    positions[count * 2 + 1] = point.y;
  }
  painter.fan(frame, positions, spots, count);
}
