import type { Sprite } from '@/engine/draw/Sprite';
import type { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import { type Asset, type AssetKind, Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import type { Texture } from '@/engine/resources/Texture';
import type { Skeleton } from '@/engine/skeleton/Skeleton';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { type Done, world } from '@/engine/world';
import { log } from '@/foundation/log';

// Every loader calls back, also after a failure and when what it should fill was destroyed meanwhile.

const SPRITE_FRAME_SUFFIX = '/spriteFrame';

/** The address that was last asked for on each sprite and skeleton, so that a slow earlier load can't overwrite it. */
const wantedUrls = new WeakMap<Sprite | Skeleton, string>();

export function spriteFramePath(url: string): string {
  return url.endsWith(SPRITE_FRAME_SUFFIX) ? url : url + SPRITE_FRAME_SUFFIX;
}

/** Answers at once when the resource is loaded already. */
export function loadRes<Kind extends Asset>(url: string, kind: AssetKind<Kind>, done: Done<Kind>): void {
  const loaded = resources.get(url, kind);
  if (loaded) {
    done(null, loaded);
    return;
  }
  resources.load(url, kind, (error, asset) => {
    if (error) log.log('loadRes error:', error);
    done(error, asset);
  });
}

/** Answers a new copy of the prefab, without a parent. */
export function loadPrefab(url: string, done: (node: Node | null) => void): void {
  resources.load(url, Prefab, (error, prefab) => {
    if (error) log.log('loadPrefab error:', error);
    done(prefab && instantiate(prefab));
  });
}

export function loadTexture(url: string, done: (texture: Texture | null) => void): void {
  resources.load(url, SpriteFrame, (error, frame) => {
    if (error) log.log('loadTexture error:', error);
    done(frame?.texture ?? null);
  });
}

/** A loaded texture as the data address of a PNG of that size. Null where nothing is drawn, and for a blank one. */
export function toB64CustomSize({ picture }: Texture, width: number, height: number): string | null {
  return (picture.pixels && world.page?.toDataUrl(picture, width, height)) ?? null;
}

/** Shows a picture at its own size. */
export function loadSpriteFrame(sprite: Sprite, url: string, done?: () => void): void {
  showFrame(sprite, url, done, frame => sprite.node.setContentSize(frame.width, frame.height));
}

/** Shows a picture at the node's height, in its own proportions. */
export function loadSpriteFrameKeepHeight(sprite: Sprite, url: string, done?: () => void): void {
  showFrame(sprite, url, done, frame => {
    sprite.node.width = frame.width * (sprite.node.height / frame.height);
  });
}

/** Shows a picture at the node's size. */
export function loadSpriteFrameKeepSize(sprite: Sprite, url: string, done?: () => void): void {
  showFrame(sprite, url, done);
}

/** Shows a figure in its last skin, idling or else in its first animation. */
export function loadSkeleton(skeleton: Skeleton, url: string, done?: (skeleton: Skeleton) => void): void {
  wantedUrls.set(skeleton, url);
  resources.load(url, SkeletonData, (error, data) => {
    if (error) log.warn(error);
    if (data && stillWants(skeleton, url)) showFigure(skeleton, data);
    done?.(skeleton);
  });
}

function showFigure(skeleton: Skeleton, data: SkeletonData): void {
  const skin = data.skins.at(-1);
  const animation = data.animations.find(({ name }) => name === 'idle') ?? data.animations.at(0);
  skeleton.skeletonData = data;
  if (skin) skeleton.setSkin(skin);
  if (animation) skeleton.animation = animation.name;
}

function showFrame(sprite: Sprite, url: string, done?: () => void, resize?: (frame: SpriteFrame) => void): void {
  wantedUrls.set(sprite, url);
  resources.load(spriteFramePath(url), SpriteFrame, (error, frame) => {
    if (error) log.warn(error.message);
    if (frame && stillWants(sprite, url)) {
      sprite.spriteFrame = frame;
      resize?.(frame);
    }
    done?.();
  });
}

function stillWants(target: Sprite | Skeleton, url: string): boolean {
  return target.isValid && wantedUrls.get(target) === url;
}
