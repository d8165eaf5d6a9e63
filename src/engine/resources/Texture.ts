import type { Picture } from '../world';

/** Pixels that were copied into a texture at run time. */
export interface Patch {
  picture: Picture;
  x: number;
  y: number;
}

let textureCount = 0;

/** A page of pixels. The display makes its own copy when it first draws it. */
export class Texture {
  readonly id = ++textureCount;
  /** What the display has yet to copy in. */
  readonly patches: Patch[] = [];
  /** Set by the display, to free its copy. */
  onDestroy: (() => void) | null = null;

  constructor(readonly picture: Picture) {}

  static blank(width: number, height: number): Texture {
    return new Texture({ width, height });
  }

  get width(): number {
    return this.picture.width;
  }

  get height(): number {
    return this.picture.height;
  }

  /** Copies a loaded texture into a blank one, with its upper left corner at x, y. */
  drawTextureAt(source: Texture, x: number, y: number): void {
    if (source.picture.pixels) this.patches.push({ picture: source.picture, x, y });
  }

  /** Frees the graphics memory. Whatever still shows the texture brings it back. */
  destroy(): void {
    this.onDestroy?.();
    this.onDestroy = null;
  }
}
