import type { Painting } from '../draw/Painter';
import type { Color } from '../math/Color';
import { Rect } from '../math/Rect';
import { makeCanvas, rowsOf } from './canvases';
import { PiecemealSource, type Put } from './PiecemealSource';

/** In pixels. */
export const TILE = 128;

interface Patch {
  points: number[];
  bounds: Rect;
  style: string;
  /** Made when a tile first needs it. */
  path?: Path2D;
}

/** A tile, counted right and down from the painting's origin. */
interface Slot {
  column: number;
  row: number;
  isDrawn: boolean;
}

const wrap = (value: number, count: number) => ((value % count) + count) % count;
const styleOf = ({ r, g, b, a }: Color) => `rgba(${r}, ${g}, ${b}, ${a / 255})`;
const tilesAcross = (pixels: number) => Math.ceil(pixels / TILE) + 1;

/**
 * The part of a painting that is in view, drawn once and pixel for pixel as the screen shows it, so that no filter
 * can blur it or open a seam. The texture wraps round: a tile that comes into view replaces the one that has left it.
 */
export class Tiles extends PiecemealSource {
  private readonly patches: Patch[];
  private readonly slots: Slot[] = [];
  private readonly context = makeCanvas(TILE, TILE);
  private hasNewTiles = false;
  private isShown = false;

  /** `zoom` is pixels to a unit; `view` is the most that is seen at once. */
  constructor(
    private readonly painting: Painting,
    private readonly zoom: number,
    view: Readonly<Rect>,
  ) {
    super({ width: tilesAcross(view.width) * TILE, height: tilesAcross(view.height) * TILE, scaleMode: 'nearest' });
    this.patches = painting.patches.map(({ points, color }) => ({
      points,
      bounds: new Rect().surround(points),
      style: styleOf(color),
    }));
  }

  serves(zoom: number, view: Readonly<Rect>): boolean {
    const holdsView = this.width === tilesAcross(view.width) * TILE && this.height === tilesAcross(view.height) * TILE;
    return holdsView && Math.abs(zoom / this.zoom - 1) < 1e-6;
  }

  /** Asks for a tile, and answers where on the texture it will lie, in parts of 1. */
  place(column: number, row: number, out: Rect): Rect {
    const columns = this.width / TILE;
    const rows = this.height / TILE;
    const x = wrap(column, columns);
    const y = wrap(row, rows);
    const held = this.slots[y * columns + x];
    if (held?.column !== column || held.row !== row) {
      this.slots[y * columns + x] = { column, row, isDrawn: false };
      this.hasNewTiles = true;
    }
    this.isShown = true;
    return out.set(x / columns, y / rows, 1 / columns, 1 / rows);
  }

  /** Before the frame is drawn. Answers whether that frame shows any tile. */
  flush(): boolean {
    const { isShown } = this;
    if (this.hasNewTiles) this.update();
    this.hasNewTiles = false;
    this.isShown = false;
    return isShown;
  }

  protected send(put: Put, isEmpty: boolean): void {
    for (const slot of this.slots) {
      if (!slot || (slot.isDrawn && !isEmpty)) continue;
      const [left, top] = [slot.column * TILE, slot.row * TILE];
      put(this.drawTile(left, top), wrap(left, this.width), wrap(top, this.height));
      slot.isDrawn = true;
    }
  }

  private drawTile(left: number, top: number): ImageData | HTMLCanvasElement {
    const { context, zoom } = this;
    const area = new Rect((left - 1) / zoom, -(top + TILE + 1) / zoom, (TILE + 2) / zoom, (TILE + 2) / zoom);
    context.setTransform(zoom, 0, 0, -zoom, -left, -top);
    context.fillStyle = styleOf(this.painting.background);
    context.fillRect(area.x, area.y, area.width, area.height);
    for (const patch of this.patches) {
      if (!patch.bounds.intersects(area)) continue;
      patch.path ??= pathOf(patch.points);
      context.fillStyle = patch.style;
      context.fill(patch.path);
    }
    return rowsOf(context, 0, TILE);
  }
}

function pathOf(points: number[]): Path2D {
  const path = new Path2D();
  for (let index = 0; index < points.length; index += 2) path.lineTo(points[index], points[index + 1]);
  return path;
}
