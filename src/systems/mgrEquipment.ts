/*
 * Keeps the hero's equipment in one saved record: the pieces he wears, the strengthening level of
 * each part and the ids of pieces once received. Pieces in the bag are counted by mgrItems and
 * found through the units rules, with which this class registers how to recognise and make a
 * piece. Wearing and strengthening change the record in place and save it before listeners or
 * analytics are told. Attributes are worked out on demand from config rows and the part's level,
 * and the search for better or spare pieces compares the power they give.
 */
import * as v from 'valibot';
import { type ATTRIBUTE, EQUIPMENT_PART, ITEM_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { type EquipmentData, type EquipmentParam, isEquipmentData, type Worn } from '@/config/ItemData';
import { GROWTH_LIMIT } from '@/contract/limits';
import { count, equipmentSchema } from '@/contract/shapes';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import { StatisticalManager } from '@/platform/StatisticalManager';
import type { Attributes } from '@/systems/data/BatchData';
import { dropDamaged } from '@/systems/data/schemas';
import { canPay, pay } from '@/systems/rules/costs';
import { snapToWhole, sumOf } from '@/systems/rules/numbers';
import {
  breakDownUnits,
  findUnit,
  giveUnit,
  loadWorn,
  registerUnits,
  settleStrengthening,
  unitsOf,
  wearUnit,
  wornUnits,
} from '@/systems/rules/units';
import { mgrItems } from './mgrItems';
import { mgrRole } from './mgrRole';

const BAG_SIZE = 120;
/** A new piece is within this many levels of the hero. */
const LEVEL_SPREAD = 2;
const STRENGTHEN_EVENT = 7204;

/**
 * Keyed by part. A part that was never strengthened has no entry and counts as level 0, so readers
 * fall back with `?? 0`.
 */
type SlotLevels = Partial<Record<string, number>>;

interface EquipmentRecord {
  wearedEquipments: Worn<EquipmentData>;
  equipmentSlotLevels: SlotLevels;
  /**
   * Item ids, not single pieces: one entry per id, and it stays when the piece itself is gone.
   */
  gotedEquipmentIds: string[];
}

const newRecord = (): EquipmentRecord => ({ wearedEquipments: {}, equipmentSlotLevels: {}, gotedEquipmentIds: [] });

/** What the hero wears on his eight parts. Strengthening belongs to the part and stays when its piece is changed. */
export class mgrEquipment extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrEquipment';

  private static saved = newRecord();

  static get wearedEquipments(): Worn<EquipmentData> {
    return this.saved.wearedEquipments;
  }

  static get equipmentSlotLevels(): SlotLevels {
    return this.saved.equipmentSlotLevels;
  }

  static override registerCombineConfig(): void {
    mgrItems.registerCombineConfigFunc(this.RECORD_KEY, this, items =>
      mgrItems.addItemRows(items, db.get_equipment_db(), { category: ITEM_CATEGORY.EQUIPMENT, bHaveUUID: true }),
    );
    // The maker passed here leaves `bGive` at its default, so a piece made through it goes to
    // `giveUnit` at once.
    registerUnits(ITEM_CATEGORY.EQUIPMENT, isEquipmentData, itemId => this.addEquipment(itemId));
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    mgrItems.healUnits(ITEM_CATEGORY.EQUIPMENT);
    // Registered after the record is loaded, because `loadRecord` replaces the whole object and an
    // id remembered before that would be lost.
    MsgHandler.registerListeners(this, { [MESSAGE.MSG_ITEM_AMOUNT_CHANGED]: ({ itemId }) => this.remember(itemId) });
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    // The getters return the live objects inside `saved`, so both cleaning steps work on the
    // freshly read record. They have to follow the assignment above.
    loadWorn(this.wearedEquipments, equipmentSchema, ITEM_CATEGORY.EQUIPMENT);
    // Levels must be counts no higher than the growth limit, the same value that
    // `_debugEquipmentMaxLevel` sets.
    dropDamaged(this.equipmentSlotLevels, v.pipe(count, v.maxValue(GROWTH_LIMIT.slotLevel)));
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  static isItemEquipment(itemId: string): boolean {
    return db.get_from_equipment_db(itemId, true) !== undefined;
  }

  /** Makes a piece of about the hero's level. A battle doesn't give it yet: it keeps the param until its end. */
  static addEquipment(itemId: string, bGive = true): EquipmentParam | undefined {
    const row = db.get_from_equipment_db(itemId);
    if (!row) return undefined;
    // The draw is held between 1 and the piece's own maximum. A level 1 hero who draws -2 would
    // get -1, which becomes 1; a level 50 hero who draws 2 gets 40 from a piece with maxLevel 40.
    const level = Tools.clamp(mgrRole.getLevel() + Tools.random(-LEVEL_SPREAD, LEVEL_SPREAD), 1, row.maxLevel);
    const param = { uuid: mgrItems.newUUId(), level };
    // Without giving, the caller holds the only copy of the new uuid and level, and has to hand
    // the piece over itself later.
    if (bGive) giveUnit(itemId, param);
    return param;
  }

  static getEquipmentData(itemId: string, uuid: number): EquipmentData | null {
    return this.isItemEquipment(itemId) ? findUnit(itemId, uuid, isEquipmentData) : null;
  }

  /** The pieces in the bag, in table order. */
  static getAllEquipments(): EquipmentData[] {
    return unitsOf(Object.values(db.get_equipment_db()), isEquipmentData);
  }

  /** Nobody sets out with a full bag. */
  static isBagFull(): boolean {
    return this.getUsedGridAmount() >= this.getMaxGridAmount();
  }

  static getMaxGridAmount(): number {
    return BAG_SIZE;
  }

  static getUsedGridAmount(): number {
    // Pieces don't share a grid: three of one id and two of another use five.
    return sumOf(Object.keys(db.get_equipment_db()), itemId => mgrItems.getItemAmount(itemId));
  }

  static isEquipmentGoted(itemId: string): boolean {
    return this.saved.gotedEquipmentIds.includes(itemId);
  }

  static wearEquipment(itemId: string, uuid: number): boolean {
    const unit = this.getEquipmentData(itemId, uuid);
    const row = db.get_from_equipment_db(itemId, true);
    if (!unit || !row) return false;

    // `wearUnit` gets the live record, so saving comes after it, and the message last, when
    // listeners can already read the new state.
    const worn = wearUnit(this.wearedEquipments, row.part, unit);
    this.saveRecord();
    MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_EQUIPMENT_SUC, worn);
    return true;
  }

  static getEquipmentByPart(part: string): EquipmentData | undefined {
    return this.wearedEquipments[part];
  }

  static getEquipmentAttrByPart(part: string): Attributes | undefined {
    const unit = this.getEquipmentByPart(part);
    return unit && this.getEquipmentAttr(unit);
  }

  /** What a piece gives when worn, the strengthening of its part included. */
  static getEquipmentAttr(
    unit: EquipmentData,
    slotLevels: Readonly<SlotLevels> = this.equipmentSlotLevels,
  ): Attributes {
    const attributes: Attributes = {};
    const row = db.get_from_equipment_db(unit.itemId);
    if (!row) return attributes;
    row.baseAttributeNames.forEach((name, index) => {
      // Growth is counted in hundredths and rounded down to whole ones. With base value 10, growth
      // 0.125 and three levels above baseLevel, 37.5 becomes 37 and the result is 10.37. The snap
      // comes before the floor because 100 * 0.29 is 28.999999999999996 in floating point, which a
      // bare floor would cut to 28. A missing growth entry counts as 0 and leaves the base value.
      const hundredths = 100 * (row.baseAttributeFloats[index] ?? 0) * (unit.param.level - row.baseLevel);
      attributes[name] = row.baseAttributeValues[index] + Math.floor(snapToWhole(hundredths)) / 100;
    });

    const slotLevel = slotLevels[row.part] ?? 0;
    const slot = db.get_from_equipment_slot_level_db(row.part, slotLevel, true);
    if (!slot) log.error(`${row.part}-${slotLevel} slot config is null`);
    slot?.attributeNames.forEach((name, index) => {
      // The ratio applies to the value with its level growth included and isn't rounded again:
      // 10.37 with a ratio of 0.2 becomes 12.444. Attributes the piece doesn't have are skipped,
      // so strengthening never adds a new one.
      if (name in attributes) attributes[name] *= 1 + slot.attributeRatios[index];
    });
    return attributes;
  }

  /** Whether wearing a piece would raise the fight power. Pass `batch` when asking for many. */
  static isBetterThanWorn(unit: EquipmentData, batch = mgrRole.getBatchData()): boolean {
    const row = db.get_from_equipment_db(unit.itemId);
    if (!row) return false;
    const worn = this.getEquipmentAttrByPart(row.part);
    // An empty part makes any piece better. Otherwise the gain must be above 0, so a piece of
    // equal power is not better and counts as spare. Both sides include the part's strengthening.
    return !worn || mgrRole.calcPowerChange(this.getEquipmentAttr(unit), worn, batch) > 0;
  }

  /** The pieces in the bag that he has no use for. */
  static getSpareEquipments(): EquipmentData[] {
    // Fetched once and shared by all comparisons; the default argument would fetch it again for
    // each piece.
    const batch = mgrRole.getBatchData();
    return this.getAllEquipments().filter(unit => !this.isBetterThanWorn(unit, batch));
  }

  /** By part, the look of each worn piece that has one. */
  static getCurAllPartClothingIds(): Record<string, string> {
    const clothingIds: Record<string, string> = {};
    for (const { itemId } of wornUnits(this.wearedEquipments)) {
      const row = db.get_from_equipment_db(itemId);
      if (row?.clothingId) clothingIds[row.part] = row.clothingId;
    }
    return clothingIds;
  }

  static breadDownEquipment(units: readonly EquipmentData[]): void {
    breakDownUnits(units, unit => db.get_from_equipment_db(unit.itemId)?.breakItems);
  }

  static getEquipmentSlotLevel(part: string): number {
    return this.equipmentSlotLevels[part] ?? 0;
  }

  static isEquipmentSlotLevelMax(part: string): boolean {
    // There is no stored maximum: the highest level is the one whose successor has no row in the
    // table.
    return !db.get_from_equipment_slot_level_db(part, this.getEquipmentSlotLevel(part) + 1, true);
  }

  static getSlotRatio(part: string, level: number, attribute: ATTRIBUTE): number {
    const row = db.get_from_equipment_slot_level_db(part, level);
    // For an attribute the row doesn't list, `indexOf` gives -1, the lookup gives undefined and
    // the ratio is 0.
    return row?.attributeRatios[row.attributeNames.indexOf(attribute)] ?? 0;
  }

  /** One attempt to strengthen a part, paid for whether or not it works. False at the highest level. */
  static upgradeEquipmentSlotLevel(part: string): ERROR_CODE | false {
    if (this.isEquipmentSlotLevelMax(part)) return false;
    const level = this.getEquipmentSlotLevel(part);
    // Cost and chance come from the row of the current level, not the one aimed at: going from 3
    // to 4 uses row 3, while the check above needs row 4 to exist.
    const row = db.get_from_equipment_slot_level_db(part, level);
    if (!row) return ERROR_CODE.CONFIG_ERROR;
    if (!canPay(row.costs)) return ERROR_CODE.MATERIAL_NOT_ENOUGH;

    const bSuccess = Tools.random() < row.successRatio;
    pay(row.costs);
    // `settleStrengthening` also decides the level after a failure, so the result is stored and
    // saved either way.
    this.equipmentSlotLevels[part] = settleStrengthening(level, bSuccess);
    this.saveRecord();
    // Analytics gets the sum over all parts after the attempt, with untouched parts counting 0.
    const partLevels = sumOf(Object.values(EQUIPMENT_PART), each => this.getEquipmentSlotLevel(each));
    StatisticalManager.commonEvent(STRENGTHEN_EVENT, partLevels);
    return bSuccess ? ERROR_CODE.SUCCESS : ERROR_CODE.FAILED;
  }

  static _debugEquipmentMaxLevel(): void {
    for (const part of Object.values(EQUIPMENT_PART)) this.equipmentSlotLevels[part] = GROWTH_LIMIT.slotLevel;
    this.saveRecord();
    MsgHandler.sendMsg(MESSAGE.MSG_CHANGE_EQUIPMENT_SUC);
  }

  /** The wardrobe unlocks fashions by the pieces that were ever received. */
  private static remember(itemId: string): void {
    // Amount messages come for other items and for repeats too; leaving here keeps the list free
    // of duplicates and saves only when an id is new.
    if (!this.isItemEquipment(itemId) || this.isEquipmentGoted(itemId)) return;
    this.saved.gotedEquipmentIds.push(itemId);
    this.saveRecord();
  }
}
