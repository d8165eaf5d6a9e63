/*
 * Does plane arithmetic on vectors that change in place. The operations hand both new coordinates
 * to `set` at once, so neither is computed from a half-changed vector, even when a vector is added
 * to itself. Callers who still need the old value must `clone` first; measures such as `dot` and
 * `length` change nothing.
 */
import { lerp } from './scalar';

export interface Point {
  readonly x: number;
  readonly y: number;
}

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** A point or direction in the plane. Operations change it in place and answer it, so that they chain. */
export class Vec2 {
  /**
   * One shared instance, frozen because the operations write in place: `set` on it throws in a
   * module. Clone it for a vector that can change.
   */
  static readonly ZERO: Readonly<Vec2> = Object.freeze(new Vec2());

  constructor(
    public x = 0,
    public y = 0,
  ) {}

  /**
   * Spares the square root when comparing with a squared limit, such as 400 for 20 units.
   */
  static squaredDistance(a: Point, b: Point): number {
    return (a.x - b.x) ** 2 + (a.y - b.y) ** 2;
  }

  static distance(a: Point, b: Point): number {
    return Math.sqrt(Vec2.squaredDistance(a, b));
  }

  set(x: number | Point, y = 0): this {
    this.x = typeof x === 'number' ? x : x.x;
    this.y = typeof x === 'number' ? y : x.y;
    return this;
  }

  clone(): Vec2 {
    return new Vec2(this.x, this.y);
  }

  add(other: Point): this {
    return this.set(this.x + other.x, this.y + other.y);
  }

  subtract(other: Point): this {
    return this.set(this.x - other.x, this.y - other.y);
  }

  multiplyScalar(factor: number): this {
    return this.set(this.x * factor, this.y * factor);
  }

  lerp(to: Point, ratio: number): this {
    return this.set(lerp(this.x, to.x, ratio), lerp(this.y, to.y, ratio));
  }

  /** Turns it counter-clockwise. */
  rotate(radians: number): this {
    const cos = Math.cos(radians);
    const sin = Math.sin(radians);
    return this.set(this.x * cos - this.y * sin, this.x * sin + this.y * cos);
  }

  /** The zero vector stays as it is. */
  normalize(): this {
    const length = this.length();
    // Dividing by a length of 0 would make both coordinates NaN.
    return length > 0 ? this.set(this.x / length, this.y / length) : this;
  }

  lengthSqr(): number {
    return this.dot(this);
  }

  length(): number {
    return Math.sqrt(this.lengthSqr());
  }

  dot(other: Point): number {
    return this.x * other.x + this.y * other.y;
  }

  /**
   * Positive when `other` lies counter-clockwise from this one: (1, 0) with (0, 1) gives 1.
   */
  cross(other: Point): number {
    return this.x * other.y - this.y * other.x;
  }

  equals(other: Point, tolerance = 1e-6): boolean {
    return Math.abs(this.x - other.x) <= tolerance && Math.abs(this.y - other.y) <= tolerance;
  }
}
