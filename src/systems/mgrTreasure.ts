/*
 * Keeps the worn rune stones, raises their levels and works out what they give in battle. Stones
 * not worn lie in the bag of `mgrItems`; this class saves only the worn ones, by slot. The methods
 * that work out attributes, marks and skills take the stones as an argument and change nothing, so
 * they also serve a set other than the one saved here. Level data comes from the tables by way of
 * `levelRowOf`, and the stone itself carries just its level.
 */
import { ITEM_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { isTreasureData, type RelicData, type TreasureData, type TreasureParam, type Worn } from '@/config/ItemData';
import { MARK_TYPE } from '@/config/kinds';
import { FINAL_SKILL_ID } from '@/config/markTypes';
import { GROWTH_LIMIT, TREASURE_SLOT_ID } from '@/contract/limits';
import { treasureSchema } from '@/contract/shapes';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { StatisticalManager } from '@/platform/StatisticalManager';
import type { Attributes } from '@/systems/data/BatchData';
import { addNamedLines } from '@/systems/rules/attributes';
import { canPay, type Price, pay } from '@/systems/rules/costs';
import { levelRowOf, skillAt } from '@/systems/rules/runeStones';
import { giveUnit, loadWorn, registerUnits, totalLevel, wearUnit, wornUnits } from '@/systems/rules/units';
import { mgrItems } from './mgrItems';
import { mgrRelic } from './mgrRelic';

const UPGRADE_EVENT = 72002;

type WornStones = Worn<TreasureData>;

/** The skills of one rune stone, by the number of marks that are combined. */
export type StoneSkills = Partial<Record<number, { skillId: string; lv: number }>>;

/** The hero's three rune stones. Each gives attributes, a kind of mark and that mark's three skills. */
export class mgrTreasure extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrTreasure';

  static wearedTreasures: WornStones = {};

  static override registerCombineConfig(): void {
    mgrItems.registerCombineConfigFunc(this.RECORD_KEY, this, items =>
      mgrItems.addItemRows(items, db.get_treasure_db(), { category: ITEM_CATEGORY.TREASURE, quality: 1, maxAmount: 1 }),
    );
    registerUnits(ITEM_CATEGORY.TREASURE, isTreasureData, itemId => this.addTreasure(itemId));
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    mgrItems.healUnits(ITEM_CATEGORY.TREASURE);
  }

  static override loadRecord(): void {
    this.wearedTreasures = loadWorn<TreasureData>(
      this.readRecord({ wearedTreasures: {} }).wearedTreasures,
      treasureSchema,
      ITEM_CATEGORY.TREASURE,
    );
  }

  static override saveRecord(): void {
    this.writeRecord({ wearedTreasures: this.wearedTreasures });
  }

  static isItemTreasure(itemId: string): boolean {
    return db.get_from_treasure_db(itemId, true) !== undefined;
  }

  /** Makes a stone unless the bag holds one. A worn one doesn't count here: ask `isHaveTreasure` first. */
  static addTreasure(itemId: string, bGive = true): TreasureParam | undefined {
    if (!db.get_from_treasure_db(itemId) || mgrItems.getItemAmount(itemId) > 0) return undefined;
    const param = { level: 1 };
    // Without `bGive` the caller gets the new stone's values, but nothing is handed out.
    if (bGive) giveUnit(itemId, param);
    return param;
  }

  static isHaveTreasure(itemId: string): boolean {
    // Both places must be searched, since the bag's amount alone would miss a worn stone.
    return mgrItems.getItemAmount(itemId) > 0 || wornUnits(this.wearedTreasures).some(worn => worn.itemId === itemId);
  }

  static getNoneTreasureSlot(): number | undefined {
    // The first empty slot in the order of `TREASURE_SLOT_ID`, or undefined when all are taken.
    return Object.values(TREASURE_SLOT_ID).find(slotId => !this.wearedTreasures[slotId]);
  }

  static wearTreasure(itemId: string, slotId: number): boolean {
    // Only a stone from the bag can be put on; if it holds none with this id, nothing changes.
    const stone = mgrItems.getItemsByItemId(itemId).find(isTreasureData);
    if (!stone) return false;
    wearUnit(this.wearedTreasures, slotId, stone);
    this.saveRecord();
    return true;
  }

  static getTreasureDataBySlotId(slotId: number): TreasureData | undefined {
    return this.wearedTreasures[slotId];
  }

  static isCanUpgrade(slotId: number): boolean {
    // False for an empty slot and at the last level, as well as when the price can't be paid.
    const costs = upgradeCostsOf(this.wearedTreasures[slotId]);
    return costs !== undefined && canPay(costs);
  }

  /** Pays for a worn stone's next level. Unlike strengthening, it never fails. */
  static upgradeLevel(slotId: number): ERROR_CODE {
    const stone = this.wearedTreasures[slotId];
    const costs = upgradeCostsOf(stone);
    // An empty slot gives the same code as a stone at its last level. Both refusals come before
    // `pay`, so a failed call costs nothing.
    if (!stone || !costs) return ERROR_CODE.HAVE_NO_NEXT_LEVEL;
    if (!canPay(costs)) return ERROR_CODE.MATERIAL_NOT_ENOUGH;

    pay(costs);
    stone.param.level += 1;
    this.saveRecord();
    // Reports the levels of all worn stones together, with the new level already in the sum.
    StatisticalManager.commonEvent(UPGRADE_EVENT, totalLevel(wornUnits(this.wearedTreasures)));
    return ERROR_CODE.SUCCESS;
  }

  /** What the stones give, each attribute raised by the relics' ratio of the same name. */
  static getTreasureAttributes(stones: Readonly<WornStones>, relics: Readonly<Worn<RelicData>>): Attributes {
    const sum: Attributes = {};
    for (const stone of wornUnits(stones)) addNamedLines(sum, levelRowOf(stone));
    const ratios = mgrRelic.getRelicAttributes(relics);
    // Applied once to the finished sum and not stone by stone: 200 from all stones with a ratio of
    // 0.1 gives 220. A relic attribute that no stone gives adds nothing, since only names already
    // in the sum are visited.
    for (const name in sum) sum[name] *= 1 + (ratios[name] ?? 0);
    return sum;
  }

  static getTreasureMarkTypes(stones: Readonly<WornStones>): MARK_TYPE[] {
    // The empty array makes `flatMap` leave out a stone whose mark is unknown. Two stones with the
    // same mark list it twice.
    return wornUnits(stones).flatMap(stone => markTypeOf(stone) ?? []);
  }

  static getCurSkills(stones: Readonly<WornStones>): Partial<Record<MARK_TYPE, StoneSkills>> {
    const skills: Partial<Record<MARK_TYPE, StoneSkills>> = {};
    for (const stone of wornUnits(stones)) {
      const markType = markTypeOf(stone);
      // If two stones share a mark, the later one's skills replace those of the earlier one.
      if (markType) skills[markType] = skillsOf(stone);
    }
    return skills;
  }

  /** The level of each skill, by its id. The final skill is there even without a stone. */
  static getCurSkillArr(stones: Readonly<WornStones>): Record<string, number> {
    const levels: Record<string, number> = {};
    for (const skill of wornUnits(stones).flatMap(stone => Object.values(skillsOf(stone)))) {
      // Levels of the same skill are not added up; the last stone to give it decides. The test
      // skips places for which the skill table had no row.
      if (skill) levels[skill.skillId] = skill.lv;
    }
    // Set after the loop, so its level is 1 whatever the stones give.
    levels[FINAL_SKILL_ID] = 1;
    return levels;
  }

  static _debugRuneMaxLevel(): void {
    // Goes straight to the cap, without a price or a look at the level table.
    for (const stone of wornUnits(this.wearedTreasures)) stone.param.level = GROWTH_LIMIT.treasureLevel;
    this.saveRecord();
  }
}

/** Nothing when there is no stone or no next level. */
function upgradeCostsOf(stone: TreasureData | undefined): readonly Price[] | undefined {
  // The next level's row only proves that there is one; the price stands in the row of the present
  // level. Going from 4 to 5 needs row 5 to exist and pays the costs of row 4.
  if (!stone || !db.get_from_treasure_level_db(stone.itemId, stone.param.level + 1, true)) return undefined;
  return levelRowOf(stone)?.upgradeCosts;
}

function markTypeOf(stone: TreasureData): MARK_TYPE | undefined {
  const row = db.get_from_treasure_db(stone.itemId);
  // The table names the mark by its key in `MARK_TYPE`, which is turned into the value here.
  return row && MARK_TYPE[row.type];
}

function skillsOf(stone: TreasureData): StoneSkills {
  const row = levelRowOf(stone);
  if (!row) return {};
  const skill = (index: number) => {
    const { id, level } = skillAt(row, index);
    const skillRow = db.get_from_treasure_skill_db(id, level);
    return skillRow && { skillId: skillRow.skillId, lv: skillRow.skillLv };
  };
  // The keys count combined marks from 1, while the row's skills are indexed from 0. A skill
  // without a table row stays as undefined under its key, so readers must test for it.
  return { 1: skill(0), 2: skill(1), 3: skill(2) };
}
