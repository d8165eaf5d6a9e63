/*
 * Sets actors walking over a map without a real battle. Crowd takes the battle's place: it owns
 * the path grid, the quad tree and the collision system, and its clock drives them all. Walkers
 * get their goals and their collision system from it, while scenery is only shown and isn't kept
 * in its lists. Each walker's behaviour is a sequence that picks a goal and then walks to it.
 */
import { Actor } from '@/battle/actor/Actor';
import { ActorResNode } from '@/battle/actor/ActorResNode';
import { CallbackAction } from '@/battle/actor/actions/CallbackAction';
import { PathFindingAction } from '@/battle/actor/actions/PathFindingAction';
import type { Battle } from '@/battle/actor/Battle';
import { VexelCollider2D } from '@/battle/actor/collision/VexelCollider2D';
import { VexelCollisionDetectionSystem } from '@/battle/actor/collision/VexelCollisionDetectionSystem';
import { initActors } from '@/battle/actor/initActors';
import { PolygonGrid } from '@/battle/actor/navigation/PolygonGrid';
import type { Point } from '@/battle/actor/Point';
import { QuadTreeActors, type SeenMap } from '@/battle/actor/space/QuadTreeActors';
import { BTSequence } from '@/battle/actor/tree/BTSequence';
import { initFighters } from '@/battle/fight/initFighters';
import { Const, DETECTION_GROUP, GAME_LAYER } from '@/config/Const';
import { prefabResData } from '@/config/maps/ActorResData';
import type { MapActorRecord, StageMapJson } from '@/config/maps/StageMapJson';
import { Rect } from '@/engine/math/Rect';
import type { Node } from '@/engine/Node';
import { world } from '@/engine/world';

/** Readies a world for actors that wear the fighters' prefabs. */
export function bootActors(): void {
  initActors();
  initFighters();
}

type Ground = Pick<StageMapJson, 'map' | 'navigation'>;

/** Figures that stroll over a map, with all that a battle gives them but the fighting. For tests and benchmarks. */
export class Crowd implements Battle {
  readonly timeScale = 1;
  readonly walkers: Walker[] = [];
  readonly grid: PolygonGrid;
  readonly collisions = new VexelCollisionDetectionSystem();
  readonly area: Rect;
  /** Who is in here is shown. */
  readonly view: Rect;
  private readonly tree: QuadTreeActors;
  private readonly seen: SeenMap = new Map();
  private time = 0;

  constructor(
    { map, navigation }: Ground,
    readonly root: Node,
  ) {
    this.grid = new PolygonGrid(map, navigation);
    // The map is centred on the origin: one of 2000 by 1000 spans x from -1000 to 1000 and y from
    // -500 to 500.
    this.area = new Rect(-map.width / 2, -map.height / 2, map.width, map.height);
    // A rectangle of its own, at first as large as the map, so that changing the view leaves the
    // tree's bounds alone.
    this.view = this.area.clone();
    this.tree = new QuadTreeActors(null, this.area, this);
  }

  add(count: number, prefab: string): void {
    for (let made = 0; made < count; made++) {
      const walker = new Walker(this, prefab);
      // The order matters: the walker has a place before it is initialised, and its rectangle is
      // worked out before the tree takes it in.
      walker.position = this.walkablePoint();
      walker.init();
      walker.tryLoadRes();
      walker.calcRect();
      this.tree.insert(walker);
      this.walkers.push(walker);
    }
  }

  /** Shows the ground and the props of a map file, all at once. */
  addScenery(records: readonly MapActorRecord[]): void {
    // A record with a zIndex of 0 is kept; one without any is left out.
    for (const record of records.filter(({ zIndex }) => zIndex !== undefined)) {
      const piece = new Scenery(record, this.root);
      piece.init();
      piece.tryLoadRes();
      piece.active = true;
    }
  }

  update(dt: number): void {
    // Walkers are given the total time, the collision system just the step. Collisions come last,
    // so they see where the walkers stand after this frame's moves.
    this.time += dt;
    this.tree.tryUpdateDynamic(this.area, this.view, true, this.seen);
    for (const walker of this.walkers) walker.tryUpdate(this.time);
    this.collisions.update(dt);
  }

  /**
   * Draws points until one lies in a polygon that is no obstacle. A point outside every polygon is
   * drawn again too, so the rectangle must overlap some walkable ground, or the loop doesn't end.
   */
  walkablePoint({ x, y, width, height }: Rect = this.area): Point {
    while (true) {
      const point = { x: x + world.random() * width, y: y + world.random() * height };
      if (this.grid.findPolygon(point)?.bObstacle === false) return point;
    }
  }

  findPath(from: Point, to: Point): Point[] {
    return this.grid.findPath(from, to);
  }

  getPathPointData(): undefined {}

  unmapActor(): void {}
}

class Scenery extends Actor {
  constructor(
    private readonly record: MapActorRecord,
    parent: Node,
  ) {
    super(record.actorResData.name, record.category === 'BACKGROUND' ? 'BACKGROUND' : 'DECORATE', '', parent);
    this.layer = GAME_LAYER.MAIN_GAME;
  }

  loadBaseData(): void {
    // The category and the raw zIndex are taken out so that the assignment below doesn't copy them
    // onto the actor.
    const { category, zIndex = 0, ...placement } = this.record;
    Object.assign(this, placement);
    // A background keeps a fixed depth counted up from the lowest: a zIndex of 3 gives MIN_ZINDEX
    // + 3. For other pieces the record's number isn't used, and the actor works out its own.
    if (category === 'BACKGROUND') this.zIndex = Const.MIN_ZINDEX + zIndex;
    else this.tryUpdateZIndex();
  }

  createAITree(): void {}

  loadRes(): void {
    this.setResNode(new ActorResNode(this, this.parent));
  }
}

const STROLL = 1000;

class Walker extends Actor {
  arrivals = 0;

  constructor(
    private readonly crowd: Crowd,
    prefab: string,
  ) {
    super('walker', 'MONSTER', 'walker', crowd.root);
    this.controller = crowd;
    this.layer = GAME_LAYER.MAIN_GAME;
    this.actorResData = prefabResData(this.name, prefab);
  }

  /**
   * The constructor has already set the resource data, so nothing is left to load.
   */
  loadBaseData(): void {}

  createAITree(): void {
    this.root = new BTSequence('root', 0);
    // The goal must come first, since the path finding needs the target that chooseGoal stores in
    // the database.
    this.root.setTree([new CallbackAction(() => this.chooseGoal()), new PathFindingAction(this)]);
  }

  loadRes(): void {
    const node = new ActorResNode(this, this.parent);
    this.setSkeletonUrl(node, node.name);
    // The colliders come with the prefab, so they can be joined to the crowd's collision system
    // only after it is installed.
    node.registerInstallEndCallback(() => {
      for (const collider of node.getComponentsInChildren(VexelCollider2D)) {
        collider.system = this.crowd.collisions;
        collider.Actor = this;
        collider.bInQudeTree = false;
        collider.setGroup(DETECTION_GROUP.ENEMY);
      }
    });
    this.setResNode(node);
  }

  override playMovAnim(): void {
    this.setAnimation('move');
  }

  private chooseGoal(): void {
    // A square around the walker, up to STROLL away on each axis: from x = 300 the goal lies
    // between -700 and 1300. It may reach past the map's edge, because walkablePoint rejects
    // points without ground.
    const around = new Rect(this.x - STROLL, this.y - STROLL, 2 * STROLL, 2 * STROLL);
    this.database.setData('target', this.crowd.walkablePoint(around));
    // Set anew with each goal; arrivals counts how often it is called.
    this.database.setData('pathFindCallback', () => {
      this.arrivals += 1;
    });
  }
}
