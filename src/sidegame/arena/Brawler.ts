import { SOUND_ID } from '@/config/Const';
import type { BrawlerStats } from '@/config/tables/contests';
import { Component } from '@/engine/Component';
import type { Point } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { FSMObject } from '@/foundation/FSMObject';
import { secondsSince, time } from '@/foundation/helpers/clock';
import { pDistance, pDistanceSQ } from '@/foundation/helpers/geometry';
import { mgrSound } from '@/foundation/mgrSound';
import { StageConfig } from '@/sidegame/StageConfig';
import { showHurtNumber } from './hurtNumber';
import type { StageGame } from './StageGame';

/** A state's name finds its handlers: `idle` runs `onEnterIdle`, `onExecuteIdle` and `onLeaveIdle`. */
export const STATE = { init: 1, idle: 2, move: 3, moveToTarget: 4, startAtk: 5, atk: 6, die: 7 } as const;

/** What heroes and soldiers share: they walk up to a target, strike it by their cooldown, take hits and fall. */
export abstract class Brawler extends Component {
  /** The template of a damage number. */
  hurtNumNode: Node | null = null;
  effHitHolder: Node | null = null;

  /** The sprint's factor. An approach ignores it. */
  speedUpRatio = 1;
  protected stageGame: StageGame | null = null;
  protected atkTarget: Brawler | null = null;
  protected _hp = 0;
  protected _curMaxHp = 0;
  protected bDead = false;
  protected readonly fsm = new FSMObject(this);
  private _lastAtkTime = 0;
  moveSpeed: number;

  constructor(private readonly usualSpeed: number) {
    super();
    this.moveSpeed = usualSpeed;
    for (const [name, id] of Object.entries(STATE)) this.fsm.registerStateByName(id, name);
    this.fsm.setNextState(STATE.init);
  }

  abstract hurt(damage: number, attacker: Brawler, bHeavy?: boolean): void;
  protected abstract get stats(): BrawlerStats;
  /** The skeleton's node. The sign of its width is the facing. */
  protected abstract get figureNode(): Node | null;
  protected abstract isOnPlayerSide(): boolean;
  /** Attacks a living target within range, out of the cooldown. */
  protected abstract doAtk(target: Brawler): void;

  /** Whoever is dying as the match ends still falls, and is counted among the dead. */
  override update(dt: number): void {
    if (StageConfig.isGameRunning || (this.bDead && this.isMatchOver())) this.fsm.update(dt);
  }

  setStageGame(arena: StageGame): void {
    this.stageGame = arena;
  }

  getHp(): number {
    return this._hp;
  }

  getAtkVal(): number {
    return this.stats.atk;
  }

  getAtkRange(): number {
    return this.stats.atkRange;
  }

  getStartAtkRange(): number {
    return this.stats.startAtkRange;
  }

  isDead(): boolean {
    return this.bDead;
  }

  isAtking(): boolean {
    const state = this.fsm.getState();
    return state === STATE.startAtk || state === STATE.atk;
  }

  isInAtkCd(): boolean {
    return secondsSince(this._lastAtkTime) <= this.stats.atkCd;
  }

  enterAtkCd(): void {
    this._lastAtkTime = time();
  }

  /** Takes effect at the next update, so of several targets in one frame the last counts. */
  setStartAtk(target: Brawler): void {
    if (this.bDead || this.isAtking()) return;
    this.atkTarget = target;
    this.fsm.setNextState(STATE.startAtk);
  }

  /** Faces left or right by the sign; 0 changes nothing. */
  flip(dx: number): void {
    const figure = this.figureNode;
    if (figure && dx !== 0) figure.scaleX = Math.sign(dx) * Math.abs(figure.scaleX);
  }

  protected onEnterInit(): void {
    this.fsm.setNextState(STATE.idle);
  }

  protected onEnterIdle(): void {
    this.atkTarget = null;
    this.playLoop('idle');
  }

  protected onEnterMove(): void {
    if (!this.bDead) this.playLoop('move');
  }

  protected onEnterStartAtk(): void {
    this.onEnterMove();
    this.moveSpeed *= this.stats.startAtkMoveSpeedRatio;
  }

  protected onExecuteStartAtk(dt: number): void {
    if (this.bDead) return;
    if (!this.atkTarget) {
      this.fsm.setNextState(STATE.idle);
      return;
    }
    const rest = this.stepTowards(this.atkTarget.node, this.moveSpeed * dt);
    if (rest <= this.getAtkRange()) this.fsm.setNextState(STATE.atk);
  }

  protected onLeaveStartAtk(): void {
    this.moveSpeed = this.usualSpeed;
  }

  protected onExecuteAtk(): void {
    if (this.bDead) return;
    const target = this.atkTarget;
    if (!target || target.isDead() || pDistanceSQ(this.node, target.node) > this.getAtkRange() ** 2) this.loseTarget();
    else if (!this.isInAtkCd()) this.doAtk(target);
  }

  protected onEnterDie(): void {
    this.playOnce('die', () => this.node.destroy());
  }

  /** `onLanded` runs when the blow lands, unless that is after the match. */
  protected swing(onLanded: () => void): void {
    mgrSound.playSound(SOUND_ID.game01_atk);
    this.enterAtkCd();
    this.playOnce('atk', () => {
      if (!this.isMatchOver()) onLanded();
    });
  }

  protected isMatchOver(): boolean {
    return this.stageGame?.isGameOver ?? false;
  }

  protected loseTarget(): void {
    this.atkTarget = null;
    this.fsm.setNextState(STATE.idle);
  }

  /** Takes one step and answers the distance that is left. */
  protected stepTowards(goal: Point, step: number): number {
    const { node } = this;
    const distance = pDistance(node, goal);
    if (distance === 0) return 0;
    const dx = goal.x - node.x;
    this.flip(dx);
    node.setPosition(node.x + (dx * step) / distance, node.y + ((goal.y - node.y) * step) / distance);
    return Math.abs(distance - step);
  }

  /** Takes one step, or two at the end so as to stand exactly on the goal. Answers whether it is there. */
  protected walkTo(goal: Point, step: number): boolean {
    if (this.stepTowards(goal, step) > step) return false;
    this.node.setPosition(goal.x, goal.y);
    return true;
  }

  /** The part of taking a hit that is the same for all. */
  protected loseHp(damage: number, bHeavy: boolean): void {
    this._hp = Math.max(0, this._hp - damage);
    if (this.bDead) return;
    this.playEffect(this.effHitHolder, 'blunt');
    const kind = bHeavy ? 'heavy' : this.isOnPlayerSide() ? 'own' : 'plain';
    if (this.stageGame && this.hurtNumNode) showHurtNumber(this.stageGame, this.hurtNumNode, damage, kind);
  }

  /** `onComplete` never runs when another animation starts first: that is how a blow is lost. */
  protected playOnce(name: string, onComplete?: () => void): void {
    const skeleton = this.figureNode?.getComponent(Skeleton);
    skeleton?.setCompleteListener(onComplete ?? null);
    skeleton?.setAnimation(name, false);
  }

  protected playEffect(holder: Node | null, name: string, loop = false): void {
    if (!holder) return;
    holder.active = true;
    holder.getComponent(Skeleton)?.setAnimation(name, loop);
  }

  private playLoop(name: 'idle' | 'move'): void {
    const skeleton = this.figureNode?.getComponent(Skeleton);
    if (!skeleton || skeleton.animation === name) return;
    skeleton.setCompleteListener(null);
    skeleton.setAnimation(name, true);
  }
}
