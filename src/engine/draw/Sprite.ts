import { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import { clamp } from '../math/scalar';
import type { SpriteFrame } from '../resources/SpriteFrame';
import type { Painter } from './Painter';
import { Renderer } from './Renderer';
import { paintSector } from './sector';

export enum SpriteType {
  SIMPLE,
  SLICED,
  TILED,
  FILLED,
}

export type FillMethod = 'horizontal' | 'vertical' | 'radial';

/** From the node's rectangle, counted from its upper left like a picture, to the node's space. */
const box = new Matrix();
const placement = new Matrix();
const part = new Rect();
const shown = new Rect();

/** Where the three bands of a sliced picture begin and end, in the picture and in the box. */
class Bands {
  readonly from = [0, 0, 0, 0];
  readonly to = [0, 0, 0, 0];

  cut(pictureLength: number, boxLength: number, before: number, after: number): void {
    const squeeze = Math.min(1, boxLength / (before + after || 1));
    this.from[1] = before;
    this.from[2] = pictureLength - after;
    this.from[3] = pictureLength;
    this.to[1] = before * squeeze;
    this.to[2] = boxLength - after * squeeze;
    this.to[3] = boxLength;
  }
}

const columns = new Bands();
const rows = new Bands();
const NO_MARGINS = [0, 0, 0, 0];
/** Squeezed further, a band would be drawn from a blurred small copy of its page, so it is cut short instead. */
const LEAST_STRETCH = 0.75;

/** A picture, stretched over the node. One with slice margins keeps them; a node without size shows it as drawn. */
export class Sprite extends Renderer {
  spriteFrame: SpriteFrame | null = null;
  type = SpriteType.SIMPLE;
  flipX = false;
  flipY = false;
  fillMethod: FillMethod = 'horizontal';
  /** Parts of 1, from the left, from the bottom, or counter-clockwise from the right. */
  fillStart = 0;
  /** A negative range runs the other way. */
  fillRange = 1;
  /** Runs before each drawing; the last moment to redirect the frame. */
  beforeDraw: ((sprite: Sprite) => void) | null = null;

  /** Gives the node the picture's size. */
  sizeToFrame(): void {
    if (this.spriteFrame) this.node.setContentSize(this.spriteFrame.width, this.spriteFrame.height);
  }

  protected paint(painter: Painter): void {
    this.beforeDraw?.(this);
    const { node, spriteFrame: frame, type } = this;
    if (!frame) return;
    const sized = node.width !== 0 || node.height !== 0;
    const width = sized ? node.width : frame.width;
    const height = sized ? node.height : frame.height;
    const left = ((this.flipX ? 1 : 0) - node.anchorX) * width;
    const top = ((this.flipY ? 0 : 1) - node.anchorY) * height;
    const signX = this.flipX ? -1 : 1;
    const signY = this.flipY ? 1 : -1;

    const radial = type === SpriteType.FILLED && this.fillMethod === 'radial';
    if (radial || (type <= SpriteType.SLICED && !frame.slice)) {
      placement.set((signX * width) / frame.width, 0, 0, (signY * height) / frame.height, left, top);
      if (radial && Math.abs(this.fillRange) < 1) {
        paintSector(painter, frame, placement, this.fillStart, this.fillRange);
        return;
      }
      if (frame.solid) painter.cover(placed(placement, frame.solid));
      painter.picture(frame, placement);
      return;
    }
    box.set(signX, 0, 0, signY, left, top);
    if (type === SpriteType.TILED) paintTiles(painter, frame, width, height);
    else paintSlices(painter, frame, width, height, this.filledPart(width, height));
  }

  private filledPart(width: number, height: number): Rect {
    if (this.type !== SpriteType.FILLED) return shown.set(0, 0, width, height);
    const end = this.fillStart + this.fillRange;
    const low = clamp(Math.min(this.fillStart, end), 0, 1);
    const high = clamp(Math.max(this.fillStart, end), 0, 1);
    return this.fillMethod === 'horizontal'
      ? shown.set(low * width, 0, (high - low) * width, height)
      : shown.set(0, (1 - high) * height, width, (high - low) * height);
  }
}

const placed = (matrix: Matrix, { x, y, width, height }: Readonly<Rect>) => matrix.bound(x, y, width, height, part);

function paintTiles(painter: Painter, frame: SpriteFrame, width: number, height: number): void {
  for (let y = 0; y < height; y += frame.height) {
    for (let x = 0; x < width; x += frame.width) {
      placement.multiply(box, placement.set(1, 0, 0, 1, x, y));
      painter.picture(frame, placement, part.set(0, 0, width - x, height - y));
    }
  }
}

function paintSlices(painter: Painter, frame: SpriteFrame, width: number, height: number, visible: Rect): void {
  const margins = frame.slice ?? NO_MARGINS;
  columns.cut(frame.width, width, margins[0], margins[2]);
  rows.cut(frame.height, height, margins[1], margins[3]);
  if (frame.solid) coverSlices(painter, frame.solid, visible);
  for (let row = 0; row < 3; row++) {
    for (let column = 0; column < 3; column++) {
      if (!frame.hollow || row !== 1 || column !== 1) paintCell(painter, frame, column, row, visible);
    }
  }
}

function coverSlices(painter: Painter, { x, y, xMax, yMax }: Readonly<Rect>, visible: Rect): void {
  const left = Math.max(placeOf(columns, x), visible.x);
  const top = Math.max(placeOf(rows, y), visible.y);
  const width = Math.min(placeOf(columns, xMax), visible.xMax) - left;
  const height = Math.min(placeOf(rows, yMax), visible.yMax) - top;
  if (width > 0 && height > 0) painter.cover(placed(box, part.set(left, top, width, height)));
}

/** Where a point of the picture lies in the box. */
function placeOf(bands: Bands, point: number): number {
  const band = point < bands.from[1] ? 0 : point < bands.from[2] ? 1 : 2;
  const stretch = stretchOf(bands, band);
  return clamp(point * stretch + shiftOf(bands, band, stretch), bands.to[band], bands.to[band + 1]);
}

function paintCell(painter: Painter, frame: SpriteFrame, column: number, row: number, visible: Rect): void {
  const left = Math.max(columns.to[column], visible.x);
  const top = Math.max(rows.to[row], visible.y);
  const width = Math.min(columns.to[column + 1], visible.xMax) - left;
  const height = Math.min(rows.to[row + 1], visible.yMax) - top;
  if (width <= 0 || height <= 0) return;

  const scaleX = stretchOf(columns, column);
  const scaleY = stretchOf(rows, row);
  const shiftX = shiftOf(columns, column, scaleX);
  const shiftY = shiftOf(rows, row, scaleY);
  placement.multiply(box, placement.set(scaleX, 0, 0, scaleY, shiftX, shiftY));
  part.set((left - shiftX) / scaleX, (top - shiftY) / scaleY, width / scaleX, height / scaleY);
  painter.picture(frame, placement, part);
}

function stretchOf({ from, to }: Bands, band: number): number {
  // Margins that meet leave a hairline to stretch.
  const stretch = (to[band + 1] - to[band]) / Math.max(from[band + 1] - from[band], 0.01);
  const isBetweenMargins = band === 1 && from[1] > 0;
  return isBetweenMargins ? Math.max(stretch, LEAST_STRETCH) : stretch;
}

/** Lays the band's middle in the picture on its middle in the box. */
const shiftOf = ({ from, to }: Bands, band: number, stretch: number) =>
  (to[band] + to[band + 1] - (from[band] + from[band + 1]) * stretch) / 2;
