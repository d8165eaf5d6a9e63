import type { ATTRIBUTE } from '@/config/Const';
import type { EntryRow } from '@/config/tables/combat';
import type { AttackInfo } from '../damage/AttackInfo';
import { ENDLESS } from '../effects';
import { CombatEntry } from '../entries/CombatEntry';
import type { EntryRows } from '../entries/entryRows';
import type { FightActor } from '../FightActor';
import type { BuffSystem } from './BuffSystem';

/** Something that changes a fighter for as long as it lives. Every contribution is 0 unless a class says otherwise. */
export class BuffBase extends CombatEntry {
  readonly buffCfg: EntryRow;
  /** The fighter or skill that created it. */
  owner: object | undefined;
  level = 0;
  maxLevel = 0;
  /** Seconds left, or `ENDLESS`. Setting it to 0 ends the buff. */
  life = ENDLESS;
  maxLife = 0;
  /** Each level outlasts the life by this many seconds. */
  subGap = 0.3;
  bDebuff = false;
  /** `HP` depends on it. A fighter keeps that number as long as no buff of his says so. */
  bChangesMaxHp = false;
  bDestroyed = false;

  constructor(
    rows: EntryRows,
    readonly buffSystem: BuffSystem,
  ) {
    super(rows);
    this.buffCfg = rows.entry;
  }

  get buffId(): string {
    return this.entryId;
  }

  get buffName(): string {
    return this.logicCfg.script;
  }

  get actor(): FightActor {
    return this.buffSystem.actor;
  }

  get bAlive(): boolean {
    return this.life > 0 || this.life === ENDLESS;
  }

  setOwner(owner: object): boolean {
    this.owner = owner;
    return true;
  }

  update(dt: number): void {
    if (this.life <= 0) return;

    this.life = Math.max(0, this.life - dt);
    if (this.life > 0 || this.level <= 0) return;

    this.level -= 1;
    this.life = this.subGap;
    this.maxLife = this.subGap;
  }

  override destroy(): void {
    this.bDestroyed = true;
  }

  onDeathBeforeEffect(_attacker: FightActor, _info: AttackInfo): void {}

  getAttributeAddValue(_key: ATTRIBUTE, _base: number): number {
    return 0;
  }

  getSkillAttributeAddValue(_key: ATTRIBUTE, _skillUuid: string, _base: number): number {
    return 0;
  }

  getAbsoluteAvoidance(_attacker: FightActor): number {
    return 0;
  }

  getHurtReduce(_attacker: FightActor): number {
    return 0;
  }

  getAmplifyDamage(): number {
    return 0;
  }

  getSkillAmplifyDamage(_skillUuid: string): number {
    return 0;
  }

  getVulnerable(): number {
    return 0;
  }

  getCdFast(_skillUuid: string): number {
    return 0;
  }

  getArmorMaxAdd(): number {
    return 0;
  }

  getHpMaxAdd(): number {
    return 0;
  }
}
