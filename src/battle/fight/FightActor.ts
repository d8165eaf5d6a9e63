import type { ActorResNode } from '@/battle/actor/ActorResNode';
import { VexelCollider2D } from '@/battle/actor/collision/VexelCollider2D';
import type { Point } from '@/battle/actor/Point';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { ACTOR_TYPE, HURT_CANT_HPSTEAL, HURT_TYPE } from '@/config/Const';
import { Color } from '@/engine/math/Color';
import { Vec2 } from '@/engine/math/Vec2';
import { type Tween, tween } from '@/engine/tween/Tween';
import { log } from '@/foundation/log';
import { Tools } from '@/foundation/Tools';
import { BuffSystem } from './buffs/BuffSystem';
import type { AttackInfo, Hurt } from './damage/AttackInfo';
import { reduceDamage, rollDamage } from './damage/formula';
import { showBlow, showParry, showShieldBreak } from './damage/impact';
import { Shields } from './damage/Shields';
import { EntryActor } from './entries/EntryActor';
import type { FightBattle } from './FightBattle';
import { SkillSystem } from './skills/SkillSystem';
import { StatusIndicators } from './status/StatusIndicators';
import { statusBranch } from './status/statusBranch';

/** Everything that has hit points and takes part in combat. Every point of damage passes through here. */
export abstract class FightActor extends EntryActor {
  declare controller: FightBattle;
  readonly buffSystem: BuffSystem = new BuffSystem(this);
  readonly skillSystem: SkillSystem = new SkillSystem(this);

  /** He has yet to make his entrance. */
  bComeOn = true;
  bDeadAnimEnd = false;
  bRebirthing = false;
  /** The fall from the sky that opens the first stage, and the getting up after it. */
  bFall = false;
  bGetUp = false;

  thunderMarkNum = 0;
  thunderMarkLimitNum = 1;
  /** The share by which each thunder mark raises the damage he takes. */
  markAddFactor = 0;
  /** Part of the chain lightning that is running, which therefore does not jump back to him. */
  bChainLinked = false;

  vertigoDuration = 0;
  paralysisDuration = 0;
  freezeDuration = 0;
  repelDistance = 0;

  colliders: VexelCollider2D[] = [];

  private readonly indicators = new StatusIndicators(this);
  private readonly shields = new Shields();
  private bInitedShield = false;
  private readonly _dir = new Vec2();
  private _overlayIndentify = 0;
  private sharkTween: Tween<FightActor> | undefined;
  private readonly reverHurtValueFunces = new Map<string, (value: number) => void>();
  private readonly extraFactorFuncs = new Set<() => number>();

  /** Deals one blow, without the attacker's misses and hooks, and answers its damage. */
  getAttack(target: FightActor, info: AttackInfo): number {
    target.hitProcess(this, info);
    return info.attackValue;
  }

  /** Takes damage that has passed the formula. */
  getHit(_attacker: FightActor, hurt: Hurt): void {
    if (this.bDead) return;

    const damage = this.useShild(hurt.attackValue);
    this.hp -= damage;
    this.sharkRed();
    // Less, beside the number of the shield that took the rest, would show as a loss of 0.
    if (damage >= 1 || damage === hurt.attackValue) this.controller.showHurtValue(this, damage, hurt.hurtTypes);
  }

  onDead(_attacker: FightActor, _info: AttackInfo): void {}

  onHpResumeAfter(_amount: number): void {}

  /** The battle's screen draws the bars by itself. */
  tryAddBloodBar(): void {}

  tryAddBubble(): void {}

  get collider(): VexelCollider2D | undefined {
    return this.colliders[0];
  }

  get bVertigoIng(): boolean {
    return this.vertigoDuration > 0;
  }

  /** An ailment keeps him from striking. */
  get bHelpless(): boolean {
    return this.bVertigoIng || this.paralysisDuration > 0 || this.freezeDuration > 0;
  }

  get bShowBloodBar(): boolean {
    return !this.bDead;
  }

  get bloodHeight(): number {
    return this.height;
  }

  /** Where blows land, above his feet. */
  get chestHeight(): number {
    return this.getAbnormalHeight() / 2;
  }

  /** The top of his head, where signs of ailments float. */
  getAbnormalHeight(): number {
    return this.height;
  }

  get dir(): Point {
    return this._dir;
  }

  set dir(direction: Point) {
    this._dir.set(direction.x, direction.y);
  }

  /** How red he is, from 0 to 1. */
  get overlayIndentify(): number {
    return this._overlayIndentify;
  }

  set overlayIndentify(strength: number) {
    this._overlayIndentify = strength;
    this.showFlash(strength);
  }

  override loadBaseData(): void {
    this.type = ACTOR_TYPE.DYNAMIC;
  }

  override setResNode(node: ActorResNode): void {
    node.registerInstallEndCallback(() => this.bindColliders(node));
    node.registerUninstallEndCallback(() => {
      this.colliders = [];
    });
    super.setResNode(node);
  }

  override update(dt: number): void {
    super.update(dt);
    this.updateEffects();
    this.buffSystem.update(dt);
    this.skillSystem.update(dt);
  }

  override destory(): void {
    this.destroyAllEffect();
    this.sharkTween?.stop();
    this.overlayIndentify = 0;
    this.skillSystem.destroy();
    this.buffSystem.destroy();
    super.destory();
  }

  /** Turns towards another fighter. */
  face(other: Point | undefined): void {
    if (other) this.forward = other.x > this.x ? 1 : -1;
  }

  /** One whole attack: a miss, the target's thorns, the blow, and whatever skills add to it. The dead are left alone. */
  attackProcess(target: FightActor | undefined, info: AttackInfo): void {
    if (!target || target.bDead || this.controller.bEnded) return;
    if (Tools.random() < info.attackSource.MISS_RATIO) {
      this.controller.showHurtValue(target, info.attackValue, [HURT_TYPE.MISS]);
      return;
    }
    this.takeThorns(target);
    info.bCanEffect = true;
    this.onAttackNormal(target, info);
    for (const factor of this.skillSystem.onAttackBeforeEffect(target, info)) {
      info.factor = factor;
      this.onAttackNormal(target, info);
    }
  }

  onAttackNormal(target: FightActor, info: AttackInfo): void {
    info.attackValue = this.getAttack(target, info);
    if (info.bCanEffect) this.skillSystem.onAttackAfterEffect(target, info);
  }

  /** Suffers one blow. The attacker lends his bonuses; he differs from the record's source for pets and bullets. */
  hitProcess(attacker: FightActor, info: AttackInfo): void {
    // An earlier blow of the same attack may have killed him.
    if (this.bDead || this.controller.bEnded) return;
    if (Tools.random() < this.PARRY) {
      this.controller.showHurtValue(this, info.attackValue, [HURT_TYPE.PARRY]);
      showParry(this);
      return;
    }
    info.attackValue = rollDamage(this, attacker, info);
    this.skillSystem.onHitBeforeEffect(attacker, info);
    reduceDamage(this, info);
    showBlow(this, info);
    this.getHit(attacker, info);
    this.skillSystem.onHitAfterEffect(attacker, info);
    if (this.bDead) this.onDeathBeforeEffect(attacker, info);
    // A skill may just have saved him.
    if (this.bDead) this.onDead(attacker, info);
    info.attackSource.onHurtOthers(info);
  }

  onDeathBeforeEffect(attacker: FightActor, info: AttackInfo): void {
    this.skillSystem.onDeathBeforeEffect(attacker, info);
    this.buffSystem.onDeathBeforeEffect(attacker, info);
  }

  /** Life steal: a share of his own maximum for every blow, whatever its damage. */
  onHurtOthers(info: AttackInfo): void {
    const amount = this.HPSTEAL * this.HP;
    if (amount <= 0 || this.bDead || info.hurtTypes.some(kind => HURT_CANT_HPSTEAL.has(kind))) return;

    this.hp += amount;
    // Less would show as a gain of 0.
    if (amount >= 1) this.controller.showHurtValue(this, amount, [HURT_TYPE.HP_STEAL]);
  }

  /** Answers the function that withdraws the factor. */
  registerExtraFactorFunc(extraFactor: () => number): () => void {
    this.extraFactorFuncs.add(extraFactor);
    return () => this.extraFactorFuncs.delete(extraFactor);
  }

  /** To be asked once a blow, since some factors count their uses. */
  calcFinalFactor(factor: number): number {
    let product = factor;
    for (const extraFactor of this.extraFactorFuncs) product *= extraFactor();
    return product;
  }

  /** Hears of the damage that his thorns deal. Answers the function that stops it. */
  registerReverHurtValueFunces(key: string, listener: (value: number) => void): () => void {
    this.reverHurtValueFunces.set(key, listener);
    return () => this.reverHurtValueFunces.delete(key);
  }

  addReverseHurtValue(value: number): void {
    for (const listener of this.reverHurtValueFunces.values()) listener(value);
  }

  addThunderMark(): void {
    if (this.thunderMarkNum >= this.thunderMarkLimitNum) return;

    this.thunderMarkNum += 1;
    log.log('当前印记数量', this.thunderMarkNum);
  }

  /** Turns the attribute into a shield, once. */
  initShield(): void {
    if (this.bInitedShield) return;

    this.bInitedShield = true;
    if (this.SHIELD > 0) this.addShild(this.SHIELD, 0);
  }

  getShield(): number {
    this.initShield();
    return this.shields.total;
  }

  /** All shields together never exceed his maximum hit points. Answers the shield's uid when there was room. */
  addShild(value: number, useWeight: number): number | undefined {
    const room = this.HP - this.getShield();
    if (room <= 0) return undefined;

    const uid = this.shields.add(Math.min(value, room), useWeight);
    log.log('查看当前shield', this.shields.list);
    return uid;
  }

  clearShieldByUids(uids: readonly number[]): void {
    this.shields.remove(uids);
  }

  isHaveShileds(uids: readonly number[]): boolean {
    return this.shields.hasAny(uids);
  }

  /** Spends shields, and answers the damage that gets through. */
  useShild(damage: number): number {
    this.initShield();
    const left = this.shields.absorb(damage);
    if (left === damage) return left;

    this.controller.showHurtValue(this, damage - left, [HURT_TYPE.SHIELD]);
    if (this.shields.total === 0) showShieldBreak(this);
    return left;
  }

  createAbnormalBTBranch(): BTNode[] {
    return [statusBranch(this)];
  }

  doFreeze(): void {
    this.holdPose(0, Color.BLUE);
  }

  doCancelFreeze(): void {
    this.holdPose(1, Color.BLACK);
  }

  updateEffects(): void {
    if (this.indicators.bNeeded && !this.bDead) this.indicators.update();
  }

  destroyAllEffect(): void {
    this.indicators.hideAll();
  }

  /** The flash of being hit. Ice keeps its colour. */
  sharkRed(): void {
    if (this.freezeDuration > 0) return;

    const { timeScale } = this.controller;
    this.sharkTween?.stop();
    this.overlayIndentify = 1;
    this.sharkTween = tween<FightActor>(this)
      .delay(0.1 / timeScale)
      .to(0.05 / timeScale, { overlayIndentify: 0 }, { easing: 'sineIn' })
      .start();
  }

  protected showFlash(strength: number): void {
    if (this.skeleton) this.skeleton.overlay = new Color(255 * strength, 0, 0);
  }

  private holdPose(timeScale: number, overlay: Color): void {
    if (!this.skeleton) return;

    this.skeleton.overlay = overlay;
    if (this.skeleton.current) this.skeleton.current.timeScale = timeScale;
  }

  /** Thorns pass by the formula: only shields help against them. */
  private takeThorns(target: FightActor): void {
    if (target.REVERSE_HURT_RATIO <= 0) return;

    const attackValue = target.ATTACK * target.REVERSE_HURT_RATIO;
    this.getHit(target, { attackValue, hurtTypes: [HURT_TYPE.THRON] });
    target.addReverseHurtValue(attackValue);
  }

  private bindColliders(node: ActorResNode): void {
    this.colliders = node.getComponentsInChildren(VexelCollider2D);
    for (const collider of this.colliders) {
      collider.system = this.controller.collisionDetectionSystem;
      collider.Actor = this;
      collider.bInQudeTree = false;
      collider.setGroup(this.DETECTION_GROUP);
    }
  }
}
