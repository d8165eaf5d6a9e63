/*
 * Gives enemies their attributes, their attack and their death, and joins these in a behaviour
 * tree. Subclasses add their own branches through createCustomBTBranch and can build them from the
 * fight, chase and walk helpers here. The rows are read in loadBaseData, which has to run before
 * createAITree, since the attack steps take their timing from them while the tree is built. An
 * attack follows the progress of its animation and ends in a direct blow or a bullet. Death goes
 * through fall and fadeAway, and the monster destroys itself after the fade.
 */
import { ActorResNode } from '@/battle/actor/ActorResNode';
import { DelayAction } from '@/battle/actor/actions/DelayAction';
import { PathFindingAction } from '@/battle/actor/actions/PathFindingAction';
import { PauseAction } from '@/battle/actor/actions/PauseAction';
import { PlayAnimAction } from '@/battle/actor/actions/PlayAnimAction';
import { distance, type Point } from '@/battle/actor/Point';
import { performingBranch } from '@/battle/actor/perform/performingBranch';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import {
  ACTOR_CATEGORY,
  DETECTION_GROUP,
  HURT_TYPE,
  PROP_SHOOT_CATEGORY,
  SOUND_ID,
  SPINE_ANI_END_RATIO,
} from '@/config/Const';
import { db } from '@/config/db';
import type { MonsterAttackEffRow, MonsterRow } from '@/config/tables/combat';
import type { Node } from '@/engine/Node';
import { Tween, tween } from '@/engine/tween/Tween';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { act, aimAt, always, chase, during, selector, sequence, waitThen } from '../branches';
import { type AttackInfo, attackBy, type Hurt } from '../damage/AttackInfo';
import { playEffect } from '../effects';
import { FightActor } from '../FightActor';
import type { Role } from '../roles/Role';
import { findStandPoint } from '../standPoint';
import { thaw } from '../status/statusBranch';
import { AttackEffects } from './AttackEffects';
import { monsterAttributes } from './monsterAttributes';

/**
 * Merges a key into the Blackboard type of the Database module; at run time it does nothing.
 */
declare module '@/battle/actor/Database' {
  interface Blackboard {
    /** A summoned monster is still arriving. */
    fall: boolean;
  }
}

/** How much higher or lower than a striker the hero may stand. */
const MELEE_HEIGHT = 35;
/** For a figure without a row of attack effects. */
const USUAL_ATTACK_PROGRESS = 0.55;
/** The seconds between two searches for a stand point in a chase. */
const findEnemyCd = 0.05;
/**
 * Also the time between the end of the death animation and the MONSTER_DIE message.
 */
const FADE_SECONDS = 0.5;

/** What all enemies of the hero share: their row, their blow or shot, and their death. */
export abstract class MonsterBase extends FightActor {
  /** The stage whose row it uses; 0 for the battle's own. */
  stageId = 0;
  /** The hero has called it to fight. */
  bStartFighting = false;
  /**
   * Undefined until loadBaseData has found a row, which is why readers of it carry fallbacks.
   */
  config: MonsterRow | undefined;
  /** Its death counts, and what it leaves behind is there. */
  bFelled = false;
  private atkEffConfig: MonsterAttackEffRow | undefined;
  private readonly attackEffects = new AttackEffects(this);
  /**
   * Counted down in update and set again at each search of a chase.
   */
  private restFindEnemyCd = 0;

  constructor(
    name: string,
    category: ACTOR_CATEGORY,
    id: string,
    parent: Node,
    uuid = 0,
    readonly waveIdx?: number,
  ) {
    super(name, category, id, parent, uuid);
  }

  /**
   * Hidden while the hero falls or gets up. Without a hero the bar is shown.
   */
  override get bShowBloodBar(): boolean {
    return !this.hero?.bFall && !this.hero?.bGetUp;
  }

  /** A monster without a row is left out of the battle; the table has logged it. */
  override loadBaseData(): void {
    super.loadBaseData();
    const { prefabUrl } = this.actorResData;
    this.config = db.get_from_monster_db(this.stageId || this.controller.stageId, this.id);
    if (!this.config) {
      // The return keeps the lines below from reading a row that is not there.
      this.destory();
      return;
    }
    this.atkEffConfig = db.get_from_monster_attack_eff_db(prefabUrl);
    // The row's category replaces the one given to the constructor, and the drop at death goes by
    // it.
    this.category = this.config.category;
    this.setBaseAttribute(monsterAttributes(this.config, prefabUrl, this.controller.MODE));
  }

  loadRes(): void {
    const node = new ActorResNode(this, this.parent);
    this.setSkeletonUrl(node, node.name, () => this.setAnimation('idle', true));
    this.setResNode(node);
  }

  createAITree(): void {
    this.root = selector('root', 0, always, [...this.createPresetBTBranch(), ...this.createCustomBTBranch()]);
  }

  /** Out of sight, it waits. */
  override update(dt: number): void {
    // The search countdown stands still as well.
    if (!this.active) return;

    super.update(dt);
    this.restFindEnemyCd -= dt;
  }

  override destory(): void {
    // Stops a fade that is still running; otherwise its callback could report the death and
    // destroy the monster a second time.
    Tween.stopAllByTarget(this);
    this.attackEffects.clear();
    super.destory();
  }

  override playMovAnim(): void {
    // A tempMoveAnim on the blackboard takes the place of the usual walk; unset or empty, it gives
    // way to 'move'.
    this.setAnimation(this.database.getData('tempMoveAnim') || 'move');
  }

  playIdleAnim(): void {
    this.setAnimation('idle');
  }

  override getAttack(target: FightActor, info: AttackInfo): number {
    // Replaces whatever types the info carried, before the base class works with it.
    info.hurtTypes = [HURT_TYPE.NORML];
    return super.getAttack(target, info);
  }

  /** Nobody lets himself be beaten, called or not. */
  override getHit(attacker: FightActor, hurt: Hurt): void {
    super.getHit(attacker, hurt);
    if (!this.bStartFighting) this.tryStartFighting();
  }

  override onDead(): void {
    // The body stays until its fade is over, so the attack effects are cleared now and not left to
    // destory.
    this.attackEffects.clear();
  }

  tryStartFighting(): void {
    // A hero exactly at SEARCH_RANGE counts as found. Without a hero the monster goes on waiting.
    if (!this.isHeroWithin(this.SEARCH_RANGE)) return;

    this.bStartFighting = true;
    log.log('通知开战', this.actorResData);
  }

  isStateAbnormal(): boolean {
    return this.bHelpless || this.buffSystem.getDebuffAmount() > 0;
  }

  findEnemyInFrontPos(target: Point): Point {
    return findStandPoint(this, target, this.RANGE);
  }

  /** The blow or the shot. */
  attack(): void {
    // The attack comes partway through the animation, and the hero may be gone by then.
    const { hero } = this;
    if (!hero) return;

    if (this.bMelee) this.attackProcess(hero, attackBy(this));
    else this.shootAt(hero);
  }

  protected abstract createCustomBTBranch(): BTNode[];

  protected get hero(): Role | null {
    return this.controller.role;
  }

  protected get bMelee(): boolean {
    return this.config?.shootCategory === PROP_SHOOT_CATEGORY.MELEE;
  }

  protected isHeroWithin(range: number): boolean {
    // A missing hero is out of every range.
    return this.hero !== null && distance(this.position, this.hero.position) <= range;
  }

  /** Strikes while the hero is in reach, and walks the given steps while he is not. */
  protected createFightBranch(condition: () => boolean, approach: BTNode[]): BTNode {
    // The two conditions are opposites, so at any moment one of them holds: strike or approach.
    return selector('attack', 0, condition, [
      sequence('normalAttack', 5, () => this.isHeroInReach(), this.createAttackSteps()),
      sequence('goToEnemy', 3, () => !this.isHeroInReach(), approach),
    ]);
  }

  /** Follows the hero wherever he goes. */
  protected createChaseSteps(onStart?: () => void): BTNode[] {
    const aim = () => {
      // A striker heads for a stand point near the hero, a shooter for the hero himself.
      if (this.hero) aimAt(this, this.bMelee ? this.findEnemyInFrontPos(this.hero) : this.hero);
      this.restFindEnemyCd = findEnemyCd;
    };
    const start = () => {
      onStart?.();
      aim();
    };
    // The first aim comes at the start, later ones when the countdown has run out. With frames of
    // 0.02 it goes from 0.05 to 0.03, 0.01 and -0.01, so the third frame allows a new search.
    return [sequence('callback', 1, always, [act(start)]), chase(this, 1, () => this.restFindEnemyCd <= 0 && aim())];
  }

  /** Walks to where a goal was when it set out. */
  protected createWalkSteps(findGoal: () => Point): BTNode[] {
    return [act(() => aimAt(this, findGoal())), new PathFindingAction(this)];
  }

  private createPresetBTBranch(): BTNode[] {
    return [this.createPerformBTBranch(), this.createDeadBTBranch(), ...this.createAbnormalBTBranch()];
  }

  private createPerformBTBranch(): BTNode {
    return performingBranch(this, () => this.controller.performSystem.isPerforming(this.name));
  }

  private createDeadBTBranch(): BTNode {
    // The fade is still running when fadeAway returns, and bDead stays true. The closing pause
    // holds the branch there, because a second run of fall would drop items and give experience
    // again.
    return sequence('dead', 0, () => this.bDead, [
      act(() => this.fall()),
      new PlayAnimAction(this, 'die', false),
      act(() => this.fadeAway()),
      new PauseAction(this),
    ]);
  }

  private createAttackSteps(): BTNode[] {
    // True until the animation has played the given share: with 0.55 and an end of 2, until 1.1.
    // Without a track it counts as not there yet.
    const isBefore = (share: number) => () => {
      const track = this.getSpineCurrent();
      return !track || track.animationLast / track.animationEnd < share;
    };
    // The length that setAnimation returns sets the delays of the effects. The blow falls at
    // attackProgress, the rest of the animation plays out, and then comes a pause of 1 /
    // attackSpeed, so a speed of 2 pauses for 0.5 on top of the animation.
    return [
      act(() => this.face(this.hero ?? undefined)),
      act(() => this.playAtkEff(this.setAnimation('atk', true, 1, false))),
      waitThen(isBefore(this.atkEffConfig?.attackProgress ?? USUAL_ATTACK_PROGRESS), () => this.attack()),
      during(isBefore(SPINE_ANI_END_RATIO)),
      act(() => this.playIdleAnim()),
      new DelayAction(1 / (this.config?.attackSpeed ?? 1)),
    ];
  }

  private isHeroInReach(): boolean {
    // Height matters to strikers alone. With the hero 40 above it, a striker is out of reach even
    // inside its RANGE, and keeps approaching.
    const bLevel = !this.bMelee || Math.abs((this.hero?.y ?? 0) - this.y) <= MELEE_HEIGHT;
    return bLevel && this.isHeroWithin(this.RANGE);
  }

  private playAtkEff(duration: number): void {
    if (this.atkEffConfig) this.attackEffects.play(this.atkEffConfig, duration);
  }

  private shootAt(hero: Role): void {
    const { BULLET_PREFAB = '', BULLET_SPEED = 0, BULLET_OFFSET = [], BULLET_HIT_PREFAB } = this.config ?? {};
    const [ahead = 0, above = 0] = BULLET_OFFSET;
    // The offset ahead turns with the monster: at x 300, with 20 ahead and forward at -1, the shot
    // starts at 280.
    const muzzle = { x: this.x + ahead * this.forward, y: this.y + above };
    // It flies for a third of a second, so it has no time to fade in.
    const options = {
      name: 'BulletFire',
      category: ACTOR_CATEGORY.EFFECT,
      hitPrefab: BULLET_HIT_PREFAB,
      bIgnoreFadeIn: true,
    };
    // The shot carries the monster's own attributes; the keys after the spread override those of
    // the same name.
    const attributes = {
      ...this.getBaseAttribute(),
      DETECTION_GROUP: DETECTION_GROUP.ENEMY_FLYER,
      PREFAB_URL: BULLET_PREFAB,
      SPEED: BULLET_SPEED,
    };
    mgrSound.playSound(SOUND_ID.shoot);
    const shot = this.controller.createBullet(muzzle, options, attributes, [], this);
    shot?.aside.set(this.aside);
    // No shot may have come back, hence the optional calls.
    shot?.flyAt(hero);
  }

  private fall(): void {
    // Runs before the death animation, so loot and experience come at once, while MONSTER_DIE
    // waits for the end of the fade.
    this.bFelled = true;
    this.destroyAllEffect();
    thaw(this);
    mgrSound.playSound('die');
    this.controller.tryDropItems(this, this.category, this.waveIdx);
    this.controller.addAccumulateExp(this.EXP);
  }

  private fadeAway(): void {
    this.bDeadAnimEnd = true;
    playEffect(this, 'game/fx/hit/freed', 'freed');
    tween<FightActor>(this)
      .to(FADE_SECONDS, { opacityScale: 0 })
      .call(() => {
        // Sent before destory, while the monster still exists for whoever listens.
        MsgHandler.sendMsg(MESSAGE.MONSTER_DIE, { uuid: this.uuid });
        this.destory();
      })
      .start();
  }
}
