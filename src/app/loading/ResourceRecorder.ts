import { Asset, type AssetKind, AudioClip, BytesAsset, JsonAsset, Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';

/** A line of the resource log: a path, or the name of a scene, and the number of its kind. */
export interface LoggedResource {
  url: string;
  type: number;
}

export const SCENE_TYPE = 15;
export const SCENE_FOLDER = 'scene/';
const OPEN_FLAG = 'b_record_res';

/** The log's numbers for the kinds that this engine tells apart. Any other number loads as a plain asset. */
const KINDS = new Map<number, AssetKind>([
  [0, AudioClip],
  [1, Asset],
  [2, JsonAsset],
  [3, SpriteFrame],
  [6, Prefab],
  [7, BytesAsset],
  [8, SkeletonData],
]);

/** Notes what a run of the game loads, in the order of first use. */
export class ResourceRecorder {
  readonly resList: LoggedResource[] = [];
  private readonly urlSet = new Set<string>();

  /** With `recordsEachKind`, a path that loads as two kinds is noted twice. */
  constructor(private readonly recordsEachKind: boolean) {}

  /** The flag outlasts a reload, so that a run can be recorded from its start. */
  isOpen(): boolean {
    return world.storage.getItem(OPEN_FLAG) !== null;
  }

  open(): void {
    world.storage.setItem(OPEN_FLAG, '1');
  }

  close(): void {
    world.storage.removeItem(OPEN_FLAG);
  }

  start(): void {
    resources.events.on('request', this.onRequest, this);
  }

  stop(): void {
    resources.events.off('request', this.onRequest, this);
  }

  getResTypeEnum(kind: AssetKind): number | undefined {
    return [...KINDS.keys()].find(type => KINDS.get(type) === kind);
  }

  getResType(type: number): AssetKind {
    return KINDS.get(type) ?? Asset;
  }

  recordRes(url: string, type: number): void {
    const key = this.recordsEachKind ? `${type}:${url}` : url;
    if (this.urlSet.has(key)) return;
    this.urlSet.add(key);
    this.resList.push({ url, type });
  }

  private onRequest(path: string, kind: AssetKind): void {
    const type = this.getResTypeEnum(kind);
    if (path.startsWith(SCENE_FOLDER)) this.recordRes(path.slice(SCENE_FOLDER.length), SCENE_TYPE);
    // Sounds, whose number is 0, are never preloaded.
    else if (type) this.recordRes(path, type);
    else log.warn('未知资源类型:', kind.name);
  }
}
