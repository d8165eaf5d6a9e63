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

  reset(width: number, height: number): void {
    this.depth = 0;
    this.current = this.stack[0];
    this.current.right = width;
    this.current.bottom = height;
    this.current.high = pair(width, height);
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
