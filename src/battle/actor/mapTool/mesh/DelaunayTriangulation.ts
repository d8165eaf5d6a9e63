import type { MeshCircle } from '../../navigation/MeshCircle';
import type { MeshEdge } from '../../navigation/MeshEdge';
import { MeshTriangle } from '../../navigation/MeshTriangle';
import { distanceSquared, type Point } from '../../Point';
import { crosses, isInside, type Outline } from './outlines';

export interface Bounds {
  xMin: number;
  yMin: number;
  xMax: number;
  yMax: number;
}

/** How far the enclosing rectangle reaches beyond the box. */
const MARGIN = 500;
/** Two outline edges that lie on each other ask for the same points. */
const SAME_POINT = 1e-12;

/** Triangulates points by inserting them one by one into a rectangle that encloses them all. */
export class DelaunayTriangulation {
  readonly points: Point[] = [];
  /** The corners of the enclosing rectangle. */
  readonly extraPoints: Point[];
  /** The triangles in the order they were made, each with its circumcircle. */
  private readonly circles = new Map<MeshTriangle, MeshCircle>();
  /** What was found once holds for good: neither a triangle nor an edge ever moves. */
  private readonly placed = new WeakSet<MeshTriangle>();
  private readonly clearEdges = new WeakSet<MeshEdge>();

  constructor(box: Bounds) {
    this.extraPoints = this.generateBoxTriangle(box);
  }

  get triangles(): MeshTriangle[] {
    return [...this.circles.keys()];
  }

  triangulateBowyerWaston(points: readonly Point[]): void {
    for (const point of points) {
      if (this.points.some(known => distanceSquared(known, point) < SAME_POINT)) continue;

      this.points.push(point);
      this.insertOnePoint(point);
    }
  }

  generateRelation(): void {
    for (const triangle of this.circles.keys()) triangle.generateRelation();
  }

  /** Marks the triangles whose centre lies inside an outline. */
  generateObstacle(outlines: readonly Outline[]): void {
    for (const triangle of this.circles.keys()) {
      if (this.placed.has(triangle)) continue;

      triangle.bObstacle = outlines.some(outline => isInside(outline, triangle.centerOfGravity));
      this.placed.add(triangle);
    }
  }

  /** The first triangle edge that crosses a constraint, with that constraint. */
  checkIntersect(constraints: readonly MeshEdge[]): [edge: MeshEdge, constraint: MeshEdge] | undefined {
    for (const edge of this.triangles.flatMap(triangle => triangle.edges)) {
      if (this.clearEdges.has(edge)) continue;

      const crossed = constraints.find(constraint => crosses(edge, constraint));
      if (crossed) return [edge, crossed];
      this.clearEdges.add(edge);
    }
    return undefined;
  }

  deleteOutSidePoints(): void {
    for (const triangle of this.triangles) {
      if (this.extraPoints.some(corner => triangle.isHavePoint(corner))) this.removeTriangle(triangle);
    }
  }

  /** The two triangles with which it starts. Answers their corners. */
  private generateBoxTriangle(box: Bounds): Point[] {
    const leftTop = { x: box.xMin - MARGIN, y: box.yMax + MARGIN };
    const rightBottom = { x: box.xMax + MARGIN, y: box.yMin - MARGIN };
    const leftBottom = { x: leftTop.x, y: rightBottom.y };
    const rightTop = { x: rightBottom.x, y: leftTop.y };
    this.addTriangle(leftTop, leftBottom, rightBottom);
    this.addTriangle(leftTop, rightBottom, rightTop);
    return [leftTop, leftBottom, rightBottom, rightTop];
  }

  /** Removes the triangles whose circle holds the point, and fills the hole with a fan around it. */
  private insertOnePoint(point: Point): void {
    const removed: MeshTriangle[] = [];
    for (const [triangle, circle] of this.circles) {
      if (circle.isInside(point)) removed.unshift(triangle);
    }
    for (const triangle of removed) this.removeTriangle(triangle);

    const rim = [...new Set(removed.flatMap(triangle => triangle.points))];
    rim.sort((a, b) => angleFrom(point, a) - angleFrom(point, b));
    for (const [index, corner] of rim.entries()) this.addTriangle(corner, rim[(index + 1) % rim.length], point);
  }

  private addTriangle(a: Point, b: Point, c: Point): void {
    const triangle = MeshTriangle.fromPoints(a, b, c);
    this.circles.set(triangle, triangle.getOutsideCircle());
  }

  private removeTriangle(triangle: MeshTriangle): void {
    this.circles.delete(triangle);
    triangle.dropRelation();
  }
}

/** Counter-clockwise from the x axis, in [0, 2π). */
function angleFrom(centre: Point, point: Point): number {
  const angle = Math.atan2(point.y - centre.y, point.x - centre.x);
  return angle < 0 ? angle + 2 * Math.PI : angle;
}
