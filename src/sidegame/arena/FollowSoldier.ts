/*
 * Runs a soldier that belongs to a hero's train. Its row must be set first, since health, attack
 * and range are read from it. Once it may be taken and has a hero, it copies his idling and
 * walking, and goes to its place when given a goal. Attacks come from the shared fighting states,
 * and any damage it lands is credited to the hero. Death takes it out of the train before its node
 * is destroyed.
 */
import { db } from '@/config/db';
import type { SecondaryGameFollowSoldierRow } from '@/config/tables/contests';
import type { ProgressBar } from '@/engine/draw/ProgressBar';
import { lerp } from '@/engine/math/scalar';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { tween } from '@/engine/tween/Tween';
import { fuzzyEquals } from '@/foundation/helpers/geometry';
import { random } from '@/foundation/helpers/random';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Brawler, STATE } from './Brawler';
import type { Hero } from './Hero';

/**
 * Distance per second: a frame of 0.02 s covers 5.1 before any sprint factor.
 */
const SPEED = 255;
/** No nearer than this is worth a walk. */
const AT_GOAL = 0.01;
const HOP_SECONDS = 0.5;
const HOP_HEIGHT = 200;

/** By hero id, from "1" on. */
// biome-ignore format: a list of words
const _skinNameArr = [
  'normal3', 'normal', 'normal2', 'normal4', 'normal5', 'normal6', 'normal7', 'normal8', 'normal9', 'normal10',
];

/** A lantern. It sleeps on the ground until a hero touches it, then keeps its place in his train and fights for him. */
export class FollowSoldier extends Brawler {
  spineNode: Node | null = null;
  /** Shown on the player's side. */
  progressHP: ProgressBar | null = null;
  progressHPEnemy: ProgressBar | null = null;
  effWakeHolder: Node | null = null;

  private soldierDb: SecondaryGameFollowSoldierRow | undefined;
  private targetHero: Hero | null = null;
  /**
   * False until the hop has landed or a caller allows it.
   */
  private bCanFollow = false;
  private readonly _targetWpPos = new Vec2();
  /**
   * Tells a real goal from the vector's initial (0, 0), which must not draw the soldier away.
   */
  private bHasGoal = false;

  constructor() {
    super(SPEED);
  }

  /**
   * An id without a row makes getDbHp throw here, before any fighting starts.
   */
  setSoldierId(soldierId: string): void {
    this.soldierDb = db.get_from_secondary_game_follow_soldier_db(soldierId);
    this._hp = this.getDbHp();
    this._curMaxHp = this._hp;
    this.refreshBars();
  }

  setCanFollow(bCanFollow: boolean): void {
    this.bCanFollow = bCanFollow;
  }

  isCanFollow(): boolean {
    return this.bCanFollow;
  }

  /**
   * The hero decides which of the two health bars is seen.
   */
  setTargetHero(hero: Hero): void {
    this.targetHero = hero;
    if (this.progressHP) this.progressHP.node.active = hero.isPlayer();
    if (this.progressHPEnemy) this.progressHPEnemy.node.active = !hero.isPlayer();
    this.refreshBars();
  }

  getTargetHero(): Hero | null {
    return this.targetHero;
  }

  isElite(): boolean {
    return this.stats.bElite;
  }

  getDbHp(): number {
    return this.stats.hp;
  }

  /** Calls it back to its place, out of any approach or attack. */
  setTargetWpPos(worldPos: Point, speedUpRatio: number): void {
    // The factor is kept for the whole walk and speeds up this walk alone, not an attack's
    // approach.
    this.speedUpRatio = speedUpRatio;
    this._targetWpPos.set(worldPos.x, worldPos.y);
    this.bHasGoal = true;
    if (this.isAwayFromGoal()) this.startMoveToTarget();
  }

  /**
   * Heads for the last goal given. With none pending, the state falls straight back to idle.
   */
  startMoveToTarget(): void {
    if (!this.bDead) this.fsm.setNextState(STATE.moveToTarget);
  }

  /** Lights up in its hero's colour. */
  changeSkin(): void {
    // Ids count from 1 and the array from 0: hero "3" takes index 2, "normal2".
    const skin = _skinNameArr[Number(this.targetHero?.getHeroId()) - 1];
    this.spineNode?.getComponent(Skeleton)?.setSkin(skin);
    this.playEffect(this.effWakeHolder, 'wake');
    tween(this.node)
      .to(0.08, { scaleX: 1.2, scaleY: 1.3 })
      .to(0.2, { scaleX: 1, scaleY: 1 }, { easing: 'backOut' })
      .start();
  }

  /** Nobody can take it before it has landed. */
  hopTo(landing: Point): void {
    const startY = this.node.y;
    const fly = (node: Node, share: number) => {
      // The sine is 0 at both ends and 1 halfway, so the arc adds the full 200 in the middle and
      // still ends exactly at the landing height.
      node.y = lerp(startY, landing.y, share) + HOP_HEIGHT * Math.sin(share * Math.PI);
    };
    tween(this.node)
      .to(HOP_SECONDS, { x: landing.x }, { onUpdate: fly })
      .call(() => this.setCanFollow(true))
      .start();
  }

  hurt(damage: number, _attacker: Brawler, bHeavy = false): void {
    this.loseHp(damage, bHeavy);
    this.refreshBars();
    // Hits on a falling soldier still get here, but onDead returns early, so the drop is rolled
    // once.
    if (this._hp <= 0) this.onDead();
  }

  /** Dies and leaves nothing behind, as it does when its hero falls. */
  doDead(): void {
    if (this.bDead) return;
    // The flag is set at once, whereas the state changes with the next update. Until then it stops
    // handlers and new orders.
    this.bDead = true;
    this.fsm.setNextState(STATE.die);
  }

  protected get stats(): SecondaryGameFollowSoldierRow {
    if (!this.soldierDb) throw new Error('The soldier has no row of secondary_game_follow_soldier_db');
    return this.soldierDb;
  }

  protected get figureNode(): Node | null {
    return this.spineNode;
  }

  protected isOnPlayerSide(): boolean {
    return this.targetHero?.isPlayer() ?? false;
  }

  protected override onEnterIdle(): void {
    super.onEnterIdle();
    // Copies the hero's facing. Without a hero the 0 leaves it as it is.
    this.flip(this.targetHero?.mainRoleSpineNode?.scaleX ?? 0);
  }

  /**
   * Idle and move switch the animation to match the hero and do not shift the node. Walking to its
   * place is the job of moveToTarget.
   */
  protected onExecuteIdle(): void {
    if (this.targetHero?.isMoving()) this.fsm.setNextState(STATE.move);
  }

  protected onExecuteMove(): void {
    if (!this.targetHero?.isMoving()) this.fsm.setNextState(STATE.idle);
  }

  protected onEnterMoveToTarget(): void {
    this.onEnterMove();
  }

  protected onExecuteMoveToTarget(dt: number): void {
    if (this.bDead) return;
    // Stays in this state until walkTo reports arrival. A soldier already within 0.01 of its goal
    // skips the walk.
    if (this.isAwayFromGoal() && !this.walkTo(this._targetWpPos, this.moveSpeed * this.speedUpRatio * dt)) return;
    this.bHasGoal = false;
    this.fsm.setNextState(STATE.idle);
  }

  protected override onEnterDie(): void {
    // Leaves the train first, so the hero no longer counts it while the death animation plays.
    this.targetHero?.removeFollowSoldier(this);
    super.onEnterDie();
  }

  protected doAtk(target: Brawler): void {
    this.swing(() => {
      target.hurt(this.getAtkVal(), this);
      // Credits the full attack value, even if the target had less health left.
      this.targetHero?.addTotalAtk(this.getAtkVal());
    });
  }

  private onDead(): void {
    if (this.bDead) return;
    this.doDead();
    // With a dropRatio of 30, a roll of 30 still drops and a roll of 31 does not.
    if (random(100) > this.stats.dropRatio) return;
    // Plain numbers are sent, so the position outlasts the node.
    MsgHandler.sendMsg(MESSAGE.GAME_DROP_FOLLOW_SOLDIER, { pos: { x: this.node.x, y: this.node.y } });
  }

  private isAwayFromGoal(): boolean {
    return this.bHasGoal && !fuzzyEquals(this.node, this._targetWpPos, AT_GOAL);
  }

  private refreshBars(): void {
    for (const bar of [this.progressHP, this.progressHPEnemy]) {
      // A share from 0 to 1: 30 of 120 health gives 0.25.
      if (bar) bar.progress = this._hp / this._curMaxHp;
    }
  }
}
