import type { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import { clamp } from '../math/scalar';

/** Clips reach this far beyond the screen, so that round corners out there stay out there. */
const REACH = 8000;

const pair = (low: number, high: number) => (low & 0xffff) | (high << 16);

/** What may be drawn on, in pixels from the top left, and the same packed for the shader. */
export class Clip {
  /** Nothing outside shows. */
  left = 0;
  top = 0;
  right = 0;
  bottom = 0;
  low = 0;
  high = 0;
  shape = 0;

  /** Whether an upright box lies wholly inside. */
  holds(left: number, top: number, right: number, bottom: number): boolean {
    return left >= this.left && right <= this.right && top >= this.top && bottom <= this.bottom;
  }

  /** Whether an upright box lies wholly outside. */
  hides(left: number, top: number, right: number, bottom: number): boolean {
    return right <= this.left || left >= this.right || bottom <= this.top || top >= this.bottom;
  }
}

const bounds = new Rect();
const toPixel = (value: number) => clamp(Math.round(value), -REACH, REACH);

/** Clips within clips. Their rectangles meet; rounding and inversion are those of the innermost. */
export class Clips {
  current = new Clip();
  private readonly stack = [this.current];
  private depth = 0;

  reset(): void {
    this.depth = 0;
    this.current = this.stack[0];
  }

  /** The outermost clip, in whole pixels. The scissor keeps to it, so no shader has to. */
  setScissor({ x, y, xMax, yMax }: Readonly<Rect>): void {
    const [root] = this.stack;
    root.left = x;
    root.top = y;
    root.right = xMax;
    root.bottom = yMax;
    root.low = pair(x, y);
    root.high = pair(xMax, yMax);
  }

  /** Whether something within an upright box must be clipped pixel by pixel. */
  cuts(left: number, top: number, right: number, bottom: number): boolean {
    const { current } = this;
    const root = this.stack[0];
    return (
      current.shape !== 0 ||
      Math.max(left + 0.5, root.left) < current.left ||
      Math.max(top + 0.5, root.top) < current.top ||
      Math.min(right - 0.5, root.right) > current.right ||
      Math.min(bottom - 0.5, root.bottom) > current.bottom
    );
  }

  /** Whether an upright box, clipped as it would be now, fills the scissor to the last whole pixel. */
  isFilledBy(left: number, top: number, right: number, bottom: number): boolean {
    const { current } = this;
    const root = this.stack[0];
    return (
      current.shape === 0 &&
      Math.max(left, current.left) <= root.left + 1 &&
      Math.max(top, current.top) <= root.top + 1 &&
      Math.min(right, current.right) >= root.right - 1 &&
      Math.min(bottom, current.bottom) >= root.bottom - 1
    );
  }

  push(matrix: Matrix, area: Rect, radius: number, inverted: boolean): void {
    const outer = this.current;
    this.stack[++this.depth] ??= new Clip();
    const clip = this.stack[this.depth];
    this.current = clip;

    matrix.bound(area.x, area.y, area.width, area.height, bounds);
    const left = toPixel(inverted ? bounds.x : Math.max(bounds.x, outer.left));
    const top = toPixel(inverted ? bounds.y : Math.max(bounds.y, outer.top));
    const right = Math.max(left, toPixel(inverted ? bounds.xMax : Math.min(bounds.xMax, outer.right)));
    const bottom = Math.max(top, toPixel(inverted ? bounds.yMax : Math.min(bounds.yMax, outer.bottom)));
    const round = Math.min(radius * Math.hypot(matrix.a, matrix.b), (right - left) / 2, (bottom - top) / 2);
    clip.low = pair(left, top);
    clip.high = pair(right, bottom);
    clip.shape = Math.floor(round) * 2 + (inverted ? 1 : 0);
    clip.left = inverted ? outer.left : left;
    clip.top = inverted ? outer.top : top;
    clip.right = inverted ? outer.right : right;
    clip.bottom = inverted ? outer.bottom : bottom;
  }

  pop(): void {
    this.current = this.stack[--this.depth];
  }
}
