/*
 * Restores a stored mesh as linked objects and finds paths across it. An A* search runs over the
 * polygons' centres and leaves its trail in their parent fields, from which findPath copies the
 * corridor. smoothPath then turns the edges between successive polygons into portals for the
 * funnel. Edges are matched by identity, so both ends of a path must come from the same rebuilt
 * mesh.
 */
import type { NavigationData } from '@/config/maps/StageMapJson';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { distance, type Point } from '../Point';
import { Funnel } from './Funnel';
import { MeshEdge } from './MeshEdge';
import { MeshPolygon } from './MeshPolygon';
import { MeshTriangle } from './MeshTriangle';

export interface NavigationMesh {
  allPoints: Point[];
  allEdges: MeshEdge[];
  allTriangles: MeshTriangle[];
  allPolygons: MeshPolygon[];
}

const SLOW_SEARCH_MILLISECONDS = 1;

const gap = (a: MeshPolygon, b: MeshPolygon) => distance(a.centerOfGravity, b.centerOfGravity);

/** Path finding on a navigation mesh: a search gives a corridor of polygons, a funnel its turning points. */
export class MeshPathAStar {
  /** Makes objects of a stored mesh. What the indices share is one object. */
  static reBuild(data: NavigationData = {}): NavigationMesh {
    const { allPointDatas = [], allEdgeDatas = [], allTriangleDatas = [], allPolygonDatas = [] } = data;
    const allPoints = allPointDatas.map(({ x, y }) => ({ x, y }));
    const allEdges = allEdgeDatas.map(edge => new MeshEdge(allPoints[edge.START], allPoints[edge.END]));
    const allTriangles = allTriangleDatas.map(
      ({ pointA, pointB, pointC, edge1, edge2, edge3, bObstacle, centerOfGravity }) =>
        new MeshTriangle(
          allPoints[pointA],
          allPoints[pointB],
          allPoints[pointC],
          allEdges[edge1],
          allEdges[edge2],
          allEdges[edge3],
          bObstacle,
          { ...centerOfGravity },
        ),
    );
    // Edges and triangles refer to each other, so the edges are made first and get their triangles
    // here. A stored -1 finds no entry and leaves the side undefined.
    for (const [index, edge] of allEdges.entries()) {
      edge.LEFT_TRI = allTriangles[allEdgeDatas[index].LEFT_TRI];
      edge.RIGHT_TRI = allTriangles[allEdgeDatas[index].RIGHT_TRI];
    }

    // Empty polygons come first, so that a neighbour index can point to one further down the list.
    const allPolygons = allPolygonDatas.map(() => new MeshPolygon());
    for (const [index, stored] of allPolygonDatas.entries()) {
      const polygon = allPolygons[index];
      polygon.triangles = stored.triangles.map(at => allTriangles[at]);
      polygon.points = stored.points.map(at => allPoints[at]);
      polygon.edges = stored.edges.map(at => allEdges[at]);
      polygon.neighbours = stored.neighbours.map(at => allPolygons[at]);
      polygon.bObstacle = stored.bObstacle;
      polygon.centerOfGravity = { ...stored.centerOfGravity };
    }
    return { allPoints, allEdges, allTriangles, allPolygons };
  }

  /** The corridor from `start` to `end`, both included. It may begin in an obstacle, but never enters one. */
  static findPath(start: MeshPolygon, end: MeshPolygon): { bFind: boolean; path: MeshPolygon[] } {
    if (end.bObstacle) {
      log.error('终点在障碍物上!');
      return { bFind: false, path: [] };
    }

    const began = world.clock.elapsed();
    const bFind = this.search(start, end);
    const milliseconds = Math.floor(world.clock.elapsed() - began);
    // The time is rounded down before it is compared: 1.9 ms counts as 1 and stays quiet, 2 ms is
    // logged.
    if (milliseconds > SLOW_SEARCH_MILLISECONDS) log.error(`寻路耗时: ${milliseconds}`);
    if (!bFind) {
      log.error('查询路劲失败!');
      return { bFind, path: [] };
    }

    const path: MeshPolygon[] = [];
    // Follows parents from the goal back to the start, whose parent is undefined. If start and end
    // are the same polygon, the corridor is that one polygon.
    for (let polygon: MeshPolygon | undefined = end; polygon; polygon = polygon.parent) path.push(polygon);
    return { bFind, path: path.reverse() };
  }

  /** A copy of `start`, the turning points inside the corridor, and `end` itself. */
  static smoothPath(start: Point, end: Point, corridor: readonly MeshPolygon[]): Point[] {
    const portals: MeshEdge[] = [];
    for (let index = 0; index < corridor.length - 1; index++) {
      const portal = this.getLinkEdge(corridor[index], corridor[index + 1]);
      if (!portal) return [];

      // Polygon rings run counter-clockwise, so an edge in ring order has its START on the right
      // of someone walking out through it, as the funnel expects. The reversal changes the shared
      // edge itself, so a walk the other way has to turn it back, and the order is tested on each
      // call.
      if (!corridor[index].isOrdered(portal.START, portal.END)) portal.reverse();
      portals.push(portal);
    }
    // A corridor of one polygon has no portals, and the result is the straight line.
    return new Funnel(start, portals).pathTo(end);
  }

  static getLinkEdge(a: MeshPolygon, b: MeshPolygon): MeshEdge | undefined {
    return a.edges.find(edge => b.edges.includes(edge));
  }

  /** Leaves the way back from `end` in the polygons' `parent`. */
  private static search(start: MeshPolygon, end: MeshPolygon): boolean {
    // An earlier search may have left a parent here, which would carry the way back on past the
    // start.
    start.parent = undefined;
    start.G = 0;
    start.H = gap(start, end);
    const openList = [start];
    const closeList = new Set<MeshPolygon>();

    while (openList.length > 0) {
      const current = takeCheapest(openList);
      if (current === end) return true;

      closeList.add(current);
      for (const neighbour of current.neighbours) {
        // The closed set also skips the polygon itself, which can be among its own neighbours.
        if (neighbour.bObstacle || closeList.has(neighbour)) continue;

        const cost = current.G + gap(current, neighbour);
        const openAt = openList.indexOf(neighbour);
        // G counts only while the polygon is open. Otherwise it may stem from an earlier search
        // and is overwritten below.
        if (openAt >= 0 && cost >= neighbour.G) continue;

        if (openAt >= 0) openList.splice(openAt, 1);
        neighbour.parent = current;
        neighbour.G = cost;
        // The straight distance between centres never exceeds the cost of a route over other
        // centres, so the first time the goal is taken from the list its route is the cheapest by
        // that measure.
        neighbour.H = gap(neighbour, end);
        openList.push(neighbour);
      }
    }
    return false;
  }
}

/** Among equals, the one that has waited longest. */
function takeCheapest(openList: MeshPolygon[]): MeshPolygon {
  // The list is unsorted and must not be empty. The strict comparison keeps the earlier entry on a
  // tie.
  let best = 0;
  for (let index = 1; index < openList.length; index++) {
    if (openList[index].F < openList[best].F) best = index;
  }
  return openList.splice(best, 1)[0];
}
