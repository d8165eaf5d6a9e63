import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { resourcePathOf } from '../address';

/** Finds the inline pictures of rich texts among those that are loaded. */
export class GRichTextImageAtlas {
  /** By package address or resource path. */
  static getSpriteFrame(name: string): SpriteFrame | null {
    return resources.get(resourcePathOf(name), SpriteFrame);
  }
}
