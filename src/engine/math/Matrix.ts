import { Rect } from './Rect';
import { toRadians } from './scalar';
import type { Point, Vec2 } from './Vec2';

/** Takes (x, y) to (a x + c y + tx, b x + d y + ty). */
export class Matrix {
  a = 1;
  b = 0;
  c = 0;
  d = 1;
  tx = 0;
  ty = 0;

  set(a: number, b: number, c: number, d: number, tx: number, ty: number): this {
    this.a = a;
    this.b = b;
    this.c = c;
    this.d = d;
    this.tx = tx;
    this.ty = ty;
    return this;
  }

  copy(other: Matrix): this {
    return this.set(other.a, other.b, other.c, other.d, other.tx, other.ty);
  }

  /** Scales, then turns from the x axis towards the y axis, then moves. */
  compose(x: number, y: number, degrees: number, scaleX: number, scaleY: number): this {
    if (degrees === 0) return this.set(scaleX, 0, 0, scaleY, x, y);
    const cos = Math.cos(toRadians(degrees));
    const sin = Math.sin(toRadians(degrees));
    return this.set(cos * scaleX, sin * scaleX, -sin * scaleY, cos * scaleY, x, y);
  }

  /** Becomes `inner` followed by `outer`. Either may be this matrix. */
  multiply(outer: Matrix, inner: Matrix): this {
    return this.set(
      outer.a * inner.a + outer.c * inner.b,
      outer.b * inner.a + outer.d * inner.b,
      outer.a * inner.c + outer.c * inner.d,
      outer.b * inner.c + outer.d * inner.d,
      outer.a * inner.tx + outer.c * inner.ty + outer.tx,
      outer.b * inner.tx + outer.d * inner.ty + outer.ty,
    );
  }

  apply<Out extends Vec2>(point: Point, out: Out): Out {
    return out.set(this.a * point.x + this.c * point.y + this.tx, this.b * point.x + this.d * point.y + this.ty);
  }

  /** A matrix that flattens everything takes every point back to the origin. */
  applyInverse<Out extends Vec2>(point: Point, out: Out): Out {
    const determinant = this.a * this.d - this.b * this.c;
    if (determinant === 0) return out.set(0, 0);
    const x = point.x - this.tx;
    const y = point.y - this.ty;
    return out.set((this.d * x - this.c * y) / determinant, (this.a * y - this.b * x) / determinant);
  }

  /** The upright rectangle around a transformed one. */
  bound(x: number, y: number, width: number, height: number, out = new Rect()): Rect {
    const { a, b, c, d } = this;
    return out.set(
      a * x + c * y + this.tx + Math.min(0, a * width) + Math.min(0, c * height),
      b * x + d * y + this.ty + Math.min(0, b * width) + Math.min(0, d * height),
      Math.abs(a * width) + Math.abs(c * height),
      Math.abs(b * width) + Math.abs(d * height),
    );
  }
}
