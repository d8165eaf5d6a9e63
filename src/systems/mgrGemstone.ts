/*
 * Runs the gemstone side of the game: which slots are open and what they hold, what a merge
 * yields, and a chest whose level picks its drop table. Stones in the bag are units of mgrItems
 * told apart by uuid, while worn stones, opened slots and the chest's progress sit in one saved
 * record. Apart from the guided opening, free, bought and ad openings go through openBox, which
 * also turns the stones drawn into chest experience. Registration must come before loading,
 * because healing the bag needs to know the gemstone kind.
 */
import { ITEM_CATEGORY, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { type GemstoneData, type GemstoneParam, type ItemData, isGemstoneData, type Worn } from '@/config/ItemData';
import { GUIDE_ID } from '@/config/ids/guides';
import type { GEMSTONE_TYPE } from '@/config/kinds';
import type { GemstoneBaseConfigRow, GemstoneRow } from '@/config/tables/stones';
import { gemstoneSchema } from '@/contract/shapes';
import { CTools } from '@/foundation/CTools';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import type { Attributes } from '@/systems/data/BatchData';
import { REASON } from '@/systems/data/REASON';
import { ordinalOrFirst } from '@/systems/data/schemas';
import { addLines } from '@/systems/rules/attributes';
import { canPay, type Price, pay } from '@/systems/rules/costs';
import { qualityOf } from '@/systems/rules/quality';
import {
  findUnit,
  giveUnit,
  loadWorn,
  registerUnits,
  takeUnit,
  unitsOf,
  wearUnit,
  wornUnits,
} from '@/systems/rules/units';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import { mgrDrop } from './mgrDrop';
import { mgrGameTimer } from './mgrGameTimer';
import { mgrItems } from './mgrItems';

/** What the first box holds while its guide runs: a stone that fits the first slot. */
const GUIDE_GEMSTONE = 'gemstoneHPSteal01';

interface GemstoneRecord {
  wearedGemstones: Worn<GemstoneData>;
  unlockedGemstoneSlotIds: number[];
  boxLv: number;
  boxExp: number;
  /**
   * In seconds of the corrected clock. The initial 0 lies so far back that the first free box
   * needs no wait.
   */
  lastOpenFreeBoxTime: number;
  /** Openings that an ad has paid, and that are still to come. */
  owedBoxes: number;
}

/**
 * A function rather than a constant, so that each reset gets its own object and array; the record
 * is changed in place and would otherwise spoil the defaults.
 */
const newRecord = (): GemstoneRecord => ({
  wearedGemstones: {},
  unlockedGemstoneSlotIds: [],
  boxLv: 1,
  boxExp: 0,
  lastOpenFreeBoxTime: 0,
  owedBoxes: 0,
});

/** Gemstones: their slots, merging, and the chest that hands them out and grows with use. */
export class mgrGemstone extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrGemstone';

  /** What the last successful merge made. */
  static lastMergeGemstone: GemstoneData | null = null;
  private static saved = newRecord();

  /**
   * Hands out the live object of the record, not a copy, so whoever changes it has to call
   * saveRecord afterwards.
   */
  static get wearedGemstones(): Worn<GemstoneData> {
    return this.saved.wearedGemstones;
  }

  static get baseConfig(): GemstoneBaseConfigRow {
    return db.get_gemstone_base_config_db()[1];
  }

  static override registerCombineConfig(): void {
    mgrItems.registerCombineConfigFunc(this.RECORD_KEY, this, items =>
      mgrItems.addItemRows(items, db.get_gemstone_db(), { category: ITEM_CATEGORY.GEMSTONE, bHaveUUID: true }),
    );
    // From here on, a bare amount of a gemstone granted through mgrItems becomes single stones
    // made by addGemstone.
    registerUnits(ITEM_CATEGORY.GEMSTONE, isGemstoneData, itemId => this.addGemstone(itemId));
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    // Runs after the record is loaded, since healing may create new stones through addGemstone.
    mgrItems.healUnits(ITEM_CATEGORY.GEMSTONE);
    this.lastMergeGemstone = null;
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    // The row count stands for the highest level, which holds only while levels are numbered from
    // 1 without gaps.
    this.saved.boxLv = ordinalOrFirst(this.saved.boxLv, Object.keys(db.get_gemstone_box_level_db()).length);
    loadWorn(this.wearedGemstones, gemstoneSchema, ITEM_CATEGORY.GEMSTONE);
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  static isItemGemstone(itemId: string): boolean {
    return db.get_from_gemstone_db(itemId, true) !== undefined;
  }

  /**
   * With bGive false the stone is only prepared: it gets a fresh uuid, but the caller has to put
   * it somewhere. The raised uuid counter is then stored with the next write of the bag. An id
   * without a gemstone row yields undefined and uses up no uuid.
   */
  static addGemstone(itemId: string, bGive = true): GemstoneParam | undefined {
    if (!db.get_from_gemstone_db(itemId)) return undefined;
    const param = { uuid: mgrItems.newUUId() };
    if (bGive) giveUnit(itemId, param);
    return param;
  }

  /** The stones in the bag, in table order. */
  static getGemstones(type?: GEMSTONE_TYPE): GemstoneData[] {
    const rows = Object.values(db.get_gemstone_db()).filter(row => !type || row.type === type);
    return unitsOf(rows, isGemstoneData);
  }

  static getGemstoneAttributes(worn: Readonly<Worn<GemstoneData>>): Attributes {
    const sum: Attributes = {};
    for (const { itemId } of wornUnits(worn)) addLines(sum, db.get_from_gemstone_db(itemId));
    return sum;
  }

  static isSlotUnlock(slotId: number): boolean {
    // Default slots count as open through their table row and never enter the saved list, as
    // unlockSlot returns early for them.
    return this.saved.unlockedGemstoneSlotIds.includes(slotId) || !!db.get_from_gemstone_slot_db(slotId)?.bDefault;
  }

  /** Slots open one after another. */
  static isSlotCanUnlock(slotId: number): boolean {
    // A slot with no row before it has nothing to wait for. Slot 3, for instance, needs slot 2
    // open. An already open slot can answer true as well.
    return !db.get_from_gemstone_slot_db(slotId - 1, true) || this.isSlotUnlock(slotId - 1);
  }

  /**
   * Checks neither the order of slots nor a price; the caller settles both first. A repeated call
   * changes nothing, so the list holds no duplicates from here.
   */
  static unlockSlot(slotId: number): void {
    if (this.isSlotUnlock(slotId)) return;
    this.saved.unlockedGemstoneSlotIds.push(slotId);
    this.saveRecord();
  }

  static getGemstoneTypeBySlotId(slotId: number): GEMSTONE_TYPE | undefined {
    return db.get_from_gemstone_slot_db(slotId)?.type;
  }

  /**
   * Tests only that the unit is found; choosing an open slot of the matching type is up to the
   * caller.
   */
  static wearGemstone(itemId: string, slotId: number, uuid: number): boolean {
    const unit = findUnit(itemId, uuid, isGemstoneData);
    if (!unit) return false;
    wearUnit(this.wearedGemstones, slotId, unit);
    this.saveRecord();
    return true;
  }

  static isHaveBetterGemstone(slotId: number): boolean {
    if (!this.isSlotUnlock(slotId)) return false;
    const worn = this.wearedGemstones[slotId];
    const candidates = this.getGemstones(this.getGemstoneTypeBySlotId(slotId));
    // For an empty slot, one fitting stone is enough. Otherwise the quality must be strictly
    // higher, so an equal stone doesn't count.
    return candidates.some(stone => !worn || qualityOf(stone) > qualityOf(worn));
  }

  static isHaveAnyBetterGemstone(): boolean {
    return Object.values(db.get_gemstone_slot_db()).some(slot => this.isHaveBetterGemstone(slot.id));
  }

  /** The chance of a merge of stones of one quality, which a sky stone doubles. */
  static getMergeChance(quality: number, bSkyStone: boolean): number {
    const ratio = db.get_from_gemstone_quality_db(quality)?.mergeSuccessRatio ?? 0;
    // The cap matters for the doubled ratio: 0.6 becomes 1.2 and is cut to 1. A quality without a
    // row has no chance at all.
    return Math.min(bSkyStone ? 2 * ratio : ratio, 1);
  }

  /**
   * Spends the stones on the chance of one of the next quality, both by the first of them.
   * Answers nothing, and costs nothing, unless all that it needs is in the bag.
   */
  static mergeGemstone(chosen: readonly (ItemData | null | undefined)[], bSkyStone = false): ERROR_CODE | undefined {
    // An empty place, an item without a uuid or a stone that isn't found adds nothing here, which
    // leaves the list shorter than the choice.
    const stones = chosen.flatMap(
      item => (item?.param?.uuid && findUnit(item.itemId, item.param.uuid, isGemstoneData)) || [],
    );
    const skyStones: Price[] = bSkyStone ? [[ITEM_ID.SKY_GEMSTONE, 1]] : [];
    // Comparing the set's size with the choice catches missing and repeated stones alike: three
    // chosen with one named twice give a set of 2, and 2 < 3 ends the merge. The empty choice
    // needs its own test, since 0 < 0 would let it through without a first stone.
    if (chosen.length === 0 || new Set(stones).size < chosen.length || !canPay(skyStones)) return undefined;

    const quality = qualityOf(stones[0]);
    // Everything is paid before the draw, so a failed merge loses the stones and the sky stone
    // too.
    pay(skyStones);
    for (const stone of stones) takeUnit(stone);
    const merged = Tools.random() < this.getMergeChance(quality, bSkyStone) ? drawNextQuality(quality) : null;
    const param = merged && this.addGemstone(merged.id);
    // Covers a lost draw as well as a draw that found no stone to give. The result of an earlier
    // merge then stays in lastMergeGemstone, so read that only after SUCCESS.
    if (!merged || !param) return ERROR_CODE.FAILED;
    this.lastMergeGemstone = { itemId: merged.id, amount: 1, param };
    return ERROR_CODE.SUCCESS;
  }

  static getBoxLevel(): number {
    return this.saved.boxLv;
  }

  static getBoxExp(): number {
    return this.saved.boxExp;
  }

  static isBoxMaxLevel(): boolean {
    return !db.get_from_gemstone_box_level_db(this.saved.boxLv + 1, true);
  }

  static getRestFreeBoxCd(): number {
    const elapsed = mgrGameTimer.secondsFrom(this.saved.lastOpenFreeBoxTime);
    // The table gives the cooldown in minutes, the clock in seconds: a value of 30 makes 1800, and
    // 600 seconds after opening 1200 remain.
    return Math.max(0, 60 * this.baseConfig.freeBoxCd - elapsed);
  }

  /** The tutorial need not wait for the cooldown. */
  static canOpenBoxFree(): boolean {
    return isGuided() || this.getRestFreeBoxCd() <= 0;
  }

  static openBoxFree(): boolean {
    if (!this.canOpenBoxFree()) return false;

    this.saved.lastOpenFreeBoxTime = mgrGameTimer.getRealWorldTime();
    if (isGuided()) {
      // The guided box gives a fixed stone and no chest experience, yet it starts the cooldown
      // like any other free box.
      this.addGemstone(GUIDE_GEMSTONE);
      mgrTip.addGotItemTip(GUIDE_GEMSTONE, 1);
    } else {
      this.openBox('dropId', 1);
    }
    // Needed even though addBoxExp saves, because the guided branch and a chest at its highest
    // level never reach that save.
    this.saveRecord();
    return true;
  }

  static openBoxOnce(): boolean {
    return this.buyBoxes(1, this.baseConfig.boxOneCost, REASON.ONE_BOX);
  }

  /**
   * Ten draws at a price of their own, not ten times the single one.
   */
  static openBoxTen(): boolean {
    return this.buyBoxes(10, this.baseConfig.boxTenCost, REASON.TEN_BOXES);
  }

  /**
   * Neither checks nor charges anything; the caller makes sure that the opening was earned.
   */
  static openBoxAd(): void {
    this.openBox('betterDropId', 1);
  }

  static hasOwedBox(): boolean {
    return this.saved.owedBoxes > 0;
  }

  /** The chest may be busy with another opening, and its show takes a while, in which the player may leave. */
  static oweBox(): void {
    this.saved.owedBoxes += 1;
    this.saveRecord();
  }

  static openOwedBox(): void {
    if (!this.hasOwedBox()) return;
    // The debt is struck off and saved before the draw, so an opening that breaks off can't be
    // claimed twice.
    this.saved.owedBoxes -= 1;
    this.saveRecord();
    this.openBoxAd();
  }

  static _debugAddAllGemstone(): void {
    for (const itemId of Object.keys(db.get_gemstone_db())) this.addGemstone(itemId);
  }

  private static buyBoxes(times: number, coins: number, reason: string): boolean {
    const price: Price = [ITEM_ID.COIN, coins];
    // Tested first because amounts in the bag have no floor and could sink into debt.
    if (!canPay([price])) {
      mgrTip.showMsgTip('货币不足！');
      return false;
    }
    pay([price], reason);
    this.openBox('dropId', times);
    return true;
  }

  private static openBox(table: 'dropId' | 'betterDropId', times: number): void {
    // Read once for the whole batch: if the third of ten boxes brings a new level, the rest still
    // draw from the old table.
    const dropId = db.get_from_gemstone_box_level_db(this.saved.boxLv)?.[table] ?? '';
    const stones = Array.from({ length: times }).flatMap(() => mgrDrop.drop(dropId).items);
    for (const stone of stones) this.addBoxExp(db.get_from_gemstone_quality_db(qualityOf(stone))?.boxExp ?? 0);
    mgrTip.addGotItemTips(stones);
  }

  /** One stone raises the chest by one level at most. */
  private static addBoxExp(exp: number): void {
    const row = db.get_from_gemstone_box_level_db(this.saved.boxLv);
    // At the highest level further experience is dropped.
    if (!row || this.isBoxMaxLevel()) return;
    this.saved.boxExp += exp;
    if (this.saved.boxExp >= row.upgradeExp) {
      // The surplus carries over: with 90 held, 30 gained and 100 needed, the chest rises and
      // keeps 20. A surplus that would cover the next level too waits for the next stone.
      this.saved.boxExp -= row.upgradeExp;
      this.saved.boxLv += 1;
    }
    this.saveRecord();
  }
}

function isGuided(): boolean {
  return GuideManager.getRunnungGuideId() === GUIDE_ID.GEMSTONES;
}

/** Any stone of the quality above, or of the highest. */
function drawNextQuality(quality: number): GemstoneRow | null {
  const rows = Object.values(db.get_gemstone_db());
  // With 5 as the highest quality, 2 leads to 3, while 5 stays at 5, so merging top stones yields
  // another top stone.
  const next = Math.min(quality + 1, Math.max(...rows.map(row => row.quality)));
  return CTools.randomOne(rows.filter(row => row.quality === next));
}
