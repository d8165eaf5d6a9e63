import {
  type ACTOR_CATEGORY,
  ACTOR_CATEGORY_LAYER,
  type ACTOR_TYPE,
  CAN_PACKABLE_LAYERS,
  GAME_LAYER,
} from '@/config/Const';
import { type ActorResData, prefabResData } from '@/config/maps/ActorResData';
import type { Node } from '@/engine/Node';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import type { ActorResNode } from './ActorResNode';
import { AnimatedActor } from './AnimatedActor';
import { DynamicAtlasManager } from './atlas/DynamicAtlasManager';
import { Database } from './Database';
import type { Point } from './Point';
import type { Behavior } from './perform/Behavior';
import type { QuadTreeActors } from './space/QuadTreeActors';

/** A hidden actor is updated in one of this many frames. */
export const LAZY_FRAME_AMOUNT = 20;
const NEVER = -1;
/** With more digits behind the time, ids would no longer be exact numbers. */
const IDS_PER_MILLISECOND = 1000;

/**
 * Anything on a battle map. Its creator sets `controller` and `layer` and calls `init`; the battle then calls
 * `tryLoadRes` and `tryUpdate` every frame, and sets `active` while the camera may see it.
 */
export abstract class Actor extends AnimatedActor {
  private static last_base_uuid = 0;
  private static uuid_index = 0;

  uuid: number;
  /** Which of the battle's quad trees culls the actor. Set in `loadBaseData`. */
  type: ACTOR_TYPE = 'DYNAMIC';
  layer: GAME_LAYER | undefined;
  quadTreeNode: QuadTreeActors | undefined;
  actorResData: ActorResData;
  /** The cutscene command that the actor is carrying out. */
  executingBehavior: Behavior | undefined;
  /** Its sprites are packed into a dynamic atlas. */
  bPackable = false;
  /** It gets its lazy updates wherever it is. */
  bGlobalUpdate = false;
  bLoadingRes = false;
  zIndexScale = 2;
  lastUpdateTime = NEVER;
  _bDestoryed = false;

  constructor(
    public name: string,
    public category: ACTOR_CATEGORY,
    public id: string,
    readonly parent: Node,
    uuid = 0,
  ) {
    super();
    this.uuid = uuid || Actor.newUUID();
    this.actorResData = prefabResData(name, '');
  }

  /** The digits of the time, then those of a counter. The time that it uses never goes back, and runs ahead in a rush. */
  static newUUID(): number {
    const now = Math.floor(world.clock.now());
    Actor.uuid_index += 1;
    if (now > Actor.last_base_uuid || Actor.uuid_index === IDS_PER_MILLISECOND) {
      Actor.last_base_uuid = Math.max(now, Actor.last_base_uuid + 1);
      Actor.uuid_index = 0;
    }
    return Number(`${Actor.last_base_uuid}${Actor.uuid_index}`);
  }

  static resetUUID(): void {
    Actor.last_base_uuid = 0;
  }

  /** Sets `type` and reads the actor's configuration. */
  abstract loadBaseData(): void;
  /** Sets `root`, if the actor thinks at all. */
  abstract createAITree(): void;
  /** Makes the display node, registers what binds to its content, and hands it to `setResNode`. */
  abstract loadRes(): void;

  get lazyIndex(): number {
    return this.uuid % LAZY_FRAME_AMOUNT;
  }

  get bCallerValid(): boolean {
    return !this._bDestoryed && (this.displayNode?.isValid ?? true);
  }

  get eathOtherTag(): string {
    return `${this.category}-${this.id}-${this.uuid}`;
  }

  /** Pixels a second. */
  get moveSpeed(): number {
    return 100;
  }

  override init(): void {
    this.database = new Database();
    this.loadBaseData();
    this.createAITree();
    this.initDatabase();
    if (this.layer === undefined) log.error(this.name, this.id, '没有layer');
    this.bPackable = this.layer !== undefined && CAN_PACKABLE_LAYERS.includes(this.layer);
  }

  tryLoadRes(): void {
    if (this.bLoadingRes) return;

    this.bLoadingRes = true;
    this.loadRes();
  }

  setResNode(node: ActorResNode): void {
    this.bLoadingRes = true;
    if (this.displayNode !== node) this.displayNode?.destroy();
    if (this._bDestoryed) {
      node.destroy();
      return;
    }

    if (this.bPackable) {
      const atlas =
        this.layer === GAME_LAYER.BACKGROUND_PACKABLE ? DynamicAtlasManager.insBg : DynamicAtlasManager.insGame;
      node.registerInstallEndCallback(() => atlas.watchSprites(node));
    }
    this.bindDisplayNode(node);
  }

  /** Brings the actor up to a battle time, unless it is there already. */
  tryUpdate(time: number, _lazyIndex?: number, parentTimeScale = 1): boolean {
    this.parentTimeScale = parentTimeScale;
    if (time === this.lastUpdateTime) return false;

    this.advanceTo(time);
    this.tryUpdateZIndex();
    return true;
  }

  tryUpdateLazy(time: number, lazyIndex: number): boolean {
    if (time === this.lastUpdateTime || lazyIndex !== this.lazyIndex) return false;

    this.advanceTo(time);
    this.updateLazy();
    this.tryUpdateZIndex();
    return true;
  }

  override update(dt: number): void {
    if (dt > 0) super.update(dt);
  }

  /** Extra work of a hidden actor in its lazy slot. */
  updateLazy(): void {}

  /** What stands lower is drawn later, within the band of its category. */
  tryUpdateZIndex(): void {
    this.zIndex = (-this.y - this.aside.y + (ACTOR_CATEGORY_LAYER[this.category] ?? 0)) * this.zIndexScale;
  }

  onClick(_mapPoint: Point, _screenPoint: Point): void {
    log.log(this.name);
  }

  /** Movement actions call this on every tick in which they move the actor. */
  playMovAnim(): void {}

  destory(): void {
    this._bDestoryed = true;
    this.displayNode?.destroy();
    this.displayNode = null;
  }

  private advanceTo(time: number): void {
    const dt = this.lastUpdateTime === NEVER ? 0 : (time - this.lastUpdateTime) * this.timeScale;
    this.update(dt);
    this.updateAnimationState(dt);
    this.lastUpdateTime = time;
  }
}
