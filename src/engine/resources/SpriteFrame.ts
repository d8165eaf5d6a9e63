import { Rect } from '../math/Rect';
import { Asset } from './assets';
import type { SpriteEntry } from './manifest';
import type { Texture } from './Texture';

type Layout = Omit<SpriteEntry, 'kind' | 'file'>;

/** A picture on a texture. Lengths are drawing units from its upper left, except `rect`. */
export class SpriteFrame extends Asset {
  /** Where it lies on the texture, in pixels. */
  readonly rect: Rect;
  /** The same in parts of the texture's width and height. */
  readonly spot = new Rect();
  /** Of the whole drawing, empty edges included. */
  readonly width: number;
  readonly height: number;
  /** The part of the drawing that `rect` holds. */
  readonly content: Readonly<Rect>;
  readonly origin: Layout['origin'];
  readonly slice: Layout['slice'];
  readonly hollow: boolean;
  /** The part that hides what lies behind it. */
  readonly solid: Readonly<Rect> | null;
  /** Its own place, while it is redirected. */
  original: { texture: Texture; x: number; y: number } | null = null;

  constructor(
    path: string,
    public texture: Texture,
    { frame, density, size, trim = [0, 0], origin, slice, hollow, solid }: Layout,
  ) {
    super(path);
    this.rect = new Rect(...frame);
    [this.width, this.height] = size;
    this.content = new Rect(...trim, frame[2] / density, frame[3] / density);
    this.origin = origin;
    this.slice = slice;
    this.hollow = hollow ?? false;
    this.solid = solid ? new Rect(...solid) : null;
    this.moveTo(texture, frame[0], frame[1]);
  }

  static ofTexture(texture: Texture, path = ''): SpriteFrame {
    const { width, height } = texture;
    return new SpriteFrame(path, texture, { frame: [0, 0, width, height], density: 1, size: [width, height] });
  }

  /** From drawing units to parts of the texture. */
  spotX(x: number): number {
    return this.spot.x + ((x - this.content.x) / this.content.width) * this.spot.width;
  }

  spotY(y: number): number {
    return this.spot.y + ((y - this.content.y) / this.content.height) * this.spot.height;
  }

  /** Draws from a copy of its pixels on another texture. */
  redirect(texture: Texture, x: number, y: number): void {
    this.original ??= { texture: this.texture, x: this.rect.x, y: this.rect.y };
    this.moveTo(texture, x, y);
  }

  restore(): void {
    if (this.original) this.moveTo(this.original.texture, this.original.x, this.original.y);
    this.original = null;
  }

  private moveTo(texture: Texture, x: number, y: number): void {
    this.texture = texture;
    this.rect.x = x;
    this.rect.y = y;
    const { width, height } = texture;
    this.spot.set(x / width, y / height, this.rect.width / width, this.rect.height / height);
  }
}
