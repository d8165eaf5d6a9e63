/*
 * Covers a triangulated mesh with convex cells: each triangle not yet taken seeds a polygon, which
 * grows across shared edges as long as it stays convex. Adjacency comes from the edges' triangle
 * links, so these must be in place first.
 */
import { MeshPolygon } from '../../navigation/MeshPolygon';
import type { MeshTriangle } from '../../navigation/MeshTriangle';

/** Merges triangles greedily into linked convex polygons, the walkable ones first. */
export function toConvexPolygon(triangles: readonly MeshTriangle[]): MeshPolygon[] {
  const polygons: MeshPolygon[] = [];
  const used = new Set<MeshTriangle>();
  for (const seed of triangles.toSorted((a, b) => Number(a.bObstacle) - Number(b.bObstacle))) {
    if (used.has(seed)) continue;

    const polygon = findNeighbourConvexPolygon(seed, used);
    polygon.autoCalc();
    polygons.push(polygon);
    for (const triangle of polygon.triangles) used.add(triangle);
  }
  // Runs after autoCalc has filled the edges, because neighbours are found by an edge in common.
  // Each polygon meets itself here too and becomes its own neighbour.
  for (const polygon of polygons) {
    for (const other of polygons) polygon.addNeighbour(other);
  }
  return polygons;
}

/** Grows a polygon outwards from one triangle. A triangle that would dent it is not offered again. */
function findNeighbourConvexPolygon(seed: MeshTriangle, used: ReadonlySet<MeshTriangle>): MeshPolygon {
  const polygon = new MeshPolygon([seed]);
  polygon.bObstacle = seed.bObstacle;
  const offered = new Set([seed]);
  const queue = [seed];
  // The loop also visits members pushed while it runs, so growth spreads breadth-first.
  for (const member of queue) {
    for (const triangle of member.getAllAdjoinTriangle()) {
      if (offered.has(triangle) || used.has(triangle) || triangle.bObstacle !== seed.bObstacle) continue;

      offered.add(triangle);
      polygon.addNewTriangle(triangle);
      if (polygon.isConvex()) queue.push(triangle);
      else polygon.removeTriangle(triangle);
    }
  }
  return polygon;
}
