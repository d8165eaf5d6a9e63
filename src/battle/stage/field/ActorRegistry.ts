import type { Actor } from '@/battle/actor/Actor';
import type { Point } from '@/battle/actor/Point';
import { QuadTreeActors, type SeenMap } from '@/battle/actor/space/QuadTreeActors';
import { FightActor } from '@/battle/fight/FightActor';
import type { ACTOR_TYPE } from '@/config/Const';
import { Rect } from '@/engine/math/Rect';
import { BOX } from '../fixtures/BOX';
import { Scenery } from '../fixtures/Scenery';
import type { BattleCamera } from './BattleCamera';

/** Fixtures are shown this much early, so that they are looked for only every few frames of a walk. */
const CULLING_SLACK = 40;

const forEachType = <Value>(create: () => Value): Record<ACTOR_TYPE, Value> => ({
  STATIC_CLEAN: create(),
  STATIC_ZINDEX: create(),
  DYNAMIC: create(),
});

/** All actors of a battle in the order of their coming, and which of them the camera is near enough to show. */
export class ActorRegistry {
  readonly actorsMap = new Map<number, Actor>();
  /** The actors that are searched many times a frame, apart from the scenery. */
  readonly fighters = new Set<FightActor>();
  readonly boxes = new Set<BOX>();

  private readonly quadTrees: Record<ACTOR_TYPE, QuadTreeActors>;
  private readonly seen = forEachType<SeenMap>(() => new Map());
  private readonly unloaded: Actor[] = [];
  /** All but the scenery, of which a map has hundreds. */
  private readonly living = new Set<Actor>();
  /** Where the fixtures were last looked for. They don't move, so nothing changes until this does. */
  private readonly culledRect = new Rect();

  constructor(mapRect: Rect) {
    this.quadTrees = forEachType(() => new QuadTreeActors(null, mapRect, this));
  }

  /** An actor that stays out of the quad trees is never culled, and takes no taps. */
  mapActor(actor: Actor, bInQuadTree = true): void {
    actor.calcRect();
    this.actorsMap.set(actor.uuid, actor);
    if (!(actor instanceof Scenery)) this.living.add(actor);
    if (actor instanceof FightActor) this.fighters.add(actor);
    if (actor instanceof BOX) this.boxes.add(actor);
    if (!actor.bLoadingRes) this.unloaded.push(actor);
    if (bInQuadTree) this.quadTrees[actor.type].insert(actor);
  }

  unmapActor(actor: Actor): void {
    this.actorsMap.delete(actor.uuid);
    this.living.delete(actor);
    if (actor instanceof FightActor) this.fighters.delete(actor);
    if (actor instanceof BOX) this.boxes.delete(actor);
  }

  tryLoadRes(): void {
    for (const actor of this.unloaded) actor.tryLoadRes();
    this.unloaded.length = 0;
  }

  /** Shows what has come near the view, and hides what has left it. */
  cull({ cacheResRect, updateRect }: BattleCamera, bMainStage: boolean): void {
    const { quadTrees, seen, culledRect } = this;
    if (!culledRect.containsRect(cacheResRect)) {
      const { x, y, width, height } = cacheResRect;
      culledRect.set(x - CULLING_SLACK, y - CULLING_SLACK, width + 2 * CULLING_SLACK, height + 2 * CULLING_SLACK);
      quadTrees.STATIC_CLEAN.tryUpdateStaticClean(culledRect, bMainStage, seen.STATIC_CLEAN);
      this.hideUnseen(seen.STATIC_CLEAN);
      quadTrees.STATIC_ZINDEX.tryUpdateStaticZIndex(culledRect, bMainStage, seen.STATIC_ZINDEX);
      this.hideUnseen(seen.STATIC_ZINDEX);
    }
    quadTrees.DYNAMIC.tryUpdateDynamic(updateRect, cacheResRect, bMainStage, seen.DYNAMIC);
    this.hideUnseen(seen.DYNAMIC);
  }

  updateHidden(lazyUpdateRect: Rect, time: number, lazyIndex: number): void {
    this.quadTrees.DYNAMIC.tryUpdateLazy(lazyUpdateRect, time, lazyIndex);
  }

  updateAll(time: number, lazyIndex: number): void {
    for (const actor of this.living) {
      if (actor.bCallerValid) actor.tryUpdate(time, lazyIndex);
      else this.unmapActor(actor);
    }
  }

  /** The shown actors whose bounds hold a point of the map. */
  actorsAt({ x, y }: Point): Actor[] {
    const spot = new Rect(x, y, 1, 1);
    return Object.values(this.quadTrees).flatMap(tree => tree.retrieve(spot, []));
  }

  releaseAll(): void {
    for (const actor of this.actorsMap.values()) {
      actor.destory();
      this.unmapActor(actor);
    }
  }

  /** Leaves the others unseen again, for the next frame's walk to find. */
  private hideUnseen(seen: SeenMap): void {
    for (const actor of seen.keys()) {
      if (seen.get(actor)) {
        seen.set(actor, false);
        continue;
      }
      seen.delete(actor);
      if (this.actorsMap.has(actor.uuid)) actor.active = false;
    }
  }
}
