/*
 * Stores one corner and a size, and works out the far edges and the centre at each read, so they
 * follow any change to the fields. `set` and `surround` overwrite the rectangle and answer it,
 * which lets one instance be reused, while `clone` and `center` make new objects. The tests
 * compare edges and count on a width and height that are not negative.
 */
import { type Point, Vec2 } from './Vec2';

/** An upright rectangle from its lowest corner. Borders count as inside, and touching as meeting. */
export class Rect {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}

  get xMin(): number {
    return this.x;
  }

  get yMin(): number {
    return this.y;
  }

  get xMax(): number {
    return this.x + this.width;
  }

  get yMax(): number {
    return this.y + this.height;
  }

  get center(): Vec2 {
    return new Vec2(this.x + this.width / 2, this.y + this.height / 2);
  }

  set(x: number | Readonly<Rect>, y = 0, width = 0, height = 0): this {
    if (typeof x !== 'number') return this.set(x.x, x.y, x.width, x.height);
    this.x = x;
    this.y = y;
    this.width = width;
    this.height = height;
    return this;
  }

  /** Becomes the smallest rectangle around the first `count` points of x, y, x, y… */
  surround(points: ArrayLike<number>, count = points.length / 2): this {
    // The edges start inside out so that the first point sets all four. With a count of 0 they
    // stay that way, and the width and height come out as -Infinity.
    let left = Infinity;
    let low = Infinity;
    let right = -Infinity;
    let high = -Infinity;
    for (let index = 0; index < 2 * count; index += 2) {
      left = Math.min(left, points[index]);
      right = Math.max(right, points[index]);
      low = Math.min(low, points[index + 1]);
      high = Math.max(high, points[index + 1]);
    }
    return this.set(left, low, right - left, high - low);
  }

  clone(): Rect {
    return new Rect(this.x, this.y, this.width, this.height);
  }

  contains(point: Point): boolean {
    return point.x >= this.x && point.x <= this.xMax && point.y >= this.y && point.y <= this.yMax;
  }

  containsRect(other: Readonly<Rect>): boolean {
    return other.x >= this.x && other.xMax <= this.xMax && other.y >= this.y && other.yMax <= this.yMax;
  }

  intersects(other: Readonly<Rect>): boolean {
    return other.x <= this.xMax && other.xMax >= this.x && other.y <= this.yMax && other.yMax >= this.y;
  }

  /** The area that both cover. */
  sharedArea(other: Readonly<Rect>): number {
    const width = Math.min(this.xMax, other.xMax) - Math.max(this.x, other.x);
    const height = Math.min(this.yMax, other.yMax) - Math.max(this.y, other.y);
    // Both sides are tested before multiplying, because gaps of -2 and -3 would otherwise give an
    // area of 6. Rectangles that merely touch share 0, though `intersects` answers true for them.
    return width > 0 && height > 0 ? width * height : 0;
  }
}
