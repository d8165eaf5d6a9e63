import { distanceSquared, type Point } from '../Point';

/** The circle through the corners of a triangle. */
export class MeshCircle {
  constructor(
    readonly center: Point,
    readonly R: number,
  ) {}

  isInside(point: Point): boolean {
    return distanceSquared(point, this.center) < this.R * this.R;
  }
}
