import { distance, type Point } from '../Point';
import type { MeshTriangle } from './MeshTriangle';

/** A segment of the navigation mesh. Points and edges are shared objects, and are compared by identity. */
export class MeshEdge {
  /** The edges that mesh generation made, by either end. They go when their points go. */
  private static readonly edges = new WeakMap<Point, MeshEdge[]>();

  LEFT_TRI: MeshTriangle | undefined;
  RIGHT_TRI: MeshTriangle | undefined;

  constructor(
    public START: Point,
    public END: Point,
  ) {}

  /** The one edge between two points. It keeps the direction in which it was first asked for. */
  static createEdge(a: Point, b: Point): MeshEdge {
    const known = this.edges.get(a)?.find(edge => edge.getOtherPoint(a) === b);
    if (known) return known;

    const edge = new MeshEdge(a, b);
    for (const end of [a, b]) this.edges.set(end, [...(this.edges.get(end) ?? []), edge]);
    return edge;
  }

  get length(): number {
    return distance(this.START, this.END);
  }

  get dirUnnormalize(): Point {
    return { x: this.END.x - this.START.x, y: this.END.y - this.START.y };
  }

  get dir(): Point {
    const { x, y } = this.dirUnnormalize;
    const length = this.length || 1;
    return { x: x / length, y: y / length };
  }

  reverse(): void {
    [this.START, this.END] = [this.END, this.START];
    [this.LEFT_TRI, this.RIGHT_TRI] = [this.RIGHT_TRI, this.LEFT_TRI];
  }

  equal(other: MeshEdge): boolean {
    return (
      (this.START === other.START && this.END === other.END) || (this.START === other.END && this.END === other.START)
    );
  }

  getOtherPoint(point: Point): Point {
    return point === this.START ? this.END : this.START;
  }
}
