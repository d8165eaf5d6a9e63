import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { resourcePathOf } from '../address';

/** Finds the inline pictures of one rich text, and loads those that are not there yet. */
export class GRichTextImageAtlas {
  /** Those on their way, and those that failed: every layout of the text would ask for them anew. */
  private readonly awaited = new Set<string>();

  constructor(private readonly onArrived: () => void) {}

  /** By package address or resource path. Null until the picture has arrived. */
  getSpriteFrame(name: string): SpriteFrame | null {
    const path = resourcePathOf(name);
    const frame = resources.get(path, SpriteFrame);
    if (frame || this.awaited.has(path)) return frame;

    this.awaited.add(path);
    resources.load(path, SpriteFrame, error => {
      if (error) return;
      this.awaited.delete(path);
      this.onArrived();
    });
    return null;
  }
}
