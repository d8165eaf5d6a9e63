/*
 * Answers a battle's questions about place: who is near, which way leads somewhere, and whom a
 * strike touches. initField() must run first, because it stores the map and builds the navigation
 * and the registry that the other methods read. Actors come and go through the registry. The
 * nearest and range queries scan its fighters or boxes, while hit tests go through the collision
 * system and hand their result to a callback. MODE changes the answers: in PVP the enemy queries
 * drop most of their filters, and in the secret realm falling fighters are usually left out.
 */
import type { Actor } from '@/battle/actor/Actor';
import type { Battle } from '@/battle/actor/Battle';
import type { VexelCollider2D } from '@/battle/actor/collision/VexelCollider2D';
import { VexelCollisionDetectionSystem } from '@/battle/actor/collision/VexelCollisionDetectionSystem';
import type { MeshPolygon } from '@/battle/actor/navigation/MeshPolygon';
import { PolygonGrid } from '@/battle/actor/navigation/PolygonGrid';
import { distance, distanceSquared, type Point } from '@/battle/actor/Point';
import { FightActor } from '@/battle/fight/FightActor';
import type { EnemyQueries, FightersFound } from '@/battle/fight/FightBattle';
import { MonsterBase } from '@/battle/fight/monsters/MonsterBase';
import { Role } from '@/battle/fight/roles/Role';
import { Const, DETECTION_GROUP, GAME_MODE } from '@/config/Const';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { Rect } from '@/engine/math/Rect';
import type { Node } from '@/engine/Node';
import { log } from '@/foundation/log';
import type { BOX } from '../fixtures/BOX';
import { DropItem } from '../loot/DropItem';
import { ActorRegistry } from './ActorRegistry';
import { AttackShapes } from './AttackShapes';

/** A range of 0 or less is no limit. */
const squaredLimit = (range: number) => (range > 0 ? range * range : Infinity);

/** The side of a battle that knows the ground and who stands where. */
export abstract class BattleField implements Battle, EnemyQueries {
  abstract timeScale: number;
  MODE = GAME_MODE.MAIN;
  role: Role | null = null;
  readonly collisionDetectionSystem = new VexelCollisionDetectionSystem();
  readonly mapRect = new Rect();
  // These come with the map.
  declare root: Node;
  declare stageMapJson: StageMapJson;
  declare registry: ActorRegistry;
  /**
   * Has no value until initField() has run, so findPolygon() and findPath() must not be called
   * earlier.
   */
  declare private navigation: PolygonGrid;

  // Reused, so that a hit test allocates nothing.
  private readonly touchedColliders: VexelCollider2D[] = [];
  /**
   * Emptied and refilled by tryDetection(). A callback that needs the fighters later has to copy
   * them.
   */
  private readonly touchedFighters: FightActor[] = [];

  mapActor(actor: Actor, bInQuadTree = true): void {
    this.registry.mapActor(actor, bInQuadTree);
  }

  unmapActor(actor: Actor): void {
    this.registry.unmapActor(actor);
  }

  getPathPointData(name: string): Point | undefined {
    return this.stageMapJson.pathPoints[name];
  }

  findPolygon(point: Point): MeshPolygon | undefined {
    return this.navigation.findPolygon(point);
  }

  findPath(from: Point, to: Point): Point[] {
    return this.navigation.findPath(from, to);
  }

  /** In the arena: every other fighter, whatever his side, state and place. */
  getEnemyByRange(position: Point, range: number, excludedUuids: readonly number[] = []): FightActor[] {
    const others = [...this.registry.fighters].filter(fighter => !excludedUuids.includes(fighter.uuid));
    if (this.MODE === GAME_MODE.PVP) return others;

    // Squares are compared to spare a root for each fighter: a range of 50 becomes 2500. A fighter
    // at exactly the range is left out here, whereas getNearestLiveEnemyInInstance() still accepts
    // him.
    const limit = squaredLimit(range);
    return others.filter(fighter => distanceSquared(fighter.position, position) < limit && this.isLiveEnemy(fighter));
  }

  /** In the arena: the fighter who came last, but for the one who asks. */
  getNearestLiveEnemy(position: Point, range = 0, self?: FightActor): FightActor | undefined {
    if (this.MODE !== GAME_MODE.PVP) return this.getNearestLiveEnemyInInstance(position, range);

    // Without `self` nobody is excluded, so a fighter who asks has to pass himself or he may be
    // the answer.
    const other = [...this.registry.fighters].findLast(fighter => fighter !== self);
    // Only this one candidate is measured. If he is out of range the answer is undefined, even if
    // another fighter stands closer.
    return other && (range <= 0 || distance(other, self ?? position) <= range) ? other : undefined;
  }

  getNearestLiveEnemyInInstance(position: Point, range = 0, bIncludeFalling = false): FightActor | undefined {
    let nearest: FightActor | undefined;
    let least = squaredLimit(range);
    for (const fighter of this.registry.fighters) {
      // The distance first: it is far cheaper than the attributes.
      const squared = distanceSquared(fighter.position, position);
      // Until someone is found, a fighter at exactly the range still counts; after that an equal
      // distance loses, so the first of equals wins. With a range of 100, `least` starts at 10000:
      // a fighter 100 away is taken, and a second one 100 away is skipped.
      if (squared > least || (nearest && squared === least) || !this.isLiveEnemy(fighter, bIncludeFalling)) continue;

      nearest = fighter;
      least = squared;
    }
    return nearest;
  }

  getLiveEnemy(): FightActor | undefined {
    return [...this.registry.fighters].find(fighter => this.isLiveEnemy(fighter));
  }

  getEnemyInPvp(uuid: number): Role | undefined {
    // The loop runs to the end, so with several other roles the last one registered is returned.
    let rival: Role | undefined;
    for (const fighter of this.registry.fighters) {
      if (fighter instanceof Role && fighter.uuid !== uuid) rival = fighter;
    }
    return rival;
  }

  /** The nearest chest that is closed or still opening. */
  getNearestBox(position: Point, range: number): BOX | undefined {
    let nearest: BOX | undefined;
    let least = squaredLimit(range);
    for (const box of this.registry.boxes) {
      const squared = distanceSquared(box.position, position);
      // Unlike the search for enemies, an equal distance is not skipped here, so of two boxes
      // equally far the later one wins.
      if (squared > least || !box.bCallerValid || (box.bOpened && !box.bInOpenning)) continue;

      nearest = box;
      least = squared;
    }
    return nearest;
  }

  getDropItems(): DropItem[] {
    return [...this.registry.actorsMap.values()].filter(actor => actor instanceof DropItem).filter(isValid);
  }

  /**
   * Returns a fresh array. The loops below can therefore act on monsters even if that changes the
   * registry's fighters meanwhile.
   */
  getMonsters(): MonsterBase[] {
    return [...this.registry.fighters].filter(fighter => fighter instanceof MonsterBase).filter(isValid);
  }

  /** The hero and the monsters in view. A caller that asks every frame hands in a list to fill. */
  getAllShowFightActors(out: FightActor[] = []): FightActor[] {
    out.length = 0;
    // The hero goes first and without the checks on `active` and `resNode` that the monsters must
    // pass.
    if (this.role) out.push(this.role);
    for (const fighter of this.registry.fighters) {
      // Fighters who are not monsters, such as a rival in the arena, are left out.
      if (fighter.active && fighter.resNode && fighter instanceof MonsterBase) out.push(fighter);
    }
    return out;
  }

  dispatchFighting(): void {
    for (const monster of this.getMonsters()) monster.tryStartFighting();
  }

  /** Each then dies as if it had been struck down. */
  cleanMonster(): void {
    for (const monster of this.getMonsters()) monster.hp = 0;
  }

  /** The list is good only until the next hit test. */
  tryDetection(group: DETECTION_GROUP, collider: VexelCollider2D, found: FightersFound): void {
    const fighters = this.touchedFighters;
    fighters.length = 0;
    // The collision system decides what overlaps; this loop then drops colliders whose actor is no
    // fighter, and fighters already dead.
    for (const { Actor } of this.collisionDetectionSystem.detectionWithGroup(collider, group, this.touchedColliders)) {
      if (Actor instanceof FightActor && !Actor.bDead) fighters.push(Actor);
    }
    found(fighters);
  }

  tryDetectionWithShape(
    group: DETECTION_GROUP,
    position: Point,
    forward: number,
    shapeName: string,
    _sizePercent: number,
    found: FightersFound,
  ): void {
    const shape = AttackShapes.getCollisionShape(shapeName);
    // The callback is not called at all for an unknown shape, so a caller can't rely on it to
    // finish a strike.
    if (!shape) {
      log.error('FIGHT 找不到攻击形状:', shapeName);
      return;
    }

    const { node } = shape;
    node.parent = this.root;
    node.setPosition(position.x, position.y);
    // A `forward` of -1 mirrors the shape. A point 50 ahead in its data then lies at x 150 for a
    // strike from x 200, instead of at 250.
    node.setScale(forward, 1);
    node.active = true;
    this.tryDetection(group, shape, found);
    // Runs after the callback, so the shape is still active and in place while the hits are
    // handled. In debug mode it stays active afterwards.
    node.active = Const.DETECTION_DEBUG;
  }

  protected initField(root: Node, stageMapJson: StageMapJson): void {
    const { map, navigation } = stageMapJson;
    this.root = root;
    this.stageMapJson = stageMapJson;
    this.navigation = new PolygonGrid(map, navigation);
    // The map's x and y are its centre, while the rectangle starts from its lowest corner: a map
    // at 0 with a width of 2000 begins at -1000. It is filled before the registry is built from
    // it.
    this.mapRect.set(map.x - map.width / 2, map.y - map.height / 2, map.width, map.height);
    this.registry = new ActorRegistry(this.mapRect);
  }

  private isLiveEnemy(fighter: FightActor, bIncludeFalling = false): boolean {
    if (fighter.DETECTION_GROUP !== DETECTION_GROUP.ENEMY || fighter.bDead) return false;
    // Only the secret realm treats a fighter marked 'fall' as no target yet; `bIncludeFalling`
    // lifts even that.
    return bIncludeFalling || this.MODE !== GAME_MODE.SECRET_REALM || !fighter.database.getData('fall');
  }
}

function isValid(actor: Actor): boolean {
  return actor.bCallerValid;
}
