/*
 * Turns a fighter's base attributes into the numbers that combat reads. Most getters take the base
 * value and pass it through the buff system at each read; attack, defence and maximum hit points
 * are first raised by ratios that are themselves buffed. Current hit points are stored beside the
 * maximum they were last measured against, so that reading them can follow a changed maximum. Only
 * the maximum without buffs is cached, and new base values discard it.
 */
import { Actor } from '@/battle/actor/Actor';
import { type ATTRIBUTE, DETECTION_GROUP } from '@/config/Const';
import { Tools } from '@/foundation/Tools';
import { type BaseData, baseValue } from '@/systems/data/BatchData';
import type { BuffSystem } from './buffs/BuffSystem';

const MAX_ATTACK_SPEED = 2;
const MAX_DAMAGE_REDUCTION = 0.9;

/** The side of a fighter that has numbers. Nothing buffed is kept, so a buff counts from the moment it starts or ends. */
export abstract class AttributeActor extends Actor {
  /**
   * Supplied by the subclass, whose fields are set after this constructor has run; the buffed
   * getters cannot be read before that.
   */
  abstract readonly buffSystem: BuffSystem;
  private _baseAttribute: BaseData | undefined;
  private _hp = 0;
  /**
   * The maximum at the last read or write of `hp`, and 0 before the first.
   */
  private _lastMaxHp = 0;
  /** `HP` without any buff. Whoever asks whether a fighter is dead asks for it, dozens of times a frame. */
  private plainMaxHp: number | undefined;

  /**
   * Keeps the object itself, so `updateBaseAttribute` later writes into the one passed in.
   */
  setBaseAttribute(attributes: BaseData): void {
    this._baseAttribute = attributes;
    this.plainMaxHp = undefined;
  }

  /**
   * Without base attributes the value is dropped. The cached maximum goes whatever the key, since
   * the ratios feed into it as well as `HP`.
   */
  updateBaseAttribute(key: ATTRIBUTE, value: number | string): void {
    if (this._baseAttribute) this._baseAttribute[key] = value;
    this.plainMaxHp = undefined;
  }

  /**
   * The live object, read-only by type alone: a write to it would leave the cached maximum stale.
   */
  getBaseAttribute(): Readonly<BaseData> | undefined {
    return this._baseAttribute;
  }

  getBaseAttributeByKey(key: ATTRIBUTE): number {
    return this._baseAttribute ? baseValue(this._baseAttribute, key) : 0;
  }

  /** Starts full, and moves with the maximum: a rise of that heals, a fall hurts. */
  get hp(): number {
    const maxHp = this.HP;
    // The first read adds the whole maximum to 0, which is how he starts full. Later, 70 of 100
    // becomes 90 of 120 when the maximum rises by 20, and 70 again when it falls back.
    this._hp += maxHp - this._lastMaxHp;
    this._lastMaxHp = maxHp;
    return this._hp;
  }

  set hp(value: number) {
    // The maximum is noted first, or the next read would add its change on top of the value just
    // set. With a maximum of 100, setting 130 stores 100 and setting -5 stores 0.
    this._lastMaxHp = this.HP;
    this._hp = Tools.clamp(value, 0, this._lastMaxHp);
  }

  get bDead(): boolean {
    // A falling maximum can carry `hp` below 0, so testing for exactly 0 would not do.
    return this.hp <= 0;
  }

  get damage(): number {
    return this.ATTACK * this.buffSystem.getAmplifyDamage();
  }

  /** A new draw at every read. */
  get bCritical(): boolean {
    return Tools.random() < this.CRITICAL_RATIO;
  }

  override get moveSpeed(): number {
    return this.SPEED;
  }

  /**
   * The groups bypass the buffs. A missing group reads as 0 and becomes `NONE`.
   */
  get DETECTION_GROUP(): DETECTION_GROUP {
    return this.getBaseAttributeByKey('DETECTION_GROUP') || DETECTION_GROUP.NONE;
  }

  get TARGET_DETECTION_GROUP(): DETECTION_GROUP {
    return this.getBaseAttributeByKey('TARGET_DETECTION_GROUP') || DETECTION_GROUP.NONE;
  }

  get PREFAB_URL(): string {
    // Read as text and past the buff system, which deals in numbers.
    return String(this._baseAttribute?.PREFAB_URL ?? '');
  }

  get HP(): number {
    // While a buff changes the maximum it is worked out at every read, and the cached value is
    // neither used nor overwritten. It therefore still fits when the buff ends.
    if (this.buffSystem.bChangesMaxHp) return this.calcMaxHp();
    this.plainMaxHp ??= this.calcMaxHp();
    return this.plainMaxHp;
  }

  get BASE_HP_RATIO(): number {
    return this.buffed('BASE_HP_RATIO') * this.maxHpFactor;
  }

  get FINAL_HP_RATIO(): number {
    return this.buffed('FINAL_HP_RATIO') * this.maxHpFactor;
  }

  get ATTACK(): number {
    // Buffs count twice here: in each of the three ratios, and again on the raised value.
    return this.raised('ATTACK', this.BASE_ATTACK_RATIO, this.FINAL_ATTACK_RATIO, this.PET_ATTACK_RATIO);
  }

  get DEFENSE(): number {
    return this.raised('DEFENSE', this.BASE_DEFENSE_RATIO, this.FINAL_DEFENSE_RATIO, this.PET_DEFENCE_RATIO);
  }

  get ATTACK_SPEED(): number {
    // Capped after the buffs, so they cannot lift it past the limit: 2.6 reads as 2.
    return Math.min(MAX_ATTACK_SPEED, this.buffed('ATTACK_SPEED'));
  }

  get DAMAGE_REDUCTION(): number {
    // The cap leaves at least a tenth of the damage to get through, however many buffs add up.
    return Math.min(MAX_DAMAGE_REDUCTION, this.buffed('DAMAGE_REDUCTION'));
  }

  /**
   * From here on, the plain getters answer the base value as the buffs leave it, without a cap or
   * a ratio.
   */
  get LEVEL(): number {
    return this.buffed('LEVEL');
  }

  get EXP(): number {
    return this.buffed('EXP');
  }

  get CUR_EXP(): number {
    return this.buffed('CUR_EXP');
  }

  get MAX_EXP(): number {
    return this.buffed('MAX_EXP');
  }

  get RANGE(): number {
    return this.buffed('RANGE');
  }

  get SEARCH_RANGE(): number {
    return this.buffed('SEARCH_RANGE');
  }

  get SPEED(): number {
    return this.buffed('SPEED');
  }

  get BASE_ATTACK_RATIO(): number {
    return this.buffed('BASE_ATTACK_RATIO');
  }

  get FINAL_ATTACK_RATIO(): number {
    return this.buffed('FINAL_ATTACK_RATIO');
  }

  get BASE_DEFENSE_RATIO(): number {
    return this.buffed('BASE_DEFENSE_RATIO');
  }

  get FINAL_DEFENSE_RATIO(): number {
    return this.buffed('FINAL_DEFENSE_RATIO');
  }

  get CRITICAL_RATIO(): number {
    return this.buffed('CRITICAL_RATIO');
  }

  get CRITICAL_DAMAGE(): number {
    return this.buffed('CRITICAL_DAMAGE');
  }

  get NORMAL_SKILL_RATIO(): number {
    return this.buffed('NORMAL_SKILL_RATIO');
  }

  get FINAL_SKILL_RATIO(): number {
    return this.buffed('FINAL_SKILL_RATIO');
  }

  get HPSTEAL(): number {
    return this.buffed('HPSTEAL');
  }

  get MISS_RATIO(): number {
    return this.buffed('MISS_RATIO');
  }

  get PARRY(): number {
    return this.buffed('PARRY');
  }

  get CD_REDUCTION(): number {
    return this.buffed('CD_REDUCTION');
  }

  get HP_RESUME(): number {
    return this.buffed('HP_RESUME');
  }

  get HP_RESUME_PERCENT(): number {
    return this.buffed('HP_RESUME_PERCENT');
  }

  get FINAL_SKILL_REAL_HURT_RATIO(): number {
    return this.buffed('FINAL_SKILL_REAL_HURT_RATIO');
  }

  get SHIELD(): number {
    return this.buffed('SHIELD');
  }

  get REBOUND_RATIO(): number {
    return this.buffed('REBOUND_RATIO');
  }

  get REVERSE_HURT_RATIO(): number {
    return this.buffed('REVERSE_HURT_RATIO');
  }

  get DAMAGE_INCREASE(): number {
    return this.buffed('DAMAGE_INCREASE');
  }

  get RAMPAGE_SPEED(): number {
    return this.buffed('RAMPAGE_SPEED');
  }

  get MARK_SPEED(): number {
    return this.buffed('MARK_SPEED');
  }

  get BREAK_DOWN_RATIO(): number {
    return this.buffed('BREAK_DOWN_RATIO');
  }

  get DROP_RATIO(): number {
    return this.buffed('DROP_RATIO');
  }

  get WING_DAMAGE_INCREASE(): number {
    return this.buffed('WING_DAMAGE_INCREASE');
  }

  get WING_DAMAGE_REDUCTION(): number {
    return this.buffed('WING_DAMAGE_REDUCTION');
  }

  get EASY_INJURED_RATIO(): number {
    return this.buffed('EASY_INJURED_RATIO');
  }

  get PET_ATTACK_RATIO(): number {
    return this.buffed('PET_ATTACK_RATIO');
  }

  get PET_DEFENCE_RATIO(): number {
    return this.buffed('PET_DEFENCE_RATIO');
  }

  get PET_HP_RATIO(): number {
    return this.buffed('PET_HP_RATIO');
  }

  get QIANG_GONG_DAMAGE_INCREASE(): number {
    return this.buffed('QIANG_GONG_DAMAGE_INCREASE');
  }

  private get maxHpFactor(): number {
    // An addition of 0.2 gives a factor of 1.2, and 0 leaves the maximum as it is.
    return 1 + this.buffSystem.getHpMaxAdd();
  }

  private calcMaxHp(): number {
    return this.raised('HP', this.BASE_HP_RATIO, this.FINAL_HP_RATIO, this.PET_HP_RATIO) * this.maxHpFactor;
  }

  private buffed(key: ATTRIBUTE): number {
    // A missing base value goes in as 0, so the buff system is asked even for attributes he does
    // not have.
    return this.buffSystem.getAttribute(key, this.getBaseAttributeByKey(key));
  }

  /** Attack, defence and hit points grow by three ratios before the buffs see them. */
  private raised(key: ATTRIBUTE, baseRatio: number, finalRatio: number, petRatio: number): number {
    // The ratios multiply each other instead of adding up: 100 with 0.5, 0.2 and 0 gives 100 * 1.5
    // * 1.2 * 1 = 180, not 170.
    const value = this.getBaseAttributeByKey(key) * (1 + baseRatio) * (1 + finalRatio) * (1 + petRatio);
    return this.buffSystem.getAttribute(key, value);
  }
}
