import type { Actor } from '@/battle/actor/Actor';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import type { EntryRow } from '@/config/tables/combat';
import { log } from '@/foundation/log';
import type { EntryData } from '@/systems/data/BatchData';
import type { AvatarFighter } from '../AvatarFighter';
import type { AvatarParent } from '../avatars/AvatarParent';
import type { BuffBase } from '../buffs/BuffBase';
import type { BuffSystem } from '../buffs/BuffSystem';
import type { AttackInfo } from '../damage/AttackInfo';
import { CombatEntry } from '../entries/CombatEntry';
import type { EntryRows } from '../entries/entryRows';
import type { FightActor } from '../FightActor';
import type { FightBattle } from '../FightBattle';
import type { SkillSystem } from './SkillSystem';

/** Something a fighter can do, when it is triggered or by joining the damage pipeline. */
export class SkillBase extends CombatEntry {
  readonly entryCfg: EntryRow;
  /** Of a skill that lasts: the seconds that one trigger gives, and those that are left. */
  effDuration = 0;
  effRestTime = 0;
  cdTimer = 0;
  activeTimer = 0;
  activeDuration = 0;
  private _bActive = false;
  private readonly heldBuffs = new Map<string, BuffBase>();
  private heldEffects: readonly Actor[] = [];
  private readonly undoers: (() => void)[] = [];

  constructor(
    rows: EntryRows,
    readonly skillSystem: SkillSystem,
  ) {
    super(rows);
    this.entryCfg = rows.entry;
  }

  get actor(): FightActor {
    return this.skillSystem.actor;
  }

  get buffSystem(): BuffSystem {
    return this.actor.buffSystem;
  }

  get controller(): FightBattle {
    return this.actor.controller;
  }

  get bCallerValid(): boolean {
    return this.actor.bCallerValid;
  }

  get CD(): number {
    return this.entryData.CD || this.entryCfg.CD;
  }

  get cdFast(): number {
    return 1 + this.buffSystem.getCdFast(this.UUID);
  }

  get cd(): number {
    return this.CD / this.cdFast;
  }

  get bCanTrigger(): boolean {
    return this.cdTimer >= this.cd;
  }

  override setParam(entry: EntryData): void {
    super.setParam(entry);
    this.cdTimer = this.cd;
  }

  /** Answers whether the skill took the trigger. */
  triggerSkill(): boolean {
    log.log('triggerSkill', this.logicCfg.script);
    this.onTrigger();
    return true;
  }

  update(dt: number): void {
    this.updateTimer(dt);
    this.onUpdate(dt);
  }

  override destroy(): void {
    for (const undo of this.undoers.splice(0)) undo();
    this.endBuffs();
    this.holdEffects();
  }

  /** Answers the factors of further blows. */
  onAttackBeforeEffect(_target: FightActor, _info: AttackInfo): number[] {
    return [];
  }

  onAttackAfterEffect(_target: FightActor, _info: AttackInfo): void {}

  onHitBeforeEffect(_attacker: FightActor, _info: AttackInfo): void {}

  onHitAfterEffect(_attacker: FightActor, _info: AttackInfo): void {}

  onDeathBeforeEffect(_attacker: FightActor, _info: AttackInfo): number {
    return 0;
  }

  isActive(): boolean {
    return this._bActive;
  }

  /** Without a duration the skill stays active until it is switched off, and cools down meanwhile. */
  setActive(bActive: boolean, duration = 0): void {
    if (bActive === this._bActive) return;

    this._bActive = bActive;
    if (!bActive) return;

    this.activeTimer = 0;
    this.activeDuration = duration;
  }

  getCDProgress(): [left: number, whole: number] {
    return [this.cd - this.cdTimer, this.cd];
  }

  getActiveProgress(): [left: number, whole: number] {
    return [this.activeDuration - this.activeTimer, this.activeDuration];
  }

  resetCd(): void {
    this.cdTimer = 0;
  }

  protected onTrigger(): void {}

  protected onUpdate(_dt: number): void {}

  protected undoOnDestroy(undo: () => void): void {
    this.undoers.push(undo);
  }

  /** Grafts the skill's behaviour into a fighter's tree for as long as the skill exists. */
  protected hookInto(host: AvatarFighter<AvatarParent>, conditionFunc: () => boolean, logicNode: BTNode): void {
    const hook = { conditionFunc, logicNode };
    host.hook(hook);
    this.undoOnDestroy(() => host.unhook(hook));
  }

  /** Gives the fighter a buff until `endBuffs`. One that this skill already holds does not stack. */
  protected holdBuff(entryId: string, ...params: readonly (number | string)[]): void {
    if (this.heldBuffs.has(entryId)) return;

    const buff = this.buffSystem.addBuff({ entryId, params: params.map(String) }, this);
    if (buff) this.heldBuffs.set(entryId, buff);
  }

  protected endBuffs(): void {
    for (const buff of this.heldBuffs.values()) buff.life = 0;
    this.heldBuffs.clear();
  }

  /** Removes the effects that the skill showed so far, and keeps these in their place. */
  protected holdEffects(...effects: Actor[]): void {
    for (const effect of this.heldEffects) effect.destory();
    this.heldEffects = effects;
  }

  private updateTimer(dt: number): void {
    if (this._bActive && this.activeDuration > 0) {
      this.activeTimer = Math.min(this.activeTimer + dt, this.activeDuration);
      if (this.activeTimer < this.activeDuration) return;

      this._bActive = false;
    }
    if (this.CD > 0) this.cdTimer = Math.min(this.cdTimer + dt, this.cd);
  }
}
