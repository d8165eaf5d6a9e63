import { Rect } from '@/engine/math/Rect';
import { encloseInto, type Point, turn } from '../Point';
import { MeshEdge } from './MeshEdge';
import type { MeshTriangle } from './MeshTriangle';

/** A convex cell of the navigation mesh, and a node of the path search. */
export class MeshPolygon {
  private static lastUuid = 0;

  readonly UUID = ++MeshPolygon.lastUuid;
  triangles: MeshTriangle[] = [];
  /** The corners, counter-clockwise. Points on a straight side stay in the ring. */
  points: Point[] = [];
  /** Edge i joins point i and the next. */
  edges: MeshEdge[] = [];
  neighbours: MeshPolygon[] = [];
  bObstacle = false;
  centerOfGravity: Point = { x: 0, y: 0 };

  /** Written by every search that opens the polygon. */
  parent: MeshPolygon | undefined;
  G = 0;
  H = 0;

  private readonly rect = new Rect();

  constructor(triangles: readonly MeshTriangle[] = []) {
    for (const triangle of triangles) this.addNewTriangle(triangle);
  }

  get F(): number {
    return this.G + this.H;
  }

  /** The boundary counts as inside. */
  containsPoint(point: Point): boolean {
    let previous = this.points[this.points.length - 1];
    for (const corner of this.points) {
      if (!this.isLeft(previous, corner, point)) return false;
      previous = corner;
    }
    return true;
  }

  getRect(): Rect {
    return encloseInto(this.rect, this.points);
  }

  /** Whether `b` directly follows `a` in the ring. */
  isOrdered(a: Point, b: Point): boolean {
    const index = this.points.indexOf(a);
    return index >= 0 && this.after(index) === b;
  }

  isLeft(a: Point, b: Point, point: Point): boolean {
    return turn(a, b, point) >= 0;
  }

  /** Takes in a triangle that has one side in common with the ring. */
  addNewTriangle(triangle: MeshTriangle): void {
    this.triangles.push(triangle);
    const corners = triangle.points;
    if (this.points.length === 0) {
      this.points = corners;
      return;
    }

    for (const [index, point] of this.points.entries()) {
      const shared = corners.indexOf(point);
      if (shared < 0 || corners[(shared + 2) % 3] !== this.after(index)) continue;

      this.points.splice(index + 1, 0, corners[(shared + 1) % 3]);
      return;
    }
  }

  removeTriangle(triangle: MeshTriangle): void {
    this.triangles = this.triangles.filter(other => other !== triangle);
    this.rebuild();
  }

  rebuild(): void {
    const { triangles } = this;
    this.triangles = [];
    this.points = [];
    for (const triangle of triangles) this.addNewTriangle(triangle);
  }

  isConvex(): boolean {
    return this.points.every(point => this.containsPoint(point));
  }

  /** Works out centre and edges once the ring is complete. */
  autoCalc(): void {
    const sum = { x: 0, y: 0, area: 0 };
    for (const { centerOfGravity, arena } of this.triangles) {
      sum.x += centerOfGravity.x * arena;
      sum.y += centerOfGravity.y * arena;
      sum.area += arena;
    }
    this.centerOfGravity = { x: sum.x / sum.area, y: sum.y / sum.area };
    this.edges = this.points.map((point, index) => MeshEdge.createEdge(point, this.after(index)));
  }

  addNeighbour(polygon: MeshPolygon): void {
    if (this.neighbours.includes(polygon)) return;
    if (this.edges.some(edge => polygon.edges.includes(edge))) this.neighbours.push(polygon);
  }

  private after(index: number): Point {
    return this.points[(index + 1) % this.points.length];
  }
}
