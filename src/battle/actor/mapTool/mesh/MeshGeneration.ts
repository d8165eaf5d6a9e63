import type { NavigationData } from '@/config/maps/StageMapJson';
import type { MeshEdge } from '../../navigation/MeshEdge';
import type { MeshPolygon } from '../../navigation/MeshPolygon';
import { distanceSquared, type Point } from '../../Point';
import { toConvexPolygon } from './convexPolygons';
import { DelaunayTriangulation } from './DelaunayTriangulation';
import { toNavigationData } from './navigationData';
import { crosses, edgesOf, type Outline } from './outlines';

const BORDER_STEP = 200;
/** The map box reaches this far beyond the navigation rectangle. */
const BOX_MARGIN = 500;
/** An edge that 256 pieces cannot follow runs too close to another to be followed at all. */
const MOST_SPLITS = 8;

/** Outlines that no mesh can follow. */
export class OutlineError extends Error {
  constructor(mapName: string, { START, END }: MeshEdge) {
    super(`${mapName}: obstacle outlines cross between (${START.x}, ${START.y}) and (${END.x}, ${END.y})`);
  }
}

/** Makes the navigation mesh of a rectangle around the origin, one refinement step at a time. */
export class MeshGeneration {
  readonly delaunay: DelaunayTriangulation;
  steps = 0;
  /** The triangle edge and the outline edge that the last step found crossed. */
  intersectEdge: MeshEdge | undefined;
  intersectBound: MeshEdge | undefined;
  private readonly boundaryEdges: MeshEdge[];
  private readonly splits = new Map<MeshEdge, number>();
  private readonly right: number;
  private readonly top: number;

  constructor(
    private readonly mapName: string,
    size: { width: number; height: number },
    private readonly outlines: readonly Outline[],
  ) {
    this.right = size.width / 2;
    this.top = size.height / 2;
    this.boundaryEdges = outlines.flatMap(edgesOf);
    const [xMax, yMax] = [this.right + BOX_MARGIN, this.top + BOX_MARGIN];
    this.delaunay = new DelaunayTriangulation({ xMin: -xMax, yMin: -yMax, xMax, yMax });
    this.insert(this.getPoints());
  }

  /** Adds points on one outline edge that the triangles do not follow yet. Answers false when they follow all. */
  doNextCheck(): boolean {
    this.steps += 1;
    [this.intersectEdge, this.intersectBound] = this.delaunay.checkIntersect(this.boundaryEdges) ?? [];
    const bound = this.intersectBound;
    if (!bound) return false;

    const splits = (this.splits.get(bound) ?? 0) + 1;
    const isHopeless = splits > MOST_SPLITS || this.boundaryEdges.some(other => crosses(bound, other));
    if (isHopeless) throw new OutlineError(this.mapName, bound);

    this.splits.set(bound, splits);
    this.insert(oddParts(bound, 2 ** splits));
    return true;
  }

  /** Refines to the end, and merges the triangles into convex polygons. */
  finish(): { polygons: MeshPolygon[]; navigation: NavigationData } {
    while (this.doNextCheck());
    this.delaunay.deleteOutSidePoints();
    this.delaunay.generateRelation();

    const polygons = toConvexPolygon(this.delaunay.triangles);
    for (const polygon of polygons) {
      const touchesMap = polygon.points.some(({ x, y }) => Math.abs(x) <= this.right && Math.abs(y) <= this.top);
      if (!touchesMap) polygon.bObstacle = true;
    }
    return { polygons, navigation: toNavigationData(polygons) };
  }

  private insert(points: readonly Point[]): void {
    this.delaunay.triangulateBowyerWaston(points);
    this.delaunay.generateObstacle(this.outlines);
  }

  /** The border, then the outlines. Where points lie on one circle, their order decides the triangles. */
  private getPoints(): Point[] {
    const { right, top } = this;
    const across = stepsBetween(-right, right);
    const upwards = stepsBetween(-top, top);
    const points = [
      ...across.map(x => ({ x, y: top })),
      { x: right, y: top },
      ...upwards.toReversed().map(y => ({ x: right, y })),
      ...across.toReversed().map(x => ({ x, y: -top })),
      ...upwards.map(y => ({ x: -right, y })),
      ...this.outlines.flat(),
    ];
    return points.filter((point, index) => points.findIndex(other => distanceSquared(point, other) <= 1) === index);
  }
}

const stepsBetween = (from: number, to: number) =>
  Array.from({ length: Math.floor((to - from) / BORDER_STEP) + 1 }, (_, step) => from + step * BORDER_STEP);

/** The points at 1/parts, 3/parts, 5/parts … of an edge. */
function oddParts({ START, END }: MeshEdge, parts: number): Point[] {
  return Array.from({ length: parts / 2 }, (_, index) => {
    const share = (2 * index + 1) / parts;
    return { x: START.x + (END.x - START.x) * share, y: START.y + (END.y - START.y) * share };
  });
}
