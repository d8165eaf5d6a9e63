import type { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';

/** At a sharp corner a stroke reaches out at most this many times its half width. */
const MITRE_LIMIT = 4;
/** A thinner box with hard edges would seem to change its thickness as it moves. */
const LEAST_HARD_SIDE = 3;
const TINY = 1e-4;

/** A polygon on the screen, and which way its corners move when its edges move outwards. It is reused. */
export class Outline {
  count = 0;
  /** x and y of each corner, in pixels. */
  readonly points: number[] = [];
  /** x and y of each corner's way when the soft edges move out by one pixel. */
  readonly ways: number[] = [];
  readonly bounds = new Rect();
  area = 0;
  private turn = 1;

  /** No two neighbours of the `count` points may be the same. */
  trace(points: ArrayLike<number>, count: number, { a, b, c, d, tx, ty }: Matrix): void {
    this.count = count;
    for (let index = 0; index < 2 * count; index += 2) {
      this.points[index] = a * points[index] + c * points[index + 1] + tx;
      this.points[index + 1] = b * points[index] + d * points[index + 1] + ty;
    }
    let twiceArea = 0;
    for (let corner = 0; corner < count; corner++) {
      twiceArea +=
        this.points[2 * corner] * this.along(corner, 1) - this.points[2 * corner + 1] * this.along(corner, 0);
    }
    this.area = Math.abs(twiceArea) / 2;
    this.turn = twiceArea < 0 ? -1 : 1;
    this.bounds.surround(this.points, count);
  }

  /**
   * With `keepsBoxesHard`, upright edges at a right angle stay where they are. They have no steps to hide, and two
   * soft edges that lie side by side would let a line of the background through.
   */
  findWays(closed: boolean, keepsBoxesHard: boolean): void {
    const { count, ways, turn } = this;
    for (let corner = 0; corner < count; corner++) {
      const before = closed || corner > 0 ? corner - 1 : corner;
      const after = closed || corner < count - 1 ? corner : corner - 1;
      const scaleBefore = turn / (this.length(before) || 1);
      const scaleAfter = turn / (this.length(after) || 1);
      const outX = this.along(before, 1) * scaleBefore;
      const outY = -this.along(before, 0) * scaleBefore;
      const nextOutX = this.along(after, 1) * scaleAfter;
      const nextOutY = -this.along(after, 0) * scaleAfter;
      const move = keepsBoxesHard && this.isHard(before) ? 0 : 1;
      const nextMove = keepsBoxesHard && this.isHard(after) ? 0 : 1;

      // The point at which both edges meet after they have moved.
      const sine = outX * nextOutY - outY * nextOutX;
      const x = Math.abs(sine) < TINY ? outX * move : (move * nextOutY - nextMove * outY) / sine;
      const y = Math.abs(sine) < TINY ? outY * move : (nextMove * outX - move * nextOutX) / sine;
      const shortening = Math.min(1, MITRE_LIMIT / Math.sqrt(x * x + y * y));
      ways[2 * corner] = x * shortening;
      ways[2 * corner + 1] = y * shortening;
    }
  }

  /** How far the edge that begins at a corner runs along x (0) or y (1). */
  private along(edge: number, axis: number): number {
    const { points, count } = this;
    return points[2 * ((edge + count + 1) % count) + axis] - points[2 * ((edge + count) % count) + axis];
  }

  private length(edge: number): number {
    return Math.sqrt(this.along(edge, 0) ** 2 + this.along(edge, 1) ** 2);
  }

  private isHard(edge: number): boolean {
    return this.isUpright(edge) && (this.isUpright(edge - 1) || this.isUpright(edge + 1));
  }

  private isUpright(edge: number): boolean {
    const across = Math.abs(this.along(edge, 0));
    const down = Math.abs(this.along(edge, 1));
    return Math.min(across, down) < TINY && Math.max(across, down) >= LEAST_HARD_SIDE;
  }
}
