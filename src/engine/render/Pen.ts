import type { TextureSource } from 'pixi.js';
import type { Fade } from '../draw/Painter';
import { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import { clamp } from '../math/scalar';
import type { SpriteFrame } from '../resources/SpriteFrame';
import type { Batches } from './Batches';
import type { Clips } from './Clips';
import { Outline } from './Outline';
import type { Figure } from './uploads';

/** A smooth edge fades from half a pixel inside to half a pixel outside. */
const SOFT = 0.5;

/** So far inside its edge, a solid area lets something through when it is drawn smaller than it was made. */
const BLUR = 2;
const TINY = 1e-6;

const outline = new Outline();
/** Of the quad at hand: from the corners of a unit square to its own. */
const sides = new Matrix();
const cutSpot = new Rect();
const solidBox = new Rect();

const faded = (color: number, share: number) => (color & 0xffffff) | (((color >>> 24) * share) << 24);

/** Makes the vertices of quads and outlines, leaving out what cannot be seen. Each `matrix` leads to the screen. */
export class Pen {
  constructor(
    private readonly batches: Batches,
    private readonly clips: Clips,
  ) {}

  /** Shows a spot of the texture, in parts of 1, in an area that `placement` leads into the space of `matrix`. */
  quad(texture: TextureSource, matrix: Matrix, placement: Matrix, area: Readonly<Rect>, spot: Readonly<Rect>): void {
    const { a, b, c, d } = matrix;
    const { x, y, width, height } = area;
    const placedX = placement.a * x + placement.c * y + placement.tx;
    const placedY = placement.b * x + placement.d * y + placement.ty;
    const acrossX = (a * placement.a + c * placement.b) * width;
    const acrossY = (b * placement.a + d * placement.b) * width;
    const downX = (a * placement.c + c * placement.d) * height;
    const downY = (b * placement.c + d * placement.d) * height;
    const cornerX = a * placedX + c * placedY + matrix.tx;
    const cornerY = b * placedX + d * placedY + matrix.ty;
    sides.set(acrossX, acrossY, downX, downY, cornerX, cornerY);
    const left = cornerX + Math.min(0, acrossX) + Math.min(0, downX);
    const top = cornerY + Math.min(0, acrossY) + Math.min(0, downY);
    const right = left + Math.abs(acrossX) + Math.abs(downX);
    const bottom = top + Math.abs(acrossY) + Math.abs(downY);

    const clip = this.clips.current;
    if (clip.holds(left, top, right, bottom)) this.batches.quad(texture, sides, spot, clip.isPlainBox ? null : clip);
    else if (clip.hides(left, top, right, bottom)) return;
    else if (acrossY === 0 && downX === 0) this.cutQuad(texture, spot);
    else this.batches.quad(texture, sides, spot, this.clips.cuts(left, top, right, bottom) ? clip : null);
  }

  /** Tells that the next piece hides all behind an area, unless that is turned. */
  cover(matrix: Matrix, { x, y, width, height }: Readonly<Rect>): void {
    if (Math.abs(matrix.b) + Math.abs(matrix.c) < TINY) this.coverBox(matrix.bound(x, y, width, height, solidBox));
  }

  private coverBox(box: Readonly<Rect>): void {
    const { isPlainBox, left, top, right, bottom } = this.clips.current;
    if (!isPlainBox) return;
    this.batches.cover(
      Math.max(box.x + BLUR, left),
      Math.max(box.y + BLUR, top),
      Math.min(box.xMax - BLUR, right),
      Math.min(box.yMax - BLUR, bottom),
    );
  }

  triangles(
    texture: TextureSource,
    frame: SpriteFrame,
    matrix: Matrix,
    positions: ArrayLike<number>,
    spots: ArrayLike<number>,
    indices: number[],
  ): void {
    const { batches } = this;
    outline.trace(positions, positions.length / 2, matrix);
    const { points } = outline;
    if (!this.begin(texture, (outline.bounds.width * outline.bounds.height) / 2, 0)) return;
    for (let index = 0; index < positions.length; index += 2) {
      const u = clamp(frame.spotX(spots[index]), 0, 1);
      const v = clamp(frame.spotY(spots[index + 1]), 0, 1);
      batches.vertex(points[index], points[index + 1], u, v);
    }
    this.connect(indices);
  }

  fan(
    texture: TextureSource,
    frame: SpriteFrame,
    matrix: Matrix,
    positions: ArrayLike<number>,
    spots: ArrayLike<number>,
    count: number,
  ): void {
    outline.trace(positions, count, matrix);
    if (!this.begin(texture, outline.area, 0)) return;
    outline.findWays(true, true);
    for (let ring = 0; ring < 2; ring++) {
      for (let corner = 0; corner < count; corner++) {
        const u = frame.spotX(spots[2 * corner]);
        const v = frame.spotY(spots[2 * corner + 1]);
        this.corner(corner, ring === 0 ? -SOFT : SOFT, 1 - ring, u, v);
      }
    }
    for (let corner = 2; corner < count; corner++) this.batches.triangle(0, corner - 1, corner);
    this.joinRings(2, true);
  }

  fill(matrix: Matrix, { points, inside }: Figure, fadesTo?: Fade): void {
    outline.trace(points, points.length / 2, matrix);
    if (!fadesTo && this.isSolidBox()) {
      const { x, y, xMax, yMax } = outline.bounds;
      if (this.clips.isFilledBy(x, y, xMax, yMax)) this.batches.clear();
      else this.coverBox(outline.bounds);
    }
    if (outline.area === 0 || !this.begin(null, outline.area, 0)) return;
    outline.findWays(true, true);
    const { y: top, height } = outline.bounds;
    for (let corner = 0; corner < outline.count; corner++) {
      const depth = (outline.points[2 * corner + 1] - top) / height;
      this.corner(corner, -SOFT, !fadesTo ? 1 : fadesTo === 'top' ? depth : 1 - depth, 0, 0);
    }
    this.ring(SOFT, 0);
    this.connect(inside);
    this.joinRings(2, true);
  }

  stroke(matrix: Matrix, points: number[], lineWidth: number, closed: boolean): void {
    const half = (lineWidth / 2) * Math.sqrt(Math.abs(matrix.a * matrix.d - matrix.b * matrix.c));
    outline.trace(points, points.length / 2, matrix);
    const { width, height } = outline.bounds;
    if (outline.count < 2 || !this.begin(null, 4 * half * (width + height), half)) return;
    outline.findWays(closed, false);
    // A line that is thinner than a pixel grows pale instead.
    const core = Math.abs(half - SOFT);
    const strength = Math.min(1, half / SOFT);
    this.ring(-half - SOFT, 0);
    this.ring(-core, strength);
    this.ring(core, strength);
    this.ring(half + SOFT, 0);
    this.joinRings(4, closed);
  }

  /** An upright quad that is cut to its clip here fills no pixel in vain and needs no shader that clips. */
  private cutQuad(texture: TextureSource, spot: Readonly<Rect>): void {
    const { a: width, d: height, tx: x, ty: y } = sides;
    const clip = this.clips.current;
    const left = clamp(x, clip.left, clip.right);
    const top = clamp(y, clip.top, clip.bottom);
    const across = clamp(x + width, clip.left, clip.right) - left;
    const down = clamp(y + height, clip.top, clip.bottom) - top;
    if (across === 0 || down === 0) return;

    const spotAcross = spot.width / width;
    const spotDown = spot.height / height;
    cutSpot.x = spot.x + (left - x) * spotAcross;
    cutSpot.y = spot.y + (top - y) * spotDown;
    cutSpot.width = across * spotAcross;
    cutSpot.height = down * spotDown;
    this.batches.quad(texture, sides.set(across, 0, 0, down, left, top), cutSpot, clip.isPlainBox ? null : clip);
  }

  /** Begins a piece within `reach` of the traced outline, unless it is hidden. */
  private begin(texture: TextureSource | null, pixels: number, reach: number): boolean {
    const { x, y, xMax, yMax } = outline.bounds;
    const clip = this.clips.current;
    if (clip.hides(x - reach, y - reach, xMax + reach, yMax + reach)) return false;
    const isCut = this.clips.cuts(x - reach, y - reach, xMax + reach, yMax + reach);
    this.batches.begin(texture, pixels, isCut ? clip : null);
    return true;
  }

  /** Whether the traced outline is an opaque box, as the ground of a screen is. */
  private isSolidBox(): boolean {
    const { width, height } = outline.bounds;
    return this.batches.isOpaque && outline.area > width * height - 1;
  }

  /** Goes round the outline, so many pixels outside it. */
  private ring(distance: number, alpha: number): void {
    for (let corner = 0; corner < outline.count; corner++) this.corner(corner, distance, alpha, 0, 0);
  }

  private corner(corner: number, distance: number, alpha: number, u: number, v: number): void {
    const { points, ways } = outline;
    const x = points[2 * corner] + ways[2 * corner] * distance;
    const y = points[2 * corner + 1] + ways[2 * corner + 1] * distance;
    this.batches.vertex(x, y, u, v, faded(this.batches.color, alpha));
  }

  private joinRings(rings: number, closed: boolean): void {
    const { count } = outline;
    for (let first = 0; first < (rings - 1) * count; first += count) {
      for (let corner = 0; corner < (closed ? count : count - 1); corner++) {
        const next = (corner + 1) % count;
        this.batches.triangle(first + corner, first + next, first + count + next);
        this.batches.triangle(first + corner, first + count + next, first + count + corner);
      }
    }
  }

  private connect(indices: number[]): void {
    for (let at = 0; at < indices.length; at += 3) this.batches.triangle(indices[at], indices[at + 1], indices[at + 2]);
  }
}
