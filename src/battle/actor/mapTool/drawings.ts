// What the map tool draws over a map.

import { ROAD_NODE_TYPE, type RoadSegment } from '@/config/maps/StageMapJson';
import type { Graphics } from '@/engine/draw/Graphics';
import { Color } from '@/engine/math/Color';
import { traceLine, traceRing } from '../debugDrawing';
import type { MeshPolygon } from '../navigation/MeshPolygon';
import type { Point } from '../Point';
import type { MeshGeneration } from './mesh/MeshGeneration';

/**
 * Both the radius of a dot and the default width of a line, so a dot is twice as wide as a line.
 */
const PEN = 10;

/**
 * Paints what has been traced on the graphics so far, so the tracing has to come first.
 */
function stroke(graphics: Graphics, color: Color, width = PEN): void {
  graphics.strokeColor = color;
  graphics.lineWidth = width;
  graphics.stroke();
}

function fill(graphics: Graphics, color: Color): void {
  graphics.fillColor = color;
  graphics.fill();
}

export function drawDot(graphics: Graphics, { x, y }: Point, color: Color): void {
  graphics.circle(x, y, PEN);
  fill(graphics, color);
}

export function drawLine(graphics: Graphics, points: readonly Point[], color: Color): void {
  traceLine(graphics, points);
  stroke(graphics, color);
}

/** A branch is drawn from its fork to the point where the road goes on. */
export function drawRoad(graphics: Graphics, { elements }: RoadSegment, from?: Point, to?: Point): void {
  // A branch starts with the fork itself, so that its line joins the road.
  let line = from ? [from] : [];
  for (const [index, element] of elements.entries()) {
    line.push(element.pos);
    if (element.type !== ROAD_NODE_TYPE.road_fork) continue;

    // With elements A, F, B and a fork at F, this draws A to F. Each branch then runs from F to B,
    // and the next line starts at B, so only the branches join F and B. A fork that comes last
    // sends its branches to the caller's `to`.
    drawLine(graphics, line, Color.GREEN);
    line = [];
    for (const branch of element.roadSegment) drawRoad(graphics, branch, element.pos, elements[index + 1]?.pos ?? to);
  }
  drawLine(graphics, to ? [...line, to] : line, Color.GREEN);
}

/** One step of the refinement: the triangles with their circles, the points, and the two edges that crossed. */
export function drawTriangulation(
  graphics: Graphics,
  { delaunay, intersectBound, intersectEdge }: MeshGeneration,
): void {
  graphics.clear();
  for (const triangle of delaunay.triangles) {
    traceRing(graphics, triangle.points);
    fill(graphics, (triangle.bObstacle ? Color.RED : Color.GREEN).withAlpha(60));
    stroke(graphics, Color.GREEN);
    const { center, R } = triangle.getOutsideCircle();
    graphics.circle(center.x, center.y, R);
    stroke(graphics, Color.RED, 1);
  }
  for (const point of delaunay.points) drawDot(graphics, point, Color.RED);
  // Both edges are unset after a step that found no crossing.
  if (intersectBound) drawLine(graphics, [intersectBound.START, intersectBound.END], Color.YELLOW);
  if (intersectEdge) drawLine(graphics, [intersectEdge.START, intersectEdge.END], Color.BLUE);
}

export function drawPolygon(graphics: Graphics, polygons: readonly MeshPolygon[]): void {
  graphics.clear();
  for (const { points, bObstacle } of polygons) {
    traceRing(graphics, points);
    if (bObstacle) fill(graphics, Color.RED.withAlpha(100));
    // Neighbours both draw their shared edge, so there the polygon that comes later in the list is
    // painted on top.
    stroke(graphics, bObstacle ? Color.RED : Color.GREEN, bObstacle ? 6 : 15);
  }
}
