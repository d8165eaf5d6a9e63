/*
 * Makes relics with random properties, puts them into slots, strengthens them and works out what
 * the worn ones give. The worn map is the shared state: mgrRole and the estimates here read it
 * directly, while wearing and strengthening change it and then save. A worn relic gives ratios for
 * the rune stones, attributes from its characteristic and battle skills. The methods that sum
 * these take the map as an argument, so a trial set or the relics of another player in a ranking
 * go through the same sums.
 */
import { ITEM_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { isRelicData, type RelicData, type RelicParam, type Worn } from '@/config/ItemData';
import { RELIC_TYPE } from '@/config/kinds';
import { GROWTH_LIMIT } from '@/contract/limits';
import { relicSchema } from '@/contract/shapes';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import { StatisticalManager } from '@/platform/StatisticalManager';
import type { Attributes, EntryData } from '@/systems/data/BatchData';
import { addAttributes, addLines, skillEntry } from '@/systems/rules/attributes';
import { canPay, pay } from '@/systems/rules/costs';
import { pickWeighted } from '@/systems/rules/numbers';
import { qualityOf } from '@/systems/rules/quality';
import {
  breakDownUnits,
  findUnit,
  giveUnit,
  loadWorn,
  registerUnits,
  settleStrengthening,
  totalLevel,
  unitsOf,
  wearUnit,
  wornUnits,
} from '@/systems/rules/units';
import { Condition } from './conditions/Condition';
import { mgrItems } from './mgrItems';
import { mgrRole } from './mgrRole';
import { mgrTreasure } from './mgrTreasure';

export const RELIC_SLOT_ID = {
  NORMAL_SLOT_1: 1,
  NORMAL_SLOT_2: 2,
  NORMAL_SLOT_3: 3,
  NORMAL_SLOT_4: 4,
  NORMAL_SLOT_5: 5,
  NORMAL_SLOT_6: 6,
  NORMAL_SLOT_7: 7,
  NORMAL_SLOT_8: 8,
  CORE_SLOT_1: 101,
} as const;

/** Unlike equipment, the ring comes before the hand guard. */
export const RELIC_SLOT_2_PART: Readonly<Record<number, RELIC_TYPE>> = {
  1: RELIC_TYPE.WEAPON,
  2: RELIC_TYPE.HEADWEAR,
  3: RELIC_TYPE.TOP,
  4: RELIC_TYPE.BOTTOMS,
  5: RELIC_TYPE.BOOTS,
  6: RELIC_TYPE.RING,
  7: RELIC_TYPE.HAND_GUARD,
  8: RELIC_TYPE.NECKLACE,
  101: RELIC_TYPE.CORE,
};

/**
 * The reverse lookup, from type to slot. It loses nothing because no type fills two slots: CORE
 * leads back to 101. Object keys are text, hence the conversion to a number.
 */
export const RELIC_PART_2_SLOT: Readonly<Record<string, number>> = Object.fromEntries(
  Object.entries(RELIC_SLOT_2_PART).map(([slotId, part]) => [part, Number(slotId)]),
);

const BAG_SIZE = 120;
const STRENGTHEN_EVENT = 72003;

type WornRelics = Worn<RelicData>;

/** Relics multiply what the rune stones give; their characteristics add attributes and skills of their own. */
export class mgrRelic extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrRelic';

  /**
   * The live map from slot to relic, which mgrRole.getGrowth hands on uncopied. Whoever changes it
   * must call saveRecord for the change to last.
   */
  static wearedRelics: WornRelics = {};

  static override registerCombineConfig(): void {
    mgrItems.registerCombineConfigFunc(this.RECORD_KEY, this, items =>
      mgrItems.addItemRows(items, db.get_relic_db(), { category: ITEM_CATEGORY.RELIC, bHaveUUID: true }),
    );
    registerUnits(ITEM_CATEGORY.RELIC, isRelicData, itemId => this.addRelic(itemId));
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    mgrItems.healUnits(ITEM_CATEGORY.RELIC);
  }

  static override loadRecord(): void {
    this.wearedRelics = loadWorn<RelicData>(
      this.readRecord({ wearedRelics: {} }).wearedRelics,
      relicSchema,
      ITEM_CATEGORY.RELIC,
    );
  }

  static override saveRecord(): void {
    this.writeRecord({ wearedRelics: this.wearedRelics });
  }

  static isItemRelic(itemId: string): boolean {
    return db.get_from_relic_db(itemId, true) !== undefined;
  }

  /** Makes a relic, rolling its number of lines and its characteristic. */
  static addRelic(itemId: string, bGive = true): RelicParam | undefined {
    const row = db.get_from_relic_db(itemId);
    const quality = row && db.get_from_relic_quality_db(row.quality);
    // An item without a relic row or a quality row makes nothing, and no random number is drawn
    // for it.
    if (!row || !quality) return undefined;

    // How many of the level row's lines will be active. It is rolled once and stays with the
    // relic, while the values of those lines follow its level.
    const attrNum = drawByWeight(quality.baseAttributeNumWeights) ?? 0;
    // Two steps: the quality decides whether there is a characteristic at all, then the item's own
    // weights decide which. Without one, null is stored.
    const charactId = Tools.random() < quality.charactRatio ? drawByWeight(row.charactWeights) : undefined;
    const param = { uuid: mgrItems.newUUId(), level: 0, attrNum, charactId: charactId ?? null };
    // With bGive false the caller gets the rolled data, but the relic isn't handed to the player.
    if (bGive) giveUnit(itemId, param);
    return param;
  }

  static getAllRelics(): RelicData[] {
    return unitsOf(
      Object.values(db.get_relic_db()).filter(row => row.type !== RELIC_TYPE.CORE),
      isRelicData,
    );
  }

  static getAllCoreRelics(): RelicData[] {
    return unitsOf(
      Object.values(db.get_relic_db()).filter(row => row.type === RELIC_TYPE.CORE),
      isRelicData,
    );
  }

  static getMaxGridAmount(): number {
    return BAG_SIZE;
  }

  static getMaxRelicQuality(): number {
    return Math.max(...Object.values(db.get_relic_db()).map(row => row.quality));
  }

  static isRelicSlotUnlock(slotId: number): boolean {
    return Condition.tryAnalysisCondition(db.get_from_relic_slot_db(slotId)?.unlockCondition);
  }

  /**
   * Takes the slot as given: the caller must see to it that the slot is unlocked and suits the
   * relic's type, for which getSlotOf gives the answer. Returns false, with nothing changed, when
   * no relic has this id and uuid.
   */
  static wearRelic(slotId: number, itemId: string, uuid: number): boolean {
    const unit = findUnit(itemId, uuid, isRelicData);
    if (!unit) return false;
    wearUnit(this.wearedRelics, slotId, unit);
    this.saveRecord();
    return true;
  }

  static getRelicDataBySlot(slotId: number): RelicData | undefined {
    return this.wearedRelics[slotId];
  }

  /** A copy of the worn map, to try a relic on. */
  static getTempWearedRelics(): WornRelics {
    // Only the map is copied. Slots can be filled or emptied freely, but the relics in it are the
    // worn ones themselves, so a change to their level would be real.
    return { ...this.wearedRelics };
  }

  /** A relic's active lines. They are ratios on the rune stones' attributes and never reach the hero directly. */
  static getSingleRelicAttributes(relic: RelicData): Attributes {
    // The row's lines count from the front: with attrNum 2, the first two pairs apply and the rest
    // stay idle. Without a level row the result is empty.
    return Object.fromEntries(levelRowOf(relic)?.attributeAddValues.slice(0, relic.param.attrNum) ?? []);
  }

  static getRelicAttributes(worn: Readonly<WornRelics>): Attributes {
    const sum: Attributes = {};
    for (const relic of wornUnits(worn)) addAttributes(sum, this.getSingleRelicAttributes(relic));
    return sum;
  }

  /**
   * Unlike the lines above, these go straight into the hero's sum in mgrRole.sumGrowth.
   */
  static getRelicCharacterAttributes(worn: Readonly<WornRelics>): Attributes {
    const sum: Attributes = {};
    for (const relic of wornUnits(worn)) addLines(sum, charactRowOf(relic.param.charactId));
    return sum;
  }

  /** The skills of the characteristics, by skill id. A core relic always brings the first one that it can roll. */
  static getCurSkillArr(worn: Readonly<WornRelics>): Record<string, EntryData> {
    const core = worn[RELIC_SLOT_ID.CORE_SLOT_1];
    // The first pair of the weights, whatever its weight. An empty core slot leaves this
    // undefined, and the loop passes over it.
    const innate = core && db.get_from_relic_db(core.itemId)?.charactWeights[0]?.[0];
    const entries: Record<string, EntryData> = {};
    // The innate one goes first and the core's rolled one comes again among the worn relics. If
    // both are the same, the skill turns up twice and stacks.
    for (const charactId of [innate, ...wornUnits(worn).map(relic => relic.param.charactId)]) {
      const charact = charactRowOf(charactId);
      const entry = charact?.skillId ? skillEntry(charact.skillId, charact.skillLv) : undefined;
      if (!charact || !entry) continue;
      const first = entries[charact.skillId];
      // The first entry found for a skill supplies everything but the parameters that may stack;
      // later ones only add to those.
      entries[charact.skillId] = first ? stack(first, entry, charact.canStackingSkillParamIdxes) : entry;
    }
    return entries;
  }

  /** The first core relic still lies in the bag. */
  static isFirstCoreWaiting(): boolean {
    return !this.wearedRelics[RELIC_SLOT_ID.CORE_SLOT_1] && this.getAllCoreRelics().length > 0;
  }

  static isHaveBetterCoreRelic(): boolean {
    return this.getAllCoreRelics().some(relic => this.outranksWornCore(relic));
  }

  static outranksWornCore(relic: RelicData): boolean {
    const worn = this.wearedRelics[RELIC_SLOT_ID.CORE_SLOT_1];
    // Quality alone decides, and a tie isn't better. Any core relic outranks an empty slot.
    return !worn || qualityOf(relic) > qualityOf(worn);
  }

  static isHaveBetterNormalRelic(): boolean {
    // Summed once and passed to each estimate, since the default argument would sum all growth
    // anew for every relic.
    const batch = mgrRole.getBatchData();
    // A bag of thousands holds few that differ in what they add, and the screens ask this every second.
    const kinds = new Map(this.getAllRelics().map(relic => [kindOf(relic), relic]));
    return [...kinds.values()].some(relic => {
      const slotId = this.getSlotOf(relic);
      // A relic for an empty slot counts as better without an estimate.
      return !this.wearedRelics[slotId] || this.estimateGain(slotId, relic, batch) > 0;
    });
  }

  /** The slot that a relic of its type goes into. */
  static getSlotOf(relic: RelicData): number {
    return RELIC_PART_2_SLOT[db.get_from_relic_db(relic.itemId)?.type ?? ''];
  }

  /** The fight power that wearing a relic brings, estimated as what the opposite exchange would cost. */
  static estimateGain(slotId: number, relic: RelicData, batch = mgrRole.getBatchData()): number {
    // The batch already holds the current relics, so the exchange is run backwards: current in,
    // next out. If the stones give 100 attack now and 130 with the new relic, a hero with 1000
    // attack and no other values or ratios falls from 10000 power to 9700, and the change of -300
    // becomes a gain of 300.
    const stones = mgrTreasure.wearedTreasures;
    const current = mgrTreasure.getTreasureAttributes(stones, this.wearedRelics);
    const next = mgrTreasure.getTreasureAttributes(stones, { ...this.wearedRelics, [slotId]: relic });
    // Subtracting from 0 turns the sign without making a negative zero when nothing changes.
    return 0 - mgrRole.calcPowerChange(current, next, batch);
  }

  static isRelicMax(slotId: number): boolean {
    const relic = this.wearedRelics[slotId];
    // An empty slot counts as finished, so callers needn't check for a relic first. Otherwise the
    // level table sets the end: there is no row for the next level.
    return !relic || !db.get_from_relic_level_db(qualityOf(relic), relic.param.level + 1, true);
  }

  /** One attempt to strengthen a worn relic, paid for whether or not it works. */
  static upgradeLevel(slotId: number): ERROR_CODE {
    const relic = this.wearedRelics[slotId];
    const row = relic && levelRowOf(relic);
    // An empty slot, a missing level row and a finished relic all give the same code, and nothing
    // is paid.
    if (!relic || !row || this.isRelicMax(slotId)) return ERROR_CODE.HAVE_NO_NEXT_LEVEL;
    if (!canPay(row.upgradeCosts)) return ERROR_CODE.MATERIAL_NOT_ENOUGH;

    // The costs are those of the level before the attempt, and they are gone before the roll.
    pay(row.upgradeCosts);
    const bSuccess = Tools.random() <= row.upgradeSuccessRate;
    // Runs after a failure too, so the rule in settleStrengthening decides what becomes of the
    // level in both cases.
    relic.param.level = settleStrengthening(relic.param.level, bSuccess);
    this.saveRecord();
    // The reported total leaves out the core relic. Its slot is blanked in a copy, so the worn map
    // stays as it is.
    const ordinary = wornUnits<RelicData>({ ...this.wearedRelics, [RELIC_SLOT_ID.CORE_SLOT_1]: undefined });
    StatisticalManager.commonEvent(STRENGTHEN_EVENT, totalLevel(ordinary));
    MsgHandler.sendMsg(MESSAGE.RELIC_LEVEL_CHANGED);
    return bSuccess ? ERROR_CODE.SUCCESS : ERROR_CODE.FAILED;
  }

  static breadDownRelic(relics: readonly RelicData[]): void {
    // Hands over two lookups, the items for the relic's present level and those for level 0, and
    // leaves the settling to the shared rule.
    breakDownUnits(
      relics,
      relic => levelRowOf(relic)?.breakItems,
      relic => levelRowOf(relic, 0)?.breakItems,
    );
  }

  static _debugRelicMaxLevel(): void {
    for (const relic of wornUnits(this.wearedRelics)) relic.param.level = GROWTH_LIMIT.relicLevel;
    this.saveRecord();
  }
}

function drawByWeight<T>(pairs: readonly (readonly [value: T, weight: number])[]): T | undefined {
  // The draw returns the whole pair, of which only the value is passed on; undefined means that
  // nothing was drawn.
  return pickWeighted(pairs, ([, weight]) => weight)?.[0];
}

/** The same for all relics with the same attributes. */
function kindOf({ itemId, param }: RelicData): string {
  // The characteristic is left out, so relics that differ only in it share one estimate. An item
  // "x" at level 5 with 3 lines gives "x 5 3".
  return `${itemId} ${param.level} ${param.attrNum}`;
}

function levelRowOf(relic: RelicData, level = relic.param.level) {
  // Rows are found by quality and level, not by item, so relics of equal quality share costs,
  // success rates and lines.
  return db.get_from_relic_level_db(qualityOf(relic), level);
}

function charactRowOf(charactId: string | null | undefined) {
  return charactId ? db.get_from_relic_charact_db(charactId) : undefined;
}

/** Adds a second relic's parameters onto the first one's at the given positions. */
function stack(first: EntryData, second: EntryData, positions: readonly number[]): EntryData {
  // A copy, so that the first entry keeps its own parameters.
  const params = [...first.params];
  for (const position of positions) {
    // Parameters are text, so they are added as numbers and written back: "10" and "5" give "15".
    // The sum is taken before the fallback, so a missing or unreadable value on either side makes
    // the result "0".
    params[position] = String(Number(params[position]) + Number(second.params[position]) || 0);
  }
  return { ...first, params };
}
