import type { EffectParam } from '@/battle/actor/effects/EffectParam';
import type { EffSpine } from '@/battle/actor/effects/EffSpine';
import type { LifeEffect } from '@/battle/actor/effects/LifeEffect';
import type { Point } from '@/battle/actor/Point';
import { ACTOR_SCALE, ATTRIBUTE, Const, HURT_TYPE } from '@/config/Const';
import type { Node } from '@/engine/Node';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { mgrClothing } from '@/systems/mgrClothing';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrRole } from '@/systems/mgrRole';
import { AvatarFighter } from '../AvatarFighter';
import { RoleAvatar } from '../avatars/RoleAvatar';
import type { Hurt } from '../damage/AttackInfo';
import type { FightActor } from '../FightActor';
import type { MarkSystem } from '../marks/MarkSystem';
import type { Pet } from '../pets/Pet';
import { findStandPoint } from '../standPoint';
import type { ReviveElf } from './ReviveElf';
import { ROLE_STATE } from './ROLE_STATE';

declare module '@/battle/actor/Database' {
  interface Blackboard {
    /** From the start of a swing to its end. */
    bNormalAttack: boolean;
  }
}

const angerClothIds = ['angerHair', 'angerEye'];
const noAngerClothIds = ['noAngerHair', 'noAngerEye'];
/** Hair and helmet, which make way for the burning hair of his rage. */
const kbHideSlotNames = ['toufa', 'toukui', 'toukui_h'];

/** Whoever struck him down doesn't hide him, but effects still lie on him. */
const ABOVE_FIGURES = 1000;

/** The hero, and in the arena his opponent too. A subclass for each mode of battle builds his tree. */
export abstract class Role extends AvatarFighter<RoleAvatar> {
  markSystem: MarkSystem | null = null;
  pet: Pet | null = null;
  reviveElf: ReviveElf | null = null;
  /** Null for what the player wears. */
  clothingIds: readonly string[] | null = null;
  wingId = '';

  /** How much higher or lower than he a target may stand. */
  checkYRange = 10;
  curAttackEnemy: FightActor | undefined;
  /** Added to the attack gap when it is read, so that a skill can open it. */
  _attackGapDelta = 0;
  /** The light of his blade. */
  normalAtkEff: EffSpine | null = null;
  /** The swing, death or rebirth that is being timed. */
  skillDuration = 0;
  skillLeftDuration = 0;
  rebirthHpRatio = 1;

  // The thunder passives meet here: each sets its own, and the bolt reads them all.
  param_triggertRatio = 0;
  param_thunderFactor = 0;
  param_thunderMarkLimitNum = 0;
  param_markAddFactor = 0;
  param_extraTriggertRatio = 0;
  param_boomNeedMarkNum = 0;
  param_boomFactor = 0;
  param_numbRatio = 0;
  param_numbCd = 0;

  private _state = ROLE_STATE.noBehavior;
  private _bFighting = false;
  private _attackGap = 0;
  private enchantEff: LifeEffect | undefined;
  private bInSoulAttach = false;
  private extraSoulAttachTime = 0;
  private readonly rebirthFuncs: (() => void)[] = [];

  get roleAvatar(): RoleAvatar | null {
    return this.avatar;
  }

  get state(): ROLE_STATE {
    return this._state;
  }

  set state(state: ROLE_STATE) {
    if (state === this._state) return;

    this._state = state;
    log.log('主角行为变化,当前行为:', state);
  }

  get bFighting(): boolean {
    return this._bFighting;
  }

  /** Starting to fight calls the monsters around him. */
  set bFighting(bFighting: boolean) {
    this._bFighting = bFighting;
    if (bFighting) this.controller.dispatchFighting();
  }

  /** The seconds until he may swing again. */
  get attckGap(): number {
    return this._attackGap + this._attackGapDelta;
  }

  set attckGap(seconds: number) {
    this._attackGap = seconds;
  }

  get bSwinging(): boolean {
    return this.database.getData('bNormalAttack') === true;
  }

  /** No spirit will raise him. */
  get bDeadForGood(): boolean {
    return this.bDead && !this.bRebirthing && !this.reviveElf?.isCanRivive();
  }

  /** He lies dead, and a spirit is about to raise him. */
  get bToBeRaised(): boolean {
    return this.bDead && !this.bDeadForGood;
  }

  override get bShowBloodBar(): boolean {
    const bOffStage = this.bFall || this.bGetUp || this.controller.performSystem.isPerforming();
    return !this.bHidingBloodBar && !this.bDead && !bOffStage;
  }

  override get bloodHeight(): number {
    return 180;
  }

  override getAbnormalHeight(): number {
    return 0.6 * this.height;
  }

  override loadBaseData(): void {
    super.loadBaseData();
    this.actorScale = ACTOR_SCALE;
    this.setScale(ACTOR_SCALE, ACTOR_SCALE);
    MsgHandler.registerListeners(this, {
      [MESSAGE.ROLE_EXP_CHANGED]: this.onRoleExpChanged,
      [MESSAGE.MONSTER_WAVE_REFRESH]: this.onMsgMonsterWaveRefresh,
    });
  }

  override loadRes(): void {
    this.loadAvatar('game/RoleGLDefault', host => this.createAvatar(host));
  }

  override update(dt: number): void {
    super.update(dt);
    this.markSystem?.tryUpdate(dt);
    this.updateAvatar(dt);
    if (this.attckGap > 0) this.attckGap -= dt;
  }

  override tryUpdateZIndex(): void {
    super.tryUpdateZIndex();
    if (this.bFall) this.zIndex = Const.MAX_ZINDEX;
    else if (this.bDead) this.zIndex += ABOVE_FIGURES;
  }

  override destory(): void {
    this.dropNormalAtkEff();
    this.enchantEff?.destory();
    MsgHandler.removeAllListeners(this);
    super.destory();
  }

  override doFreeze(): void {
    this.avatar?.stopAll();
  }

  override doCancelFreeze(): void {
    this.avatar?.cancelStopAll();
  }

  override getHit(attacker: FightActor, hurt: Hurt): void {
    const attackValue = this.controller.bInvincible ? 0 : hurt.attackValue;
    if (attackValue > 0 && !this.bDead) mgrSound.playSound('hurt');
    super.getHit(attacker, { attackValue, hurtTypes: hurt.hurtTypes });
  }

  override onHpResumeAfter(amount: number): void {
    if (this.bDead) return;

    this.hp += amount;
    this.controller.showHurtValue(this, amount, [HURT_TYPE.HP_RESUME]);
  }

  override onDead(): void {
    MsgHandler.sendMsg(MESSAGE.MSG_ROLE_DIE, this.uuid);
  }

  getCurAttackEnemy(): FightActor | undefined {
    return this.curAttackEnemy?.bDead ? undefined : this.curAttackEnemy;
  }

  /** His target for as long as it lives, wherever it stands; else the nearest. A negative range is no limit. */
  findAttackEnemy(position: Point = this.position, range = 0): FightActor | undefined {
    return this.getCurAttackEnemy() ?? this.findNearestEnemy(range || this.RANGE, position);
  }

  findNearestEnemy(range: number, position: Point = this.position): FightActor | undefined {
    return this.controller.getNearestLiveEnemy(position, range, this);
  }

  /** The live fighters of the other side around a point. In the arena the battle also names his own side. */
  findEnemiesAround(position: Point, range: number, except?: FightActor): FightActor[] {
    const found = this.controller.getEnemyByRange(position, range, [this.uuid]);
    return found.filter(other => other !== except && !other.bDead && other.DETECTION_GROUP !== this.DETECTION_GROUP);
  }

  findEnemyInFrontPos(target: Point, range = this.RANGE): Point {
    return findStandPoint(this, target, range, target.y > this.y ? -1 : 1);
  }

  resetNormalAtk(): void {
    this.attckGap = 0;
    this.database.setData('bNormalAttack', false);
  }

  dropNormalAtkEff(): void {
    this.normalAtkEff?.destory();
    this.normalAtkEff = null;
  }

  override triggerEff(param: EffectParam): LifeEffect | undefined {
    return this.bDead ? undefined : super.triggerEff(param);
  }

  /** Only one enchantment shows at a time. */
  triggerEnchantEff(param: EffectParam): void {
    if (this.bDead) return;

    this.enchantEff?.destory();
    this.enchantEff = this.triggerEff(param);
  }

  isInSoulAttach(): boolean {
    return this.bInSoulAttach;
  }

  doSoulAttach(): void {
    if (this.bInSoulAttach) return;

    this.bInSoulAttach = true;
    if (this.avatar) this.showMood(this.avatar);
  }

  doCancelSoulAttach(): void {
    if (!this.bInSoulAttach) return;

    this.markSystem?.tryTriggerHuiXiang();
    this.bInSoulAttach = false;
    if (this.avatar) this.showMood(this.avatar);
  }

  addExtraSoulAttachTime(seconds: number): void {
    this.extraSoulAttachTime += seconds;
  }

  getExtraSoulAttachTime(): number {
    return this.extraSoulAttachTime;
  }

  tryUseExtraSoulAttachTime(): void {
    this.extraSoulAttachTime = 0;
  }

  setRebirthHpRatio(ratio: number): void {
    this.rebirthHpRatio = ratio;
  }

  /** Runs once, at the end of the next rebirth. */
  registerRebirthFunc(onRebirth: () => void): void {
    this.rebirthFuncs.push(onRebirth);
  }

  doRebirthFuncs(): void {
    for (const onRebirth of this.rebirthFuncs.splice(0)) onRebirth();
  }

  protected override get bUnarmed(): boolean {
    return !mgrEquipment.wearedEquipments.WEAPON;
  }

  private createAvatar(host: Node): RoleAvatar {
    const avatar = new RoleAvatar(host);
    for (const id of this.clothingIds ?? mgrClothing.getCurAllPartClothingIds()) avatar.updateRolePartByClothingId(id);
    this.showMood(avatar);
    avatar.updateWing(this.wingId);
    return avatar;
  }

  private showMood(avatar: RoleAvatar): void {
    for (const id of this.bInSoulAttach ? angerClothIds : noAngerClothIds) avatar.updateRolePartByClothingId(id);
    for (const slot of kbHideSlotNames) {
      if (this.bInSoulAttach) avatar.hideRoleSlot(slot);
      else avatar.showRoleSlot(slot);
    }
  }

  private onRoleExpChanged(): void {
    const [exp, neededExp] = mgrRole.getLevelProgress();
    this.updateBaseAttribute(ATTRIBUTE.LEVEL, mgrRole.getLevel());
    this.updateBaseAttribute(ATTRIBUTE.CUR_EXP, exp);
    this.updateBaseAttribute(ATTRIBUTE.MAX_EXP, neededExp);
  }

  private onMsgMonsterWaveRefresh(): void {
    this.hp = this.HP;
  }
}
