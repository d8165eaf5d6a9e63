import type { Matrix } from '../math/Matrix';
import { Rect } from '../math/Rect';
import { CLIP_FORM } from './shaderKinds';

/** What may be drawn on, in pixels from the top left. */
export class Clip {
  /** Nothing outside shows. */
  left = 0;
  top = 0;
  right = 0;
  bottom = 0;
  /** For the shader: the four edges, the corners' radius, and 1 if the inside is what is cut away. */
  readonly form = new Float32Array(CLIP_FORM);
  isPlainBox = true;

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

/** Clips within clips. Their rectangles meet; rounding and inversion are those of the innermost. */
export class Clips {
  private readonly root = new Clip();
  current = this.root;
  private readonly outer: Clip[] = [];
  /** All of a frame's, since its draw calls still need those that have ended. */
  private readonly made: Clip[] = [];
  private count = 0;

  reset(): void {
    this.current = this.root;
    this.outer.length = 0;
    this.count = 0;
  }

  /** The outermost clip, in whole pixels. The scissor keeps to it, so no shader has to. */
  setScissor({ x, y, xMax, yMax }: Readonly<Rect>): void {
    this.root.left = x;
    this.root.top = y;
    this.root.right = xMax;
    this.root.bottom = yMax;
  }

  /** Whether something within an upright box must be clipped pixel by pixel. */
  cuts(left: number, top: number, right: number, bottom: number): boolean {
    const { current, root } = this;
    return (
      !current.isPlainBox ||
      Math.max(left + 0.5, root.left) < current.left ||
      Math.max(top + 0.5, root.top) < current.top ||
      Math.min(right - 0.5, root.right) > current.right ||
      Math.min(bottom - 0.5, root.bottom) > current.bottom
    );
  }

  /** Whether an upright box, clipped as it would be now, fills the scissor to the last whole pixel. */
  isFilledBy(left: number, top: number, right: number, bottom: number): boolean {
    const { current, root } = this;
    return (
      current.isPlainBox &&
      Math.max(left, current.left) <= root.left + 1 &&
      Math.max(top, current.top) <= root.top + 1 &&
      Math.min(right, current.right) >= root.right - 1 &&
      Math.min(bottom, current.bottom) >= root.bottom - 1
    );
  }

  push(matrix: Matrix, area: Rect, radius: number, inverted: boolean): void {
    const outer = this.current;
    this.made[this.count] ??= new Clip();
    const clip = this.made[this.count++];
    this.outer.push(outer);
    this.current = clip;

    matrix.bound(area.x, area.y, area.width, area.height, bounds);
    const left = Math.round(inverted ? bounds.x : Math.max(bounds.x, outer.left));
    const top = Math.round(inverted ? bounds.y : Math.max(bounds.y, outer.top));
    const right = Math.max(left, Math.round(inverted ? bounds.xMax : Math.min(bounds.xMax, outer.right)));
    const bottom = Math.max(top, Math.round(inverted ? bounds.yMax : Math.min(bounds.yMax, outer.bottom)));
    const round = Math.min(radius * Math.hypot(matrix.a, matrix.b), (right - left) / 2, (bottom - top) / 2);
    const { form } = clip;
    form[0] = left;
    form[1] = top;
    form[2] = right;
    form[3] = bottom;
    form[4] = Math.floor(round);
    form[5] = inverted ? 1 : 0;
    clip.isPlainBox = form[4] === 0 && !inverted;
    clip.left = inverted ? outer.left : left;
    clip.top = inverted ? outer.top : top;
    clip.right = inverted ? outer.right : right;
    clip.bottom = inverted ? outer.bottom : bottom;
  }

  pop(): void {
    this.current = this.outer.pop() ?? this.root;
  }
}
