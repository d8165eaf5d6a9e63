/*
 * Drives a match from loading to the ranking. onLoad enrols the player's hero and sends for the
 * rivals, whose prefabs arrive one by one; GAME_BEGIN then lets update run. Each running frame
 * moves the player, does the work of the second and the sorting when they are due, hands free
 * soldiers to heroes nearby and pairs the fights. Free soldiers and standing rivals are kept in
 * two lists, and a soldier leaves his list when a hero takes him. The player's fall, the end of
 * the time and the loss of the last rival all lead to onGameOver, which acts once.
 */
import { db } from '@/config/db';
import { Panels } from '@/config/Panels';
import { Component } from '@/engine/Component';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { secondsSince, time } from '@/foundation/helpers/clock';
import { angle, pDistanceSQ } from '@/foundation/helpers/geometry';
import { loadPrefab } from '@/foundation/helpers/loading';
import { calcWheelTarget, shuffle } from '@/foundation/helpers/random';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import { mgrSecondaryGame } from '@/sidegame/mgrSecondaryGame';
import { levelsOfHero, matchConfig, PLAYER_HERO_ID } from '@/sidegame/rules';
import { StageConfig } from '@/sidegame/StageConfig';
import { TimeWaiter } from '@/sidegame/TimeWaiter';
import { ViewManager } from '@/ui/ViewManager';
import { HERO_BOUNDS, keepWithin, pointAround, SOLDIER_BOUNDS } from './bounds';
import { FollowSoldier } from './FollowSoldier';
import { Hero } from './Hero';
import { pairRivals, pairWithPlayer } from './pairing';
import { StageCamera } from './StageCamera';

const RIVAL_DISTANCE = 800;
const SPAWN_DISTANCE = 300;
const DROP_DISTANCE = 200;
const PICK_UP_DISTANCE = 100;
const RESULT_DELAY = 1.5;
/** By hero id. */
const STARTING_SOLDIERS: Partial<Record<string, number>> = { 3: 5, 5: 3 };

/**
 * Scratch for movePlayer, overwritten in each frame in which the joystick works.
 */
const nextPosition = new Vec2();
/**
 * Sorts by falling y, so those who stand lower come later among the children of layerGame.
 */
const higherFirst = (one: Node, other: Node) => other.y - one.y;

/** Runs one match: sets it up, moves the player, scatters soldiers, pairs the fights and ends it. */
export class StageGame extends Component {
  static instance: StageGame | null = null;

  /** Holds every hero and soldier. */
  layerGame: Node | null = null;
  /** Holds the damage numbers. */
  layerBullet: Node | null = null;
  nodeHero: Node | null = null;
  nodeBgColor: Node | null = null;

  readonly bCallerValid = true;
  /** The soldiers without a hero, in the order of their arrival. */
  readonly soldierNodeArr: FollowSoldier[] = [];
  /** The rivals who have not fallen, in the order of their arrival. */
  readonly enemyNodeArr: Hero[] = [];
  isGameBegin = false;
  isGameOver = false;
  private hero: Hero | null = null;
  private readonly _genSoldierCd = matchConfig().genSoldierCd;
  private readonly _maxSoldierNum = matchConfig().genSoldierMaxCount;
  private readonly genSoldierWeightArr: { soldierId: string; prefabUrl: string; weight: number }[] = [];
  private readonly enemyHeroIdArr = ['2', '3', '4', '5', '6', '7', '8', '9', '10'];
  /**
   * Rivals whose prefab has not answered yet. Until it is zero, an empty enemyNodeArr does not
   * mean that the player has won.
   */
  private loadingRivalCount = 0;
  private _lastGenSoldierTime = 0;
  private readonly waiterSecond = new TimeWaiter(1);
  private readonly waiterOrder = new TimeWaiter(0.25);

  override onLoad(): void {
    StageGame.instance = this;
    // The kinds are gathered before loadRivals runs, because the soldiers that some rivals start
    // with are drawn from them.
    db.foreach_from_secondary_game_follow_soldier_db((_id, { id, prefabUrl, weight }) => {
      this.genSoldierWeightArr.push({ soldierId: id, prefabUrl, weight });
    });
    this.hero = this.nodeHero?.getComponent(Hero) ?? null;
    this.enrol(this.getPlayerHero(), PLAYER_HERO_ID, '自己');
    MsgHandler.registerListeners(this, {
      [MESSAGE.GAME_BEGIN]: this.onGameBegin,
      [MESSAGE.GAME_PAUSE]: () => this.setRunning(false),
      [MESSAGE.GAME_RESUME]: () => this.setRunning(true),
      [MESSAGE.GAME_OVER]: this.onGameOver,
      [MESSAGE.GAME_ENEMY_HERO_DEAD]: this.onEnemyHeroDead,
      [MESSAGE.GAME_DROP_FOLLOW_SOLDIER]: this.onDropFollowSoldier,
    });
    this.load('prefab/bg/bg', background => {
      if (!background) return;
      this.nodeBgColor?.destroyAllChildren();
      this.nodeBgColor?.addChild(background);
    });
    this.loadRivals();
  }

  override start(): void {
    StageCamera.instance?.followTarget(this.getPlayerHero().node);
  }

  override update(dt: number): void {
    // Both tests are needed: the first keeps the match still until GAME_BEGIN, the second stops it
    // during a pause and after the end.
    if (!this.isGameBegin || !StageConfig.isGameRunning) return;
    this.movePlayer(dt);
    if (this.waiterSecond.update4reset(dt)) this.onSecond();
    if (this.waiterOrder.update4reset(dt)) this.layerGame?.sortChildren(higherFirst);
    this.pickUpSoldiers();
    this.pairFights();
  }

  override onDestroy(): void {
    StageGame.instance = null;
    // An abandoned match runs on until the next scene has loaded, and nothing of that may reach the next match.
    mgrSecondaryGame.clearData();
  }

  getPlayerHero(): Hero {
    if (!this.hero) throw new Error('The scene of the side game has no hero');
    return this.hero;
  }

  /** The heroes whom the asker's heavy attack hits. */
  getAroundEnemysByWpPos(worldPos: Point, radius: number, asker: Hero): Hero[] {
    if (this.enemyNodeArr.length === 0) return [];
    // filter makes a new array, so reverse leaves enemyNodeArr in its order of arrival, on which
    // other methods rely.
    const living = this.enemyNodeArr.filter(rival => !rival.isDead()).reverse();
    return [...living, this.getPlayerHero()].filter(
      hero => hero !== asker && pDistanceSQ(hero.node, worldPos) < radius ** 2,
    );
  }

  /** Of equally near ones, the latest. */
  getClosestFollowSoldierPos(worldPos: Point): Point | undefined {
    let closest: Node | undefined;
    for (const { node } of this.soldierNodeArr) {
      if (!closest || pDistanceSQ(node, worldPos) <= pDistanceSQ(closest, worldPos)) closest = node;
    }
    return closest?.worldPosition;
  }

  addHurtNum(node: Node): void {
    this.layerBullet?.addChild(node);
  }

  /** Draws a kind by weight. `onArrival` puts it in its place. */
  loadSoldier(onArrival: (soldier: FollowSoldier) => void): void {
    const kind = calcWheelTarget(this.genSoldierWeightArr, 'weight');
    if (!kind) return;
    this.load(kind.prefabUrl, node => {
      const soldier = node?.getComponent(FollowSoldier);
      if (!soldier) return;
      this.layerGame?.insertChild(soldier.node, 0);
      soldier.setStageGame(this);
      soldier.setSoldierId(kind.soldierId);
      onArrival(soldier);
    });
  }

  /** Sends a new soldier straight into a hero's train. */
  giveSoldier(hero: Hero): void {
    this.loadSoldier(soldier => {
      // The hero may have moved or fallen while the prefab was loading, so his place and his state
      // are read on arrival. For a fallen hero the soldier is thrown away.
      soldier.node.setPosition(hero.node.position);
      soldier.setCanFollow(true);
      if (hero.isDead()) soldier.node.destroy();
      else recruit(hero, soldier);
    });
  }

  /** What arrives after the scene has gone is dropped. */
  private load(url: string, onArrival: (node: Node | null) => void): void {
    // The caller's callback gets null when there is no node and has to allow for it. If this
    // component is no longer valid, the callback is not run at all.
    loadPrefab(url, node => (this.isValid ? onArrival(node) : node?.destroy()));
  }

  private enrol(hero: Hero, heroId: string, name: string): void {
    hero.setPlayer(heroId === PLAYER_HERO_ID);
    // setHeroId also resets the hit points to the first level, so enrolling belongs before any
    // fight.
    hero.setHeroId(heroId);
    hero.setStageGame(this);
    hero.setName(name);
    mgrSecondaryGame.addHeroInfo({ heroId, name, totalAtkVal: 0, score: 0, bAlive: true });
  }

  /** They start in a ring round the player. */
  private loadRivals(): void {
    const count = this.enemyHeroIdArr.length;
    shuffle(this.enemyHeroIdArr);
    const names = mgrSecondaryGame.randomActorNameArr(count);
    // Set in full before the first load, so that a rival who arrives early cannot bring the count
    // to zero while others are still to come.
    this.loadingRivalCount = count;
    for (const [index, heroId] of this.enemyHeroIdArr.entries()) {
      this.load(levelsOfHero(heroId)[0].prefabUrl, node => {
        const rival = node?.getComponent(Hero);
        // Nine rivals stand 360 / 9 = 40 degrees apart, so index 2 stands at 80.
        if (rival) this.addRival(rival, heroId, names[index] ?? '', (360 / count) * index);
        else mgrSecondaryGame.changeAliveHeroCount(-1);
        // Lowered whether or not the rival came, and after addRival has listed him. Otherwise
        // endIfWon could see an empty list with nobody loading and end the match too soon.
        this.loadingRivalCount -= 1;
        this.endIfWon();
      });
    }
  }

  private addRival(rival: Hero, heroId: string, name: string, degrees: number): void {
    this.layerGame?.insertChild(rival.node, 0);
    rival.node.setPosition(pointAround(this.getPlayerHero().node, RIVAL_DISTANCE, degrees));
    this.enrol(rival, heroId, name);
    rival.startMove();
    this.enemyNodeArr.push(rival);
    // Hero 3 gets five soldiers and hero 5 gets three; an id without an entry gets none. Each is
    // loaded separately and joins when his prefab arrives.
    for (let given = 0; given < (STARTING_SOLDIERS[heroId] ?? 0); given++) this.giveSoldier(rival);
  }

  private setRunning(isRunning: boolean): void {
    // After the end a GAME_RESUME can no longer set the match going, because isGameOver overrides
    // it.
    StageConfig.isGameRunning = isRunning && !this.isGameOver;
  }

  private onGameBegin(): void {
    this.isGameBegin = true;
    this.setRunning(true);
    StageCamera.instance?.tweenOrthoHeightTo(0.5, 320);
  }

  private movePlayer(dt: number): void {
    const hero = this.getPlayerHero();
    const { joystick } = StageConfig;
    // Letting go of the joystick sends him to idle, and his soldiers are not called anew from
    // here.
    if (!joystick.work) {
      if (hero.isMoving()) hero.setIdle();
      return;
    }
    const step = hero.moveSpeed * hero.speedUpRatio * joystick.speed * dt;
    const { x, y } = hero.node;
    const next = keepWithin(HERO_BOUNDS, nextPosition.set(x + step * joystick.x, y + step * joystick.y));
    // Pressed against the fence he has no heading, and his train stays as it is.
    if (next.x !== x || next.y !== y) hero.rotateSoldierPosHolder(angle(x, y, next.x, next.y));
    hero.flip(next.x - x);
    hero.startMove();
    // The position is set before the soldiers are called, since their places hang on the hero's
    // node. The heading was turned above for the same reason.
    hero.node.setPosition(next.x, next.y);
    hero.refreshFollowSoldiersPos();
  }

  private onSecond(): void {
    // Counted from update, so pauses do not use up the time of the match.
    mgrSecondaryGame.gameSecond += 1;
    if (mgrSecondaryGame.gameSecond >= mgrSecondaryGame.MAX_GAME_TIME) this.onGameOver();
    else this.trySpawnSoldier();
  }

  private trySpawnSoldier(): void {
    if (secondsSince(this._lastGenSoldierTime) <= this._genSoldierCd) return;
    // Only soldiers without a hero count towards the limit; those in a train leave room for new
    // ones.
    if (this.soldierNodeArr.length >= this._maxSoldierNum) return;
    // The cooldown starts with the request and not with the arrival, so a slow load does not set
    // off another request in the next second.
    this._lastGenSoldierTime = time();
    this.loadSoldier(soldier => {
      soldier.node.setPosition(keepWithin(SOLDIER_BOUNDS, pointAround(this.getPlayerHero().node, SPAWN_DISTANCE)));
      soldier.setCanFollow(true);
      this.soldierNodeArr.push(soldier);
    });
  }

  private onDropFollowSoldier({ pos }: { pos: Point }): void {
    this.loadSoldier(soldier => {
      soldier.node.setPosition(pos);
      soldier.hopTo(keepWithin(SOLDIER_BOUNDS, pointAround(pos, DROP_DISTANCE)));
      this.soldierNodeArr.push(soldier);
    });
  }

  private pickUpSoldiers(): void {
    // Runs backwards because splice closes the gap: the entries that move down have been looked at
    // already.
    for (let index = this.soldierNodeArr.length - 1; index >= 0; index--) {
      const soldier = this.soldierNodeArr[index];
      const hero = soldier.isCanFollow() && this.findTaker(soldier);
      if (!hero) continue;
      this.soldierNodeArr.splice(index, 1);
      recruit(hero, soldier);
    }
  }

  /** The player goes first, then the latest rival. */
  private findTaker(soldier: FollowSoldier): Hero | undefined {
    if (touches(this.getPlayerHero(), soldier)) return this.getPlayerHero();
    for (let index = this.enemyNodeArr.length - 1; index >= 0; index--) {
      if (touches(this.enemyNodeArr[index], soldier)) return this.enemyNodeArr[index];
    }
    return undefined;
  }

  private pairFights(): void {
    const rivals = this.enemyNodeArr;
    for (let index = rivals.length - 1; index >= 0; index--) {
      pairWithPlayer(rivals[index], this.getPlayerHero(), StageConfig.joystick.work);
    }
    // Each pair comes up once, the later rival first. Three rivals give (2,1), (2,0) and (1,0);
    // nine give 36 pairs.
    for (let later = rivals.length - 1; later > 0; later--) {
      for (let earlier = later - 1; earlier >= 0; earlier--) pairRivals(rivals[later], rivals[earlier]);
    }
  }

  private onEnemyHeroDead(node: Node): void {
    // The message carries a node, so the rival is looked up by it. A node that is not on the list
    // removes nobody.
    const index = this.enemyNodeArr.findIndex(rival => rival.node === node);
    if (index >= 0) this.enemyNodeArr.splice(index, 1);
    this.endIfWon();
  }

  private endIfWon(): void {
    if (this.enemyNodeArr.length === 0 && this.loadingRivalCount === 0) this.onGameOver();
  }

  private onGameOver(): void {
    // The end can be reported more than once, for example when time runs out and a hero falls
    // during the delay. Without this test a second ranking would be scheduled.
    if (this.isGameOver) return;
    this.isGameOver = true;
    this.setRunning(false);
    Timer.callLater(RESULT_DELAY, openRanking, this.node);
  }
}

function touches(hero: Hero, soldier: FollowSoldier): boolean {
  // Comparing squares spares the root. The limit is strict: 99 units away is near enough, 100 is
  // not.
  return !hero.isDead() && pDistanceSQ(hero.node, soldier.node) < PICK_UP_DISTANCE ** 2;
}

function recruit(hero: Hero, soldier: FollowSoldier): void {
  // The soldier must know his hero first, because addFollowSoldier may at once call him to his
  // slot or destroy him.
  soldier.setTargetHero(hero);
  hero.addFollowSoldier(soldier.node);
}

function openRanking(): void {
  const dataArr = mgrSecondaryGame.getStandings().map(({ heroId, name, score }, index) => ({
    rank: index + 1,
    name,
    score,
    bPlayer: heroId === PLAYER_HERO_ID,
  }));
  // The player has left in the meantime.
  if (dataArr.length === 0) return;
  // Winning depends on who stands first in the standings, not on who is still alive.
  ViewManager.openPanel(Panels.PanelSecondaryGameResultRank, { dataArr, bWin: dataArr[0].bPlayer });
}
