import { distance, type Point } from '@/battle/actor/Point';
import { ROAD_NODE_TYPE, type RoadFork, type RoadPathElement, type RoadSegment } from '@/config/maps/StageMapJson';
import { log } from '@/foundation/log';
import { PathArrow } from './fixtures/PathArrow';
import type { GameController } from './GameController';

/** The seconds after which a fork takes its first branch by itself. */
const maxWaitSelectPathTime = 5;
/** Every chest has a road point this near. */
const CHEST_REACH = 150;
const ARROW_IDS = ['0', '1'];

const isFork = (element: RoadPathElement): element is RoadFork => element.type === ROAD_NODE_TYPE.road_fork;

const elementsOf = (segment: RoadSegment): RoadPathElement[] =>
  segment.elements.flatMap(element => [element, ...(isFork(element) ? element.roadSegment.flatMap(elementsOf) : [])]);

/** The hero's place on the road of a main stage, and the player's choices at its forks. */
export class StageRoad {
  /** Where he arrived last. */
  curPathElement: RoadPathElement;
  bWaitingSelectPath = false;
  restSelectPathTime = 0;
  readonly pathArrows: readonly PathArrow[];

  private readonly elements: ReadonlyMap<number, RoadPathElement>;
  /** By the fork's uid, the branch that was taken. */
  private readonly selectIdx = new Map<number, number>();

  constructor(
    private readonly battle: GameController,
    roadPath: RoadSegment,
    private readonly onRoadEnd: () => void,
  ) {
    this.elements = new Map(elementsOf(roadPath).map(element => [element.uid, element]));
    this.curPathElement = roadPath.elements[0];
    const arrowIds = roadPath.elements.some(isFork) ? ARROW_IDS : [];
    this.pathArrows = arrowIds.map(id => battle.adopt(new PathArrow(`pathArrow${id}`, battle.root, id)));
    for (const arrow of this.pathArrows) battle.mapActor(arrow);
  }

  /** None at the end of the road, while a fork waits for its choice, and while he watches a boss fall. */
  getNextPathElement(): RoadPathElement | undefined {
    const { role, bBossFalling } = this.battle;
    if (role && bBossFalling && !this.battle.getNearestLiveEnemy(role.position, role.SEARCH_RANGE)) return undefined;

    const current = this.curPathElement;
    if (!isFork(current)) return this.elements.get(current.nextUid);

    const branch = this.selectIdx.get(current.uid);
    return branch === undefined ? undefined : current.roadSegment[branch].elements[0];
  }

  arrivePathPoint(element: RoadPathElement): void {
    // A whirlwind or a fight may carry him past a chest without a halt. It is his all the same.
    this.battle.getNearestBox(element.pos, CHEST_REACH)?.openBox();
    const bLast = element.nextUid === 0;
    if (bLast && !this.isRoadEndClear()) return;

    this.curPathElement = element;
    if (bLast) this.onRoadEnd();
    else if (isFork(element)) this.waitAt(element);
    else this.passPointBehind();
  }

  /** A chest may stand on the next point. Having opened it counts as having been there. */
  tryArrivePathWithCenterPos(position: Point): void {
    const { role } = this.battle;
    const next = this.getNextPathElement();
    if (!role || role.bDead || !next || distance(next.pos, position) > role.RANGE) return;

    if (this.hasFoesAt(next)) return;

    // Having fought beside the chest, he would take the point after this one for reached as well.
    role.bFighting = false;
    this.arrivePathPoint(next);
  }

  selectPath(branch: number): void {
    const fork = this.curPathElement;
    if (!this.bWaitingSelectPath || !isFork(fork) || !fork.roadSegment[branch]) return;

    this.selectIdx.set(fork.uid, branch);
    this.bWaitingSelectPath = false;
    for (const arrow of this.pathArrows) arrow.fadeOut();
  }

  update(dt: number): void {
    if (!this.bWaitingSelectPath) return;

    this.restSelectPathTime -= dt;
    if (this.restSelectPathTime <= 0) this.selectPath(0);
  }

  /**
   * A fight may carry him past the next point too, or across its bend, so that he would turn round there. He only does
   * that for a foe, a chest or a fork.
   */
  private passPointBehind(): void {
    const { role } = this.battle;
    const next = this.getNextPathElement();
    const onward = next && this.elements.get(next.nextUid);
    if (!role || !onward || isFork(next)) return;

    const { pos } = next;
    const isBehind = (role.x - pos.x) * (onward.pos.x - pos.x) + (role.y - pos.y) * (onward.pos.y - pos.y) > 0;
    if (!isBehind || this.hasFoesAt(next) || this.battle.getNearestBox(pos, CHEST_REACH)) return;

    this.arrivePathPoint(next);
  }

  private hasFoesAt({ pos }: RoadPathElement): boolean {
    return this.battle.getEnemyByRange(pos, this.battle.role?.SEARCH_RANGE ?? 0).length > 0;
  }

  private waitAt(fork: RoadFork): void {
    this.bWaitingSelectPath = true;
    this.restSelectPathTime = maxWaitSelectPathTime;
    this.battle.role?.setAnimation('idle', true);
    for (const arrow of this.pathArrows) arrow.show(fork);
  }

  private isRoadEndClear(): boolean {
    const { role } = this.battle;
    if (!role || this.battle.getNearestLiveEnemy(role.position, role.RANGE)) return false;
    // His thorns or a fire may have killed one a moment ago, and what that one leaves belongs to him.
    if (this.battle.getMonsters().some(monster => monster.active && monster.bDead && !monster.bFelled)) return false;
    if (!this.battle.getNearestBox(role.position, role.RANGE)) return true;

    log.log('正在等待开宝箱');
    return false;
  }
}
