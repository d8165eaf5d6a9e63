/*
 * Holds one triangle with its corners, edges and centre, and answers geometric questions about it.
 * Triangles find each other through their edges: generateRelation enters a triangle on its side of
 * each edge, dropRelation takes it off, and getAllAdjoinTriangle reads who stands on either side.
 * The sign tests rely on counter-clockwise corners.
 */
import { distance, type Point, turn } from '../Point';
import { MeshCircle } from './MeshCircle';
import { MeshEdge } from './MeshEdge';

/** A counter-clockwise triangle of the navigation mesh. A stored mesh lacks the edges that lie inside a polygon. */
export class MeshTriangle {
  private static lastUuid = 0;

  readonly UUID = ++MeshTriangle.lastUuid;
  /**
   * Filled by the first request for adjoining triangles and kept. Later changes to the edges do
   * not show in it, so the relations must be final by then.
   */
  private neighbours: MeshTriangle[] | undefined;

  constructor(
    readonly pointA: Point,
    readonly pointB: Point,
    readonly pointC: Point,
    readonly edge1: MeshEdge | undefined,
    readonly edge2: MeshEdge | undefined,
    readonly edge3: MeshEdge | undefined,
    public bObstacle: boolean,
    readonly centerOfGravity: Point,
  ) {}

  /** A walkable triangle that shares its edges with the triangles beside it. */
  static fromPoints(a: Point, b: Point, c: Point): MeshTriangle {
    const centre = { x: (a.x + b.x + c.x) / 3, y: (a.y + b.y + c.y) / 3 };
    const [ab, bc, ca] = [MeshEdge.createEdge(a, b), MeshEdge.createEdge(b, c), MeshEdge.createEdge(c, a)];
    return new MeshTriangle(a, b, c, ab, bc, ca, false, centre);
  }

  /**
   * Must be a new array on each call: a polygon keeps the one from its first triangle as its ring
   * and splices corners into it.
   */
  get points(): Point[] {
    return [this.pointA, this.pointB, this.pointC];
  }

  get edges(): MeshEdge[] {
    return [this.edge1, this.edge2, this.edge3].filter(edge => edge !== undefined);
  }

  /** The signed area. */
  get arena(): number {
    return turn(this.pointA, this.pointB, this.pointC) / 2;
  }

  /**
   * The corners must not lie on one line, as the area is a divisor. For 0,0 4,0 0,2 the area is 4
   * and the divisor 16, which gives the centre 2,1 and a radius of about 2.24.
   */
  getOutsideCircle(): MeshCircle {
    const { pointA: a, pointB: b, pointC: c } = this;
    const [abX, abY, acX, acY] = [b.x - a.x, b.y - a.y, c.x - a.x, c.y - a.y];
    const [abSquared, acSquared] = [abX * abX + abY * abY, acX * acX + acY * acY];
    const divisor = 4 * this.arena;
    const centre = {
      x: a.x + (acY * abSquared - abY * acSquared) / divisor,
      y: a.y + (abX * acSquared - acX * abSquared) / divisor,
    };
    return new MeshCircle(centre, distance(centre, a));
  }

  isHavePoint(point: Point): boolean {
    return point === this.pointA || point === this.pointB || point === this.pointC;
  }

  containsPoint(point: Point): boolean {
    const { pointA: a, pointB: b, pointC: c } = this;
    return turn(a, b, point) >= 0 && turn(b, c, point) >= 0 && turn(c, a, point) >= 0;
  }

  /** Records the triangle on its side of each of its edges. */
  generateRelation(): void {
    // Each edge is paired with the corner it does not touch, which shows on which side of the edge
    // the triangle lies.
    this.claim(this.edge1, this.pointC);
    this.claim(this.edge2, this.pointA);
    this.claim(this.edge3, this.pointB);
  }

  /** Takes a triangle that leaves the mesh off its edges. */
  dropRelation(): void {
    for (const edge of this.edges) {
      if (edge.LEFT_TRI === this) edge.LEFT_TRI = undefined;
      if (edge.RIGHT_TRI === this) edge.RIGHT_TRI = undefined;
    }
  }

  getAllAdjoinTriangle(): MeshTriangle[] {
    this.neighbours ??= this.edges
      .flatMap(edge => [edge.LEFT_TRI, edge.RIGHT_TRI])
      .filter(triangle => triangle !== undefined)
      .filter(triangle => triangle !== this);
    return this.neighbours;
  }

  private claim(edge: MeshEdge | undefined, opposite: Point): void {
    if (!edge) return;

    if (turn(edge.START, edge.END, opposite) >= 0) edge.LEFT_TRI = this;
    else edge.RIGHT_TRI = this;
  }
}
