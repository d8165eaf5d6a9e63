import type { Rect } from '@/engine/math/Rect';
import type { Actor } from '../Actor';
import type { Battle } from '../Battle';
import { QuadTree, type QuarterOrder } from './QuadTree';

const LEAF_CAPACITY = 6;
const DEEPEST = 2;
const READING_ORDER: QuarterOrder = [
  [0, 1],
  [1, 1],
  [0, 0],
  [1, 0],
];

/** Whether this frame's walk met the actor. The battle hides those that it did not meet. */
export type SeenMap = Map<Actor, boolean>;

/** A shallow quad tree that lets a battle touch only the actors near its camera. It reads their cached rectangles. */
export class QuadTreeActors extends QuadTree<Actor, QuadTreeActors> {
  constructor(
    parent: QuadTreeActors | null,
    rect: Rect,
    private readonly battle: Pick<Battle, 'unmapActor'>,
  ) {
    super(parent, rect);
  }

  /** Fills `out` with the live, active actors that meet `rect`. */
  retrieve(rect: Rect, out: Actor[], filter?: (actor: Actor) => boolean): Actor[] {
    out.length = 0;
    this.collect(rect, out, filter);
    return out;
  }

  tryUpdateStaticClean(rect: Rect, bMainStage: boolean, seen: SeenMap): void {
    this.walk(rect, actor => this.showStatic(actor, rect, bMainStage, seen));
  }

  tryUpdateStaticZIndex(rect: Rect, bMainStage: boolean, seen: SeenMap): void {
    this.walk(rect, actor => {
      if (this.showStatic(actor, rect, bMainStage, seen)) actor.tryUpdateZIndex();
    });
  }

  /** Actors in `updateRect` count as seen; those that are also in `cacheRect` are shown. */
  tryUpdateDynamic(updateRect: Rect, cacheRect: Rect, bMainStage: boolean, seen: SeenMap): void {
    this.walk(updateRect, actor => {
      if (!actor.rect.intersects(updateRect)) return;

      actor.active = actor.rect.intersects(cacheRect);
      seen.set(actor, true);
      if (!bMainStage) actor.tryUpdateZIndex();
      actor.quadTreeNode?.remap(actor);
    });
  }

  /** Gives the hidden actors whose slot it is their update. */
  tryUpdateLazy(rect: Rect, time: number, lazyIndex: number): void {
    this.walk(rect, actor => {
      if (actor.active || !(actor.bGlobalUpdate || actor.rect.intersects(rect))) return;
      if (actor.tryUpdateLazy(time, lazyIndex)) actor.quadTreeNode?.remap(actor);
    });
  }

  tryLoadRes(rect: Rect): void {
    this.walk(rect, actor => {
      if (actor.rect.intersects(rect)) actor.tryLoadRes();
    });
  }

  /** Files an actor of this node anew when its rectangle has changed. */
  remap(actor: Actor): void {
    if (actor.isRectChanged()) this.refile(actor, actor.runTimeRect);
  }

  removeActor(actor: Actor): boolean {
    if (!this.remove(actor)) return false;

    this.battle.unmapActor(actor);
    return true;
  }

  reInsert(actor: Actor): void {
    this.remove(actor);
    actor.calcRect();
    this.root.insert(actor);
  }

  /** The deepest node that holds all of `rect`. */
  findBestNode(rect: Rect): QuadTreeActors | undefined {
    if (!this.rect.containsRect(rect)) return undefined;
    return this.children.find(child => child.rect.containsRect(rect))?.findBestNode(rect) ?? this;
  }

  protected get quarterOrder() {
    return READING_ORDER;
  }

  protected get isCrowded(): boolean {
    return this.objects.length > LEAF_CAPACITY && this._deep < DEEPEST;
  }

  protected createChild(rect: Rect): QuadTreeActors {
    return new QuadTreeActors(this, rect, this.battle);
  }

  protected fits(actor: Actor, area: Rect): boolean {
    return !actor.bGlobalUpdate && area.containsRect(actor.rect);
  }

  protected override keep(actor: Actor): void {
    super.keep(actor);
    actor.quadTreeNode = this;
  }

  private showStatic(actor: Actor, rect: Rect, bMainStage: boolean, seen: SeenMap): boolean {
    if (!actor.rect.intersects(rect)) return false;

    actor.active = true;
    seen.set(actor, true);
    if (!bMainStage) actor.quadTreeNode?.remap(actor);
    return true;
  }

  /** Visits the live actors of the nodes that meet `rect`, backwards, so that one that leaves skips no other. */
  private walk(rect: Rect, visit: (actor: Actor) => void): void {
    for (let index = this.objects.length - 1; index >= 0; index--) {
      // A visit may create actors, and so split this node.
      const actor = this.objects.at(index);
      if (actor?._bDestoryed) this.removeActor(actor);
      else if (actor) visit(actor);
    }
    for (const child of this.children) {
      if (child.rect.intersects(rect)) child.walk(rect, visit);
    }
  }

  private collect(rect: Rect, out: Actor[], filter?: (actor: Actor) => boolean): void {
    for (const child of this.children) {
      if (child.rect.intersects(rect)) child.collect(rect, out, filter);
    }
    for (const actor of this.objects) {
      const isThere = !actor._bDestoryed && actor.active && actor.rect.intersects(rect);
      if (isThere && (filter?.(actor) ?? true)) out.push(actor);
    }
  }
}
