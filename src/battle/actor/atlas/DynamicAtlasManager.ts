import { Sprite } from '@/engine/draw/Sprite';
import type { Node } from '@/engine/Node';
import type { SpriteFrame } from '@/engine/resources/SpriteFrame';
import type { Texture } from '@/engine/resources/Texture';
import { log } from '@/foundation/log';
import { DynamicAtlas } from './DynamicAtlas';

/** Moves the pictures of small textures into one atlas while battle sprites show them, so that those draw together. */
export class DynamicAtlasManager {
  static readonly insBg = new DynamicAtlasManager('背景', false);
  static readonly insGame = new DynamicAtlasManager('游戏', true);

  textureSize = 2048;
  /** Of the whole source texture, not of the frame on it. */
  maxFrameSize = 256;

  private isEnabled = true;
  private atlas: DynamicAtlas | undefined;
  /** The packed frames, each with the texture that it was cut from. */
  private readonly sources = new Map<SpriteFrame, Texture>();
  /** The packed frame with which each sprite was last seen. */
  private readonly shown = new Map<Sprite, SpriteFrame>();

  constructor(
    readonly name: string,
    /** Before every insertion, give back the space of what is no longer shown. */
    public bAutoRelease: boolean,
  ) {}

  get enabled(): boolean {
    return this.isEnabled;
  }

  set enabled(value: boolean) {
    if (value !== this.isEnabled) this.reset();
    this.isEnabled = value;
  }

  /** From now on, packs each picture that a sprite at or below the node shows, just before it is first drawn. */
  watchSprites(node: Node): void {
    for (const sprite of node.getComponentsInChildren(Sprite)) {
      let offered: SpriteFrame | null = null;
      sprite.beforeDraw = () => {
        if (sprite.spriteFrame === offered) return;

        offered = sprite.spriteFrame;
        this.packToDynamicAtlas(sprite, offered);
      };
    }
  }

  packToDynamicAtlas(sprite: Sprite, frame: SpriteFrame | null): void {
    if (!this.isEnabled || !frame) return;
    if (!frame.original && this.isSmall(frame.texture)) this.insert(frame);
    if (this.sources.has(frame)) this.shown.set(sprite, frame);
    else this.shown.delete(sprite);
  }

  /** Gives every frame its own texture back. */
  reset(): void {
    for (const frame of this.sources.keys()) frame.restore();
    this.sources.clear();
    this.shown.clear();
    this.atlas?.destroy();
    this.atlas = undefined;
  }

  private isSmall({ width, height }: Texture): boolean {
    return Math.min(width, height) > 0 && Math.max(width, height) <= this.maxFrameSize;
  }

  private insert(frame: SpriteFrame): void {
    if (this.bAutoRelease) this.autoReleaseAtlas();
    this.atlas ??= new DynamicAtlas(this.textureSize, this.textureSize);
    const place = this.atlas.insertSpriteFrame(frame);
    if (!place) {
      log.error('Error packToDynamicAtlas Failed!!!');
      return;
    }

    this.sources.set(frame, frame.texture);
    frame.redirect(place.texture, place.x, place.y);
  }

  private autoReleaseAtlas(): void {
    for (const sprite of this.shown.keys()) {
      if (!sprite.node.activeInHierarchy) this.shown.delete(sprite);
    }
    const inUse = new Set(this.shown.values());
    for (const [frame, texture] of this.sources) {
      if (inUse.has(frame)) continue;

      frame.restore();
      this.sources.delete(frame);
      if (![...this.sources.values()].includes(texture)) this.atlas?.deleteInnerTexture(texture);
    }
  }
}
