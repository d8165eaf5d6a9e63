import type { NavigationData } from '@/config/maps/StageMapJson';
import { log } from '@/foundation/log';
import type { Point } from '../Point';
import { MeshPathAStar } from './MeshPathAStar';
import type { MeshPolygon } from './MeshPolygon';

const unitGap = 300;
/** The grid is this much wider and higher than its map. */
const MARGIN = 6000;
const MOST_CELLS = 1_000_000;

/** Files the polygons of a navigation mesh in square cells, to tell where a point lies and how to get there. */
export class PolygonGrid {
  /** Rows and columns run from minus these to these. */
  private readonly lastRow: number;
  private readonly lastColumn: number;
  private readonly mapedPolygons = new Map<number, MeshPolygon[]>();

  /** A grid around the origin for a map of that size, filled with the stored mesh if one is given. */
  constructor(map: { width: number; height: number }, navigation?: NavigationData) {
    this.lastRow = Math.ceil((map.height + MARGIN) / unitGap / 2);
    this.lastColumn = Math.ceil((map.width + MARGIN) / unitGap / 2);
    if (4 * this.lastRow * this.lastColumn > MOST_CELLS) log.error('警告!警告! 地图尺寸过款可能导致真机内存溢出!');
    this.setPolygons(MeshPathAStar.reBuild(navigation).allPolygons);
  }

  setPolygons(polygons: readonly MeshPolygon[]): void {
    this.mapedPolygons.clear();
    for (const polygon of polygons) {
      const { xMin, xMax, yMin, yMax } = polygon.getRect();
      for (let row = Math.floor(yMin / unitGap); row <= Math.ceil(yMax / unitGap); row++) {
        for (let column = Math.floor(xMin / unitGap); column <= Math.ceil(xMax / unitGap); column++) {
          this.file(polygon, this.cellAt(row, column));
        }
      }
    }
  }

  /** The polygon that holds a point, obstacle or not. A shared edge belongs to the earlier of its polygons. */
  findPolygon(point: Point): MeshPolygon | undefined {
    const cell = this.cellAt(Math.floor(point.y / unitGap), Math.floor(point.x / unitGap));
    const polygons = cell === undefined ? undefined : this.mapedPolygons.get(cell);
    if (!polygons) return undefined;

    for (const polygon of polygons) {
      if (polygon.containsPoint(point)) return polygon;
    }
    return undefined;
  }

  /** The points of a walk, the start among them, or none when there is no way. */
  findPath(from: Point, to: Point): Point[] {
    const start = this.findPolygon(from);
    const end = this.findPolygon(to);
    if (!start || !end) return [];

    const { bFind, path } = MeshPathAStar.findPath(start, end);
    return bFind ? MeshPathAStar.smoothPath(from, to, path) : [];
  }

  private file(polygon: MeshPolygon, cell: number | undefined): void {
    if (cell === undefined) log.error('错误');
    else this.mapedPolygons.set(cell, [...(this.mapedPolygons.get(cell) ?? []), polygon]);
  }

  private cellAt(row: number, column: number): number | undefined {
    const inside = Math.abs(row) <= this.lastRow && Math.abs(column) <= this.lastColumn;
    return inside ? row * (2 * this.lastColumn + 1) + column : undefined;
  }
}
