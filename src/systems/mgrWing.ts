import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { GROWTH_LIMIT } from '@/contract/limits';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import type { Attributes } from '@/systems/data/BatchData';
import { ordinalOrFirst } from '@/systems/data/schemas';
import { canPay, pay } from '@/systems/rules/costs';
import { Condition } from './conditions/Condition';

interface WingRecord {
  level: number;
  /** The chosen look; empty for the look of the level. */
  curWingId: string;
  checkedWingIds: string[];
  bUnlocked: boolean;
}

const newRecord = (): WingRecord => ({ level: 1, curWingId: '', checkedWingIds: [], bUnlocked: false });

/** The hero's wing: its level, which raises damage dealt and lowers damage taken, and its looks. */
export class mgrWing extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrWing';

  private static saved = newRecord();

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    this.saved.level = ordinalOrFirst(this.saved.level, GROWTH_LIMIT.wingLevel);
    if (!db.get_from_wing_db(this.saved.curWingId, true)) this.saved.curWingId = '';
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  static unlock(): void {
    this.saved.bUnlocked = true;
    this.saveRecord();
  }

  static isUnlcoked(): boolean {
    return this.saved.bUnlocked;
  }

  static getLevel(): number {
    return this.saved.level;
  }

  static isMaxLevel(): boolean {
    return !db.get_from_wing_level_db(this.saved.level + 1, true);
  }

  /** A level as it is counted within its grade. */
  static getGradeLevel(level: number): number {
    const grade = db.get_from_wing_level_db(level)?.grade ?? 1;
    const below = Object.values(db.get_wing_level_db()).filter(row => row.grade === grade - 1);
    return level - Math.max(0, ...below.map(row => row.level));
  }

  /** Pays for the next level. Unlike strengthening, it never fails. */
  static tryUpgrade(): ERROR_CODE {
    const row = db.get_from_wing_level_db(this.saved.level);
    if (!row || this.isMaxLevel()) return ERROR_CODE.VALUE_FULL;
    if (!canPay([row.upgradeCost])) return ERROR_CODE.AMOUNT_NOT_ENOUGH;

    pay([row.upgradeCost]);
    this.saved.level += 1;
    this.saveRecord();
    return ERROR_CODE.SUCCESS;
  }

  /** The factor on damage dealt. */
  static calcIncreaseValue(level: number): number {
    return 1.05 ** ((db.get_from_wing_level_db(level, true)?.increaseFactor ?? 0) / 100);
  }

  /** The share of damage taken that is spared. */
  static calcReduceValue(level: number): number {
    return 1 - 0.95 ** ((db.get_from_wing_level_db(level, true)?.reduceFactor ?? 0) / 100);
  }

  /** What a wing of that level gives, whoever wears it. */
  static getLevelAttributes(level: number): Attributes {
    return {
      WING_DAMAGE_INCREASE: this.calcIncreaseValue(level) - 1,
      WING_DAMAGE_REDUCTION: this.calcReduceValue(level),
    };
  }

  /**
   * What a wing of that level gives the player: nothing until he has unlocked it. The game doesn't ask this: it sums
   * `getLevelAttributes`, so that an opponent's wing counts whether or not the player has one.
   */
  static getAttributes(level: number): Attributes {
    return this.isUnlcoked() ? this.getLevelAttributes(level) : {};
  }

  static getCurWingId(): string {
    return this.saved.curWingId;
  }

  static getShowWingId(): string {
    if (!this.isUnlcoked()) return '';
    return this.saved.curWingId || (db.get_from_wing_level_db(this.saved.level)?.wingId ?? '');
  }

  static isWingUnlock(wingId: string): boolean {
    const row = db.get_from_wing_db(wingId);
    return row !== undefined && Condition.tryAnalysisCondition(row.condition);
  }

  static changeWing(wingId: string): boolean {
    if (!this.isWingUnlock(wingId)) return false;
    this.saved.curWingId = wingId;
    this.checkWing(wingId);
    this.saveRecord();
    return true;
  }

  static cancelWing(): void {
    this.saved.curWingId = '';
    this.saveRecord();
  }

  /** Marks a look as seen, which takes its badge away. */
  static checkWing(wingId: string): void {
    if (!this.isNewWing(wingId)) return;
    this.saved.checkedWingIds.push(wingId);
    this.saveRecord();
  }

  static isCheckedWing(wingId: string): boolean {
    return this.saved.checkedWingIds.includes(wingId);
  }

  static isHaveNewWing(): boolean {
    return Object.keys(db.get_wing_db()).some(wingId => this.isNewWing(wingId));
  }

  static _debugWingMaxLevel(): void {
    this.saved.level = GROWTH_LIMIT.wingLevel;
    this.saveRecord();
  }

  private static isNewWing(wingId: string): boolean {
    return !this.isCheckedWing(wingId) && this.isWingUnlock(wingId);
  }
}
