import { type Point, Vec2 } from './Vec2';

export interface Point3 extends Point {
  readonly z?: number;
}

/** A point of the plane with a depth. The game is flat: arithmetic carries `z` along unchanged. */
export class Vec3 extends Vec2 {
  static override readonly ZERO: Readonly<Vec3> = Object.freeze(new Vec3());

  constructor(
    x = 0,
    y = 0,
    public z = 0,
  ) {
    super(x, y);
  }

  override set(x: number | Point3, y = 0, z = this.z): this {
    this.z = typeof x === 'number' ? z : (x.z ?? z);
    return super.set(x, y);
  }

  override clone(): Vec3 {
    return new Vec3(this.x, this.y, this.z);
  }
}
