/*
 * Keeps one fighter of the arena, steered by the player or by itself, whose hit points pick the
 * level row that his stats come from. Hits on him go through hurt, which either picks the level
 * anew or pays the killer and starts the dying. His train sits in FollowerSlots; the holder nodes
 * turn with his heading, and after a step the soldiers are called to where those nodes now stand.
 * setPlayer has to come before start, where the player's hero takes up the sprint and heavy attack
 * messages. Damage dealt gathers in a running total, which publish passes on to mgrSecondaryGame.
 */
import { SOUND_ID } from '@/config/Const';
import type { SecondaryGameRoleLevelRow } from '@/config/tables/contests';
import type { ProgressBar } from '@/engine/draw/ProgressBar';
import type { Point } from '@/engine/math/Vec2';
import { Vec3 } from '@/engine/math/Vec3';
import type { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import type { Label } from '@/engine/text/Label';
import { secondsSince, time } from '@/foundation/helpers/clock';
import { angle } from '@/foundation/helpers/geometry';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { mgrSecondaryGame, type SecondaryGameHeroInfo } from '@/sidegame/mgrSecondaryGame';
import { levelsOfHero, matchConfig, PLAYER_HERO_ID } from '@/sidegame/rules';
import { StageConfig } from '@/sidegame/StageConfig';
import { Brawler, STATE } from './Brawler';
import { FollowerSlots, SLOT_COUNT } from './FollowerSlots';
import { FollowSoldier } from './FollowSoldier';
import { getAiRandomPos, rollsHeavyAtk, rollsRunApart, runApart } from './rivalTactics';
import { Side } from './Side';

const SPEED = 170;
/** Rivals stroll, so the player can always get away. */
const RIVAL_PACE = 0.5;
const HEAVY_ATK_RADIUS = 200;
const DAMAGE_A_POINT = 100;

const slotPosition = new Vec3();

/** The player's hero or a rival. His hit points are his level: each gain or loss changes how he fights. */
export class Hero extends Brawler {
  mainRoleSpineNode: Node | null = null;
  progressHP: ProgressBar | null = null;
  labelName: Label | null = null;
  labelHp: Label | null = null;
  /** Turns with the heading. */
  soldierPosHolderParent: Node | null = null;
  /** Its children, one for each slot. */
  soldierHolderArr: Node[] = [];
  effSprintHolder: Node | null = null;
  effHeavyAtkHolderFront: Node | null = null;
  effHeavyAtkHolderBack: Node | null = null;
  effUpgradeHolder: Node | null = null;

  readonly bCallerValid = true;
  readonly side = new Side(this);
  private readonly config = matchConfig();
  private readonly slots = new FollowerSlots();
  private heroId = PLAYER_HERO_ID;
  private bPlayer = false;
  private levels = levelsOfHero(this.heroId);
  private roleLevelDb = this.levels[0];
  /**
   * Null means that a rival has no goal; onExecuteMove then draws one in its next run.
   */
  private aiTargetPos: Point | null = null;
  private _lastHeavyAtkTime = 0;
  private _lastSprintTime = 0;
  private sprintRemainTime = 0;
  private _totalAtkVal = 0;

  constructor() {
    super(SPEED);
  }

  override onLoad(): void {
    this.setHeroId(this.heroId);
  }

  override start(): void {
    if (!this.bPlayer) return;
    MsgHandler.registerListeners(this, {
      [MESSAGE.GAME_SPRINT]: this.doSpeepUp,
      [MESSAGE.GAME_HEAVY_ATK]: this.doHeavyAtk,
    });
  }

  override update(dt: number): void {
    super.update(dt);
    if (StageConfig.isGameRunning && this.sprintRemainTime > 0) this.countDownSprint(dt);
  }

  setPlayer(bPlayer: boolean): void {
    this.bPlayer = bPlayer;
  }

  isPlayer(): boolean {
    return this.bPlayer;
  }

  /** He begins on the first level of that id. */
  setHeroId(heroId: string): void {
    this.heroId = heroId;
    this.levels = levelsOfHero(heroId);
    this._hp = this.levels[0].hp;
    // The maximum starts afresh here, because refreshLevel can only raise it.
    this._curMaxHp = this._hp;
    this.refreshLevel();
  }

  getHeroId(): string {
    return this.heroId;
  }

  setName(name: string): void {
    if (this.labelName) this.labelName.string = name;
  }

  changeHp(delta: number): void {
    // This never starts the dying, so a loss that may bring him to zero belongs in hurt.
    this._hp += delta;
    this.refreshLevel();
  }

  getScore(): number {
    // Rounded down: a total of 1,250 scores 12, and 99 still scores 0.
    return Math.floor(this._totalAtkVal / DAMAGE_A_POINT);
  }

  /** Others see it only when he next publishes, after a hit of his own. */
  addTotalAtk(damage: number): void {
    this._totalAtkVal += damage;
  }

  /** The living ones, from the highest slot to the lowest. */
  getFollowSoldierArr(out: FollowSoldier[] = []): FollowSoldier[] {
    return this.slots.listLiving(out);
  }

  /** A soldier for whom he has no place makes him stronger instead. */
  addFollowSoldier(soldierNode: Node): void {
    const soldier = soldierNode.getComponent(FollowSoldier);
    if (!soldier) return;
    mgrSound.playSound(SOUND_ID.game01_pick_up);
    const slot = this.slots.add(soldier);
    // With no slot free, the soldier's hit points are added to the hero's own, which may lift him
    // a level. The node can go at once, since a soldier on his way into a train is not on the
    // stage's list.
    if (slot === undefined) {
      this.changeHp(soldier.getDbHp());
      soldierNode.destroy();
      return;
    }
    this.callToSlot(slot);
    soldier.changeSkin();
  }

  removeFollowSoldier(soldier: FollowSoldier): void {
    this.slots.remove(soldier);
  }

  refreshFollowSoldiersPos(): void {
    for (let slot = SLOT_COUNT - 1; slot >= 0; slot--) this.callToSlot(slot);
  }

  rotateSoldierPosHolder(degrees: number): void {
    if (this.soldierPosHolderParent) this.soldierPosHolderParent.angle = degrees;
  }

  setAiTargetPos(goal: Point | null): void {
    this.aiTargetPos = goal;
  }

  getAiTargetPos(): Point | null {
    return this.aiTargetPos;
  }

  isMoving(): boolean {
    return this.fsm.getState() === STATE.move;
  }

  startMove(): void {
    // The guard keeps a dead hero from being called out of his dying, and lets movePlayer ask for
    // this in each frame.
    if (!this.bDead && !this.isMoving()) this.fsm.setNextState(STATE.move);
  }

  setIdle(): void {
    if (!this.bDead && this.fsm.getState() !== STATE.idle) this.fsm.setNextState(STATE.idle);
  }

  /** Leaves a fight, and takes up no other for the length of a cooldown. */
  breakOff(): void {
    this.enterAtkCd();
    this.fsm.setNextState(STATE.move);
  }

  override setStartAtk(target: Brawler): void {
    // The cooldown holds off rivals alone. The player's hero may take up a new target at any
    // moment.
    if (this.bPlayer || !this.isInAtkCd()) super.setStartAtk(target);
  }

  /** Hits every other hero nearby and all their soldiers, wherever those stand. */
  doHeavyAtk(): void {
    if (this.bDead || this.isMatchOver() || this.isInHeavyAtkCd()) return;
    this._lastHeavyAtkTime = time();
    // The heavy attack uses up the ordinary cooldown too, so a rival takes up no new target right
    // after it.
    this.enterAtkCd();
    mgrSound.playSound(SOUND_ID.game01_heavy_atk);
    this.playOnce('skill');

    const damage = Math.floor(this.getAtkVal() * this.config.heavyAtkRaio);
    for (const hero of this.stageGame?.getAroundEnemysByWpPos(this.node, HEAVY_ATK_RADIUS, this) ?? []) {
      hero.hurt(damage, this, true);
      // The full damage counts, even if the victim had fewer hit points left. A hero with 4 living
      // soldiers, hit for 150, brings 150 + 4 × 150 = 750.
      this.addTotalAtk(damage);
      hero.followSoldierHurtByHeavyAtk(damage, this);
      this.publishScore();
    }
    this.playEffect(this.effHeavyAtkHolderFront, 'skill_03_q');
    this.playEffect(this.effHeavyAtkHolderBack, 'skill_03_h');
  }

  followSoldierHurtByHeavyAtk(damage: number, attacker: Hero): void {
    // The list is a fresh array, so a soldier who leaves his slot during the loop does not upset
    // it.
    for (const soldier of this.getFollowSoldierArr()) {
      soldier.hurt(damage, attacker, true);
      attacker.addTotalAtk(damage);
    }
  }

  /** The sprint. */
  doSpeepUp(): void {
    const { sprintCd, sprintStayTime, enemySprintStayTime, sprintSpeedRatio } = this.config;
    if (secondsSince(this._lastSprintTime) < sprintCd) return;
    this._lastSprintTime = time();
    this.sprintRemainTime = this.heroId === PLAYER_HERO_ID ? sprintStayTime : enemySprintStayTime;
    this.speedUpRatio = sprintSpeedRatio;
    this.playEffect(this.effSprintHolder, 'chongci', true);
  }

  hurt(damage: number, attacker: Brawler, bHeavy = false): void {
    // With hit points left the level is picked anew, which may take him down a row. At zero or
    // below only the bar follows, and the row stays as it was.
    this.loseHp(damage, bHeavy);
    if (this._hp > 0) {
      this.refreshLevel();
      return;
    }
    this.refreshBar();
    if (attacker instanceof Hero) attacker.rewardKill();
    this.onDead();
  }

  protected get stats(): SecondaryGameRoleLevelRow {
    return this.roleLevelDb;
  }

  protected get figureNode(): Node | null {
    return this.mainRoleSpineNode;
  }

  protected isOnPlayerSide(): boolean {
    return this.bPlayer;
  }

  protected onExecuteIdle(): void {
    if (!this.bPlayer) this.startMove();
  }

  /** The arena moves the player's hero. A rival walks from goal to goal. */
  protected onExecuteMove(dt: number): void {
    if (this.bPlayer || this.bDead || !this.stageGame) return;
    // A goal is kept until he reaches it or setAiTargetPos replaces it, so he does not change
    // course in each frame.
    this.aiTargetPos ??= getAiRandomPos(this, this.stageGame);
    const goal = this.aiTargetPos;
    this.rotateSoldierPosHolder(angle(this.node.x, this.node.y, goal.x, goal.y));
    // Without a sprint, a moveSpeed of 170 gives 0.5 × 170 = 85 units a second. On arrival the
    // goal is cleared, and the next run draws another.
    if (this.walkTo(goal, RIVAL_PACE * this.moveSpeed * this.speedUpRatio * dt)) this.aiTargetPos = null;
  }

  protected override onEnterDie(): void {
    // His entry is marked as fallen before any message goes out, so whoever answers the message
    // finds the standings up to date.
    this.publish({ bAlive: false });
    if (this.bPlayer) {
      MsgHandler.sendMsg(MESSAGE.GAME_OVER);
    } else {
      for (const soldier of this.getFollowSoldierArr()) soldier.doDead();
      MsgHandler.sendMsg(MESSAGE.GAME_ENEMY_HERO_DEAD, this.node);
    }
    super.onEnterDie();
  }

  protected override stepTowards(goal: Point, step: number): number {
    // The holder nodes move with him, so the soldiers are called after the step; before it they
    // would be sent to the old places.
    const rest = super.stepTowards(goal, step);
    this.refreshFollowSoldiersPos();
    return rest;
  }

  protected override loseTarget(): void {
    this.enterAtkCd();
    super.loseTarget();
  }

  protected doAtk(target: Brawler): void {
    const isRival = !this.bPlayer;
    // The order matters: a rival rolls for the heavy attack only when it is off cooldown, and for
    // running apart only against another rival. Whatever is left, and each attack of the player's
    // hero, is a plain strike.
    if (isRival && !this.isInHeavyAtkCd() && rollsHeavyAtk()) this.doHeavyAtk();
    else if (isRival && target instanceof Hero && !target.bPlayer && rollsRunApart()) runApart(this, target);
    else this.strike(target);
  }

  private strike(target: Brawler): void {
    this.swing(() => {
      // Read inside the callback, so the level that he holds when swing calls back decides the
      // damage.
      const damage = this.getAtkVal();
      target.hurt(damage, this);
      this.addTotalAtk(damage);
      this.publishScore();
    });
  }

  private isInHeavyAtkCd(): boolean {
    return secondsSince(this._lastHeavyAtkTime) < this.config.heavyAtkCd;
  }

  private countDownSprint(dt: number): void {
    this.sprintRemainTime -= dt;
    if (this.sprintRemainTime > 0) return;
    this.speedUpRatio = 1;
    this.effSprintHolder?.getComponent(Skeleton)?.clearAnimation();
  }

  private callToSlot(slot: number): void {
    // An empty slot or a dead soldier gives null, and the call does nothing. The sprint ratio goes
    // along so that the train can keep up.
    const soldier = this.slots.livingAt(slot);
    soldier?.setTargetWpPos(this.soldierHolderArr[slot].getWorldPosition(slotPosition), this.speedUpRatio);
  }

  private rewardKill(): void {
    this.changeHp(this.config.killHeroAddHp);
    this.playEffect(this.effUpgradeHolder, 'shengji');
  }

  private onDead(): void {
    // Further hits may land on a fallen hero; without this guard each would lower the count of
    // living heroes again.
    if (this.bDead) return;
    this.bDead = true;
    mgrSecondaryGame.changeAliveHeroCount(-1);
    this.fsm.setNextState(STATE.die);
  }

  private refreshLevel(): void {
    // The rows must rise by hit points. With rows at 100, 250 and 600, 300 points pick the 250
    // row; 80 points match none and fall back to the first.
    this.roleLevelDb = this.levels.findLast(row => row.hp <= this._hp) ?? this.levels[0];
    this._curMaxHp = Math.max(this._curMaxHp, this.roleLevelDb.hp);
    this.refreshBar();
  }

  private refreshBar(): void {
    if (this.progressHP) this.progressHP.progress = this._hp / this._curMaxHp;
    if (this.labelHp) this.labelHp.string = String(this._hp);
  }

  private publishScore(): void {
    this.publish({ totalAtkVal: this._totalAtkVal, score: this.getScore() });
  }

  private publish(changes: Partial<SecondaryGameHeroInfo>): void {
    const info = mgrSecondaryGame.getHeroInfo(this.heroId);
    if (info) mgrSecondaryGame.refreshHeroInfo(this.heroId, Object.assign(info, changes));
  }
}
