/*
 * Sends the patches of a texture to its source. Each call moves the texture's waiting patches into
 * a list kept here; an empty target gets that whole list, any other just the new ones.
 */
import type { Patch, Texture } from '../resources/Texture';
import { PiecemealSource, type Put } from './PiecemealSource';

/**
 * Patches that only touch do not overlap: one from 0 to 10 leaves another free to start at 10.
 */
const overlap = (a: Patch, b: Patch) =>
  a.x < b.x + b.picture.width &&
  b.x < a.x + a.picture.width &&
  a.y < b.y + b.picture.height &&
  b.y < a.y + a.picture.height;

/** A texture that began blank, with what was copied into it. */
export class Collage extends PiecemealSource {
  private patches: Patch[] = [];

  constructor(private readonly texture: Texture) {
    const { width, height } = texture;
    super({ width, height, alphaMode: 'premultiplied-alpha', autoGenerateMipmaps: true });
  }

  protected send(put: Put, isEmpty: boolean): void {
    const added = this.texture.patches.splice(0);
    for (const patch of added) this.patches = [...this.patches.filter(other => !overlap(patch, other)), patch];
    for (const { picture, x, y } of isEmpty ? this.patches : added) {
      const { pixels, width } = picture;
      // ImageData takes only clamped bytes, so this views the same memory without copying and
      // derives the height from length and width.
      if (pixels instanceof Uint8Array) put(new ImageData(new Uint8ClampedArray(pixels.buffer), width), x, y);
      else if (pixels) put(pixels, x, y);
    }
  }
}
