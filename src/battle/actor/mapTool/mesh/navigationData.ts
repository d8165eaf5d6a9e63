/*
 * Flattens the object graph of a mesh into lists that refer to each other by position. Points,
 * edges and triangles are gathered from the polygons, numbered once, and then written with those
 * numbers in place of references, so that what was one shared object stays one entry.
 */
import type { NavigationData } from '@/config/maps/StageMapJson';
import type { MeshPolygon } from '../../navigation/MeshPolygon';

/** The distinct items in the order of their first appearance, and the index of any among them, or -1. */
function numbered<Item>(all: readonly Item[]) {
  // A Set compares by identity, so two point objects with equal coordinates keep separate entries.
  const items = [...new Set(all)];
  const indices = new Map<Item | undefined, number>(items.map((item, index) => [item, index]));
  // Needs no `this`, so it can be passed straight to map, whose extra arguments it ignores.
  return { items, indexOf: (item: Item | undefined) => indices.get(item) ?? -1 };
}

/** Writes a mesh as the index lists of a stage map file. */
export function toNavigationData(allPolygons: readonly MeshPolygon[]): NavigationData {
  const polygons = numbered(allPolygons);
  const points = numbered(allPolygons.flatMap(polygon => polygon.points));
  // Lists ring edges, not those inside a polygon. Two triangles merged into a quad both store -1
  // for their common diagonal.
  const edges = numbered(allPolygons.flatMap(polygon => polygon.edges));
  const triangles = numbered(allPolygons.flatMap(polygon => polygon.triangles));
  return {
    allPointDatas: points.items.map(({ x, y }) => ({ x, y })),
    allEdgeDatas: edges.items.map(edge => ({
      START: points.indexOf(edge.START),
      END: points.indexOf(edge.END),
      LEFT_TRI: triangles.indexOf(edge.LEFT_TRI),
      RIGHT_TRI: triangles.indexOf(edge.RIGHT_TRI),
    })),
    allTriangleDatas: triangles.items.map(triangle => ({
      pointA: points.indexOf(triangle.pointA),
      pointB: points.indexOf(triangle.pointB),
      pointC: points.indexOf(triangle.pointC),
      edge1: edges.indexOf(triangle.edge1),
      edge2: edges.indexOf(triangle.edge2),
      edge3: edges.indexOf(triangle.edge3),
      bObstacle: triangle.bObstacle,
      centerOfGravity: triangle.centerOfGravity,
    })),
    allPolygonDatas: polygons.items.map(polygon => ({
      triangles: polygon.triangles.map(triangles.indexOf),
      points: polygon.points.map(points.indexOf),
      neighbours: polygon.neighbours.map(polygons.indexOf),
      edges: polygon.edges.map(edges.indexOf),
      bObstacle: polygon.bObstacle,
      centerOfGravity: polygon.centerOfGravity,
    })),
  };
}
