import { Asset } from '../resources/assets';
import { type EffectFile, effectPicturePath, skeletonPicturePath } from '../resources/manifest';
import type { SpriteFrame } from '../resources/SpriteFrame';
import { EffectLayer } from './EffectLayer';
import type { EffectJson, FigureJson, PictureJson, TimedEvent } from './formats';
import { Rig } from './Rig';

type FrameFinder = (path: string) => SpriteFrame | null;

/** The pictures of one slot, by name. */
export type SlotPictures = ReadonlyMap<string, Attachment>;
export type Skin = ReadonlyMap<string, SlotPictures>;

/** A picture for a slot. It fits every figure that has the same bones. */
export class Attachment {
  readonly file: string;
  readonly pivotX: number;
  readonly pivotY: number;
  private found: SpriteFrame | null = null;

  constructor(
    readonly name: string,
    picture: PictureJson,
    /** All pictures of the slot that it comes from. */
    readonly siblings: SlotPictures,
    private readonly frameOf: FrameFinder,
  ) {
    [this.file, this.pivotX, this.pivotY] = picture;
  }

  get frame(): SpriteFrame | null {
    this.found ??= this.frameOf(skeletonPicturePath(this.file));
    return this.found;
  }
}

export interface AnimationInfo {
  name: string;
  /** Seconds. */
  duration: number;
  /** Where it was made to repeat from; null for one made to play once. */
  loopStart: number | null;
  events: TimedEvent[];
}

function picturesOf(json: Record<string, PictureJson>, frameOf: FrameFinder): SlotPictures {
  const pictures = new Map<string, Attachment>();
  for (const [name, picture] of Object.entries(json))
    pictures.set(name, new Attachment(name, picture, pictures, frameOf));
  return pictures;
}

/** What a `Skeleton` plays: a figure with its skins and animations, an outfit, or a file of effects. */
export class SkeletonData extends Asset {
  readonly animations: AnimationInfo[] = [];
  /** Null for effects. */
  rig: Rig | null = null;
  /** Width and height of a figure as it was drawn. */
  size: [number, number] = [0, 0];
  private readonly skinsByName = new Map<string, Skin>();
  private readonly effectLayers = new Map<string, EffectLayer[]>();
  private makeLayers: (effect: string) => EffectLayer[] = () => [];

  static ofFigure(path: string, json: FigureJson, frameOf: FrameFinder): SkeletonData {
    const data = new SkeletonData(path);
    data.rig = new Rig(json);
    data.size = json.size ?? data.size;
    for (const [name, { time, loop, events = [] }] of Object.entries(json.animations ?? {})) {
      data.animations.push({ name, duration: time, loopStart: loop ? 0 : null, events });
    }
    for (const [name, slots] of Object.entries(json.skins)) {
      const skin = new Map(Object.entries(slots).map(([slot, pictures]) => [slot, picturesOf(pictures, frameOf)]));
      data.skinsByName.set(name, skin);
    }
    return data;
  }

  static ofEffects(path: string, { effects, pictures }: EffectFile<EffectJson>, frameOf: FrameFinder): SkeletonData {
    const data = new SkeletonData(path);
    for (const [name, { time, loop = null, events = [] }] of Object.entries(effects)) {
      data.animations.push({ name, duration: time, loopStart: loop, events });
    }
    data.makeLayers = name =>
      effects[name].layers.map((layer, index) => {
        const [pivotX, pivotY, , , count] = pictures[layer.picture];
        const frames = Array.from({ length: count }, (_, frame) => frameOf(effectPicturePath(layer.picture, frame)));
        return new EffectLayer(layer, { pivotX, pivotY, frames }, effects[name], index);
      });
    return data;
  }

  /** Their names. A figure starts in the last. */
  get skins(): string[] {
    return [...this.skinsByName.keys()];
  }

  findSkin(name = this.skins.at(-1) ?? ''): Skin | null {
    return this.skinsByName.get(name) ?? null;
  }

  findAnimation(name: string): AnimationInfo | null {
    return this.animations.find(animation => animation.name === name) ?? null;
  }

  /** 0 for an animation that is not there. */
  durationOf(name: string): number {
    return this.findAnimation(name)?.duration ?? 0;
  }

  /** From the last skin, unless another is named. */
  getAttachment(slot: string, name = slot, skin?: string): Attachment | null {
    return this.findSkin(skin)?.get(slot)?.get(name) ?? null;
  }

  /** Worked out when the effect is first drawn. */
  layersOf(effect: string): EffectLayer[] {
    let layers = this.effectLayers.get(effect);
    if (!layers) {
      layers = this.makeLayers(effect);
      this.effectLayers.set(effect, layers);
    }
    return layers;
  }
}
