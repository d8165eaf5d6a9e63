/*
 * Keeps the buffs of one fighter and answers what they add up to at the moment of asking. A new
 * buff is built in `construct`, by a class looked up under the script name in its row, so classes
 * have to be registered before the first buff is made. The battle's time reaches the buffs through
 * `update`, which also drops those that have run out. The getters store no totals: they go over
 * the held buffs anew and count the ones still alive.
 */
import type { ATTRIBUTE } from '@/config/Const';
import type { EntryData } from '@/systems/data/BatchData';
import type { AttackInfo } from '../damage/AttackInfo';
import { EntryContainer } from '../entries/EntryContainer';
import type { EntryRows } from '../entries/entryRows';
import type { FightActor } from '../FightActor';
import type { BuffBase } from './BuffBase';

export type BuffClass = new (rows: EntryRows, system: BuffSystem) => BuffBase;

// These are asked every frame, so they are made once and take their argument from the sum.
const changesMaxHp = (buff: BuffBase) => buff.bChangesMaxHp;
const hpMaxAdd = (buff: BuffBase) => buff.getHpMaxAdd();
const countNamed = (buff: BuffBase, name: string) => Number(buff.buffName === name);
/**
 * Only this one kind of speed buff counts here. Its share is worked out from the fighter's base
 * speed, and other buffs give 0.
 */
const speedWithEffect = (buff: BuffBase) =>
  buff.buffName === 'BuffSpeedFastWithEffect'
    ? buff.getAttributeAddValue('SPEED', buff.actor.getBaseAttributeByKey('SPEED'))
    : 0;

/** A fighter's buffs, and the sums of what the live ones give him. */
export class BuffSystem extends EntryContainer<BuffBase> {
  /**
   * One registry serves the buff systems of all fighters. Registering a name again replaces its
   * class.
   */
  static readonly registedBuffClass = new Map<string, BuffClass>();

  static registerBuffClass(name: string, buffClass: BuffClass): void {
    BuffSystem.registedBuffClass.set(name, buffClass);
  }

  get buffs(): readonly BuffBase[] {
    return this.members;
  }

  /**
   * Life is not checked here, so a buff that has run out still counts until it is removed.
   */
  get bChangesMaxHp(): boolean {
    return this.members.some(changesMaxHp);
  }

  /** A new buff is endless. One that is already held under `uuid` takes the parameters and keeps its life. */
  addBuff(entry: EntryData, owner: object, uuid?: string): BuffBase | undefined {
    const buff = this.put(entry, uuid);
    // The owner is set only after the buff is built, so a buff's constructor cannot read it yet.
    buff?.setOwner(owner);
    return buff;
  }

  createBuff(entry: EntryData, owner: object): string | undefined {
    return this.addBuff(entry, owner)?.UUID;
  }

  createUniqueBuff(entry: EntryData, owner: object): string | undefined {
    // A buff already held for this entry is answered as it is: neither its owner nor its
    // parameters change.
    return this.findByEntryId(entry.entryId)?.UUID ?? this.createBuff(entry, owner);
  }

  createBuffWithUUID(entry: EntryData, uuid: string | undefined, owner: object): string | undefined {
    return this.addBuff(entry, owner, uuid)?.UUID;
  }

  getBuff(uuid: string): BuffBase | undefined {
    return this.find(uuid);
  }

  getBuffByEntryId(entryId: string): BuffBase | undefined {
    return this.findByEntryId(entryId);
  }

  removeBuff(uuid: string): void {
    this.remove(uuid);
  }

  clearBuff(): void {
    this.members = [];
  }

  update(dt: number): void {
    for (const buff of this.members) {
      if (buff.bAlive && !buff.bDestroyed) buff.update(dt);
      // Life is read again, since the update may just have spent it. A buff with a level left has
      // taken `subGap` as its new life by then and stays.
      if (!buff.bAlive) this.remove(buff.UUID);
    }
  }

  onDeathBeforeEffect(attacker: FightActor, info: AttackInfo): void {
    for (const buff of this.members) buff.onDeathBeforeEffect(attacker, info);
  }

  /** Every buff sees the same base, so that shares add up and do not compound. */
  getAttribute(key: ATTRIBUTE, base = 0): number {
    // With the default base of 0, proportional buffs add nothing and only flat ones show.
    let value = base;
    for (const buff of this.members) {
      // With a base of 100 and proportional buffs of 0.2 and 0.3, this gives 100 + 20 + 30 = 150,
      // not 156.
      if (buff.bAlive) value += buff.getAttributeAddValue(key, base);
    }
    return value;
  }

  getHpMaxAdd(): number {
    return this.sum(hpMaxAdd);
  }

  getSpeedFastEffect(): number {
    return this.sum(speedWithEffect);
  }

  getBuffAmountByName(name: string): number {
    return this.sum(countNamed, name);
  }

  getPoisonAmount(): number {
    return this.getBuffAmountByName('BuffPoison');
  }

  getDebuffAmount(): number {
    return this.sum(buff => Number(buff.bDebuff));
  }

  getAmplifyDamage(): number {
    // The 1 makes it a factor: shares of 0.1 and 0.2 give 1.3, and no buffs give 1, which changes
    // nothing.
    return 1 + this.sum(buff => buff.getAmplifyDamage());
  }

  getCdFast(skillUuid: string): number {
    return this.sum(buff => buff.getCdFast(skillUuid));
  }

  getSkillAttribute(key: ATTRIBUTE, skillUuid: string, base: number): number {
    // Unlike `getAttribute`, this answers only what is added, without the base.
    return this.sum(buff => buff.getSkillAttributeAddValue(key, skillUuid, base));
  }

  getSkillAmplifyDamage(skillUuid: string): number {
    return 1 + this.sum(buff => buff.getSkillAmplifyDamage(skillUuid));
  }

  getAbsoluteAvoidance(attacker: FightActor): number {
    return this.sum(buff => buff.getAbsoluteAvoidance(attacker));
  }

  getHurtReduce(attacker: FightActor): number {
    return this.sum(buff => buff.getHurtReduce(attacker));
  }

  getVulnerable(): number {
    return this.sum(buff => buff.getVulnerable());
  }

  getArmorMaxAdd(): number {
    return this.sum(buff => buff.getArmorMaxAdd());
  }

  protected construct(rows: EntryRows): BuffBase | undefined {
    // A script with no registered class gives undefined instead of throwing.
    const Buff = BuffSystem.registedBuffClass.get(rows.logic.script);
    return Buff && new Buff(rows, this);
  }

  private sum(share: (buff: BuffBase, argument: string) => number, argument = ''): number {
    let total = 0;
    for (const buff of this.members) {
      if (buff.bAlive) total += share(buff, argument);
    }
    return total;
  }
}
