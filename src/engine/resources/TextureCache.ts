import type { Done } from '../world';
import { LoadCache } from './LoadCache';
import type { Texture } from './Texture';

/** The loaded textures by file. A released one stays for its next use, until others need the room. */
export class TextureCache extends LoadCache<Texture> {
  /** What all may take together while some of them wait. The largest screens need as much by themselves. */
  roomBytes = 80e6;
  /** The last released is the last. */
  private readonly spare = new Map<string, Texture>();

  get bytes(): number {
    const textures = [...this.values.values(), ...this.spare.values()];
    return textures.reduce((bytes, { width, height }) => bytes + 4 * width * height, 0);
  }

  override load(file: string, done: Done<Texture>): void {
    const texture = this.spare.get(file);
    if (texture) this.values.set(file, texture);
    this.spare.delete(file);
    super.load(file, (error, loaded) => {
      this.makeRoom();
      done(error, loaded);
    });
  }

  override delete(file: string): void {
    const texture = this.values.get(file);
    super.delete(file);
    if (texture) this.spare.set(file, texture);
    this.makeRoom();
  }

  override clear(): void {
    for (const texture of [...this.values.values(), ...this.spare.values()]) texture.destroy();
    this.spare.clear();
    super.clear();
  }

  private makeRoom(): void {
    for (const [file, texture] of this.spare) {
      if (this.bytes <= this.roomBytes) return;
      texture.destroy();
      this.spare.delete(file);
    }
  }
}
